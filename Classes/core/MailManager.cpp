// The player's mailbox.
#include "Classes/core/MailManager.h"

#include <algorithm>

#include "Classes/core/Gifts.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/net/Send.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Text keys for the system's letters, by type. If `sender` is empty, the letter keeps its own sender.
struct SystemMail {
    const char *sender, *title;
};
// The row number is the letter's type, so a new row belongs at the end or it shifts the texts of
// the types after it. Type 1, for example, gets the title "mail_friend_give_title" and keeps its
// sender.
constexpr SystemMail kSystemMails[] = {{"mail_sender", "mail_gm_title"},
                                       {"", "mail_friend_give_title"},
                                       {"", "mail_referrer_title"},
                                       {"mail_sender", "mail_referral_bonuses_title"},
                                       {"mail_sender", "mail_referral_bonuses_title"},
                                       {"mail_sender", "mail_referral_recharge_title"},
                                       {"mail_sender", "mail_honor_bonuses_title"}};

std::string cardName(std::uint32_t configId) {
    return CardConfig::GetInstance()->GetName(static_cast<int>(configId));
}

}  // namespace

// The pointer leads into `m_mails`, so use it only until the list is next replaced, sorted or
// shortened.
MailStruct* MailManager::find(const std::string& id) {
    const auto mail = std::ranges::find(m_mails, id, &MailStruct::mailId);
    return mail == m_mails.end() ? nullptr : &*mail;
}

bool MailManager::has(const std::string& id) const {
    return std::ranges::find(m_mails, id, &MailStruct::mailId) != m_mails.end();
}

// Replaces the whole list instead of appending to it. `m_hasNewMail` keeps its old value, so the
// badge follows the new list only once `setHasNewMail` is called.
void MailManager::addMail(std::vector<MailStruct> mails) {
    m_mails = std::move(mails);
    m_isOutdated = false;
    for (MailStruct& mail : m_mails) {
        // Only letters without a sender id get the system's texts. The check of the type also
        // keeps the index below within the table: with seven rows, type 7 keeps the title it came
        // with.
        if (mail.senderId != 0 || mail.type >= std::size(kSystemMails))
            continue;
        const SystemMail& texts = kSystemMails[mail.type];
        mail.title = LocalizedText(texts.title);
        if (*texts.sender)
            mail.sender = LocalizedText(texts.sender);
    }
}

void MailManager::sortMailList() {
    // If just one of the two is read, `b.isRead` is true exactly when `a` is the unread one, which
    // puts `a` first. Letters with equal dates keep their order.
    std::ranges::stable_sort(m_mails, [](const MailStruct& a, const MailStruct& b) {
        return a.isRead != b.isRead ? b.isRead : a.date > b.date;
    });
}

void MailManager::MarkMailHasReading(const std::string& id) {
    if (MailStruct* mail = find(id)) {
        mail->isRead = true;
        // The letter counts as read here at once, without waiting for an answer. An unknown id
        // sends nothing. The badge isn't updated by this.
        send(e_command::markMailRead, ReqMailHasRead{.mailId = id});
    }
}

void MailManager::MarkAnnexHasReceive(const std::string& id) {
    if (MailStruct* mail = find(id))
        mail->annexTaken = true;
}

void MailManager::removeMailById(const std::string& id) {
    // The distance from the start of the array is the index: a pointer to the third letter gives
    // 2.
    if (const MailStruct* mail = find(id))
        m_mails.erase(m_mails.begin() + (mail - m_mails.data()));
}

void MailManager::removeAllReadedMail(const AckDeleteReadMail& reply) {
    for (const std::string& id : reply.mailIds) {
        // A letter goes only if the server names it and it is read here too, so a listed letter
        // that is still unread stays.
        const auto mail =
            std::ranges::find_if(m_mails, [&id](const MailStruct& m) { return m.isRead && m.mailId == id; });
        if (mail != m_mails.end())
            m_mails.erase(mail);
    }
}

void MailManager::setHasNewMail() {
    // While the list is outdated the badge stays on, even if all letters held here are read, since
    // the new one isn't among them yet.
    m_hasNewMail = m_isOutdated || std::ranges::find(m_mails, false, &MailStruct::isRead) != m_mails.end();
    if (m_badge)
        m_badge();
}

void MailManager::getNewMail() {
    // Setting `m_isOutdated` as well keeps a `setHasNewMail` that runs before the new list arrives
    // from clearing the badge.
    m_hasNewMail = m_isOutdated = true;
    if (m_badge)
        m_badge();
    if (m_askForMails)
        m_askForMails();
}

void MailManager::updatePlayerData(const AckMailAnnex& reply) {
    takeGift(reply);
}

std::string MailManager::getAnnexName(const MailStruct& mail) {
    if (mail.annex.cells.empty())
        return "";
    const MailAccessoryCell& cell = mail.annex.cells[0];
    const int configId = static_cast<int>(cell.configId);
    switch (cell.kind) {
        case giftGems:
            return currencyTitle("rmbText");
        case giftItems: {
            const S_ItemConfig* item = CItemConfig::GetInstance()->FindItemConfigByID(configId);
            // For a piece of a card, the item's id is also looked up as a card's id, so the card's
            // name is returned. An item without a configuration takes the other branch.
            return item && item->isCardPiece() ? cardName(cell.configId)
                                               : CItemConfig::GetInstance()->GetItemNameById(configId);
        }
        case giftGold:
            return currencyTitle("goldText");
        case giftEquips:
            return EquipConfig::GetInstance()->GetName(configId);
        case giftCards:
            return cardName(cell.configId);
        case giftHonor:
            return currencyTitle("honorText");
        default:
            return "";
    }
}

// Drops the callbacks too, so a page must register again before it hears of new mail.
void MailManager::clearMailManager() {
    m_mails.clear();
    m_readingId.clear();
    m_hasNewMail = m_isOutdated = false;
    m_badge = m_askForMails = nullptr;
}
