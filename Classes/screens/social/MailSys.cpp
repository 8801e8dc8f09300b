// The list of the player's letters.
#include "Classes/screens/social/MailSys.h"

#include <chrono>

#include "Classes/core/Colours.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/ServerClock.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"

namespace {

// Lists the player's letters and lets him open or delete them. Entering the screen asks for the
// letters; the reply leads to showMails, which copies them from the mailbox into m_mails and
// refreshes the list. Rows and their buttons refer to letters by their index in that copy, so the
// copy and the list's row count must change together. Opening a letter leaves its id in the
// mailbox, where the screen for a single letter looks it up.
constexpr int kMostDays = 30, kLastDays = 2;

MailManager& mailbox() {
    return *MailManager::GetInstance();
}

// Counts the letters already read. The button that deletes them compares this number before and
// after.
auto readMails() {
    return std::ranges::count_if(mailbox().getMails(), &MailStruct::isRead);
}

std::chrono::sys_days dateOf(std::int64_t time) {
    // Drops the time of day. tm_year counts from 1900 and tm_mon from 0, hence the additions. As
    // sys_days, dates can be subtracted across the ends of months and years.
    const std::tm at = localTime(time);
    using namespace std::chrono;
    return year(at.tm_year + 1900) / month(static_cast<unsigned>(at.tm_mon + 1)) /
           day(static_cast<unsigned>(at.tm_mday));
}

}  // namespace

// --- a row

int MailCell::daysSub(std::int64_t from, std::int64_t to) {
    // Counts changes of date, not spans of 24 hours: from 23:59 to 00:01 is one day. The result is
    // negative if `to` is on an earlier date.
    return static_cast<int>((dateOf(to) - dateOf(from)).count());
}

void MailCell::show(const MailStruct& mail, int index) {
    // The row's id is its index in the list, not the letter's id; the delete button hands it to
    // delMail.
    m_id = static_cast<std::uint32_t>(index);
    setText("mailSender", LocalizedText("mail_from") + mail.sender);
    setText("mailTitle", LocalizedText("mail_title") + mail.title);
    const std::tm at = localTime(mail.date);
    setText("mailDate", formatText(LocalizedText("mail_date"), at.tm_year + 1900, at.tm_mon + 1, at.tm_mday,
                                   at.tm_hour, at.tm_min, at.tm_sec));
    const int days = GlobalConfig::GetInstance()->FindByKeyAsInt("max_mail_days");
    // With a limit of 15 days, a letter sent 14 days ago has 1 day left and gets the warning
    // colour. An overdue letter shows 0, and a limit above 30 never shows more than 30.
    const int left = std::clamp(days - daysSub(mail.date, serverNow()), 0, kMostDays);
    setText("mailTimeLeft", formatText(LocalizedText("mail_deadline"), left),
            left <= kLastDays ? colours::bad : colours::text);
    setShown("ReadMark", mail.isRead);
    setShown("unReadMark", !mail.isRead);
    setShown("mailAnnex", !mail.annex.cells.empty() && !mail.annexTaken);
    if (auto* const title = part<TextLabel>("mailTitle"))
        title->setFontName(mail.isRead ? "Helvetica" : "Helvetica-Bold");
}

// --- the list

void MailSys::bind(Bindings& file) {
    m_signs.bind(file);
    file.member("mailCount", m_mailCount);
    file.member("delAllReaded", m_delAllReaded);
    file.button("backButton", leadTo(SCENE_HOME));
    file.button("delAllReaded", [this] {
        // The number is taken at the moment of the click; the deletion counts as done once fewer
        // read letters remain.
        requestOnce(*this, e_command::deleteReadMails,
                    {.isThere = [before = readMails()] { return readMails() < before; }}, {});
    });
}

bool MailSys::init() {
    addBackground(*this);
    // Loading also binds the members, so m_signs is ready only from here on and must not be handed
    // to the list earlier.
    loadDesignerFile(*this, "mail_ccbi");
    m_list = create<PagedList>(m_page, Point{15, 258}, Size{5, 48});
    m_list->setSigns(m_signs);
    m_list->rows<MailCell>(
        [this](MailCell& row, int index) { row.show(m_mails[static_cast<std::size_t>(index)], index); },
        "mail_iteam_ccbi", ListRow::Buttons{{"delButton", [this](std::uint32_t index) { delMail(index); }}});
    m_list->touched = [this](int index) { openMail(index); };
    // The negative order draws the list behind the layer's children of order 0 and above.
    addChild(m_list, -1);
    hearReplies(*this);
    return true;
}

void MailSys::onEnter() {
    Layer::onEnter();
    askForMails();
    // The mailbox may call this after the screen is gone, so it holds only a weak reference and
    // checks it first.
    mailbox().whenMailComes([page = Weak(this)] {
        if (page)
            ask(*page, e_command::getMails);
    });
}

void MailSys::askForMails() {
    request(*this, e_command::getMails);
}

void MailSys::onExit() {
    mailbox().setHasNewMail();
    Layer::onExit();
}

void MailSys::showMails() {
    m_mails = mailbox().getMails();
    write(m_mailCount, formatText("%d/%d", m_mails.size(),
                                  GlobalConfig::GetInstance()->FindByKeyAsInt("max_mail_counts")));
    // Without a read letter there is nothing for this button to delete.
    m_delAllReaded->setEnabled(std::ranges::any_of(m_mails, &MailStruct::isRead));
    m_list->refresh(static_cast<int>(m_mails.size()));
}

void MailSys::openMail(int index) {
    const MailStruct& mail = m_mails[static_cast<std::size_t>(index)];
    if (!mail.isRead)
        mailbox().MarkMailHasReading(mail.mailId);
    // Must be stored before the jump, because MailDetail looks up its letter by this id when it
    // starts.
    mailbox().setIsReadingMailId(mail.mailId);
    JumpScene(SCENE_MAIL_DETAIL);
}

void MailSys::delMail(std::uint32_t index) {
    // The id is captured by value: m_mails may have been replaced, and the index may mean another
    // letter, by the time of the check.
    requestOnce(*this, e_command::deleteMail, ReqDeleteMail{.mailId = m_mails[index].mailId},
                {.isThere = [id = m_mails[index].mailId] { return !mailbox().has(id); }}, {});
}

// --- replies

void MailSys::OnMailListCallback(AckMailList&) {
    showMails();
}

void MailSys::OnDelMailCallback(AckDeleteMail& reply) {
    if (!isRefused(reply))
        showMails();
}

void MailSys::OnDelReadMailCallback(AckDeleteReadMail& reply) {
    // If letters were deleted, the scene is opened anew instead of refreshing the list in place. A
    // reply without ids leaves everything as it is.
    if (!isRefused(reply) && !reply.mailIds.empty())
        JumpScene(SCENE_MAIL);
}
