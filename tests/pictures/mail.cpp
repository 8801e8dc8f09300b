// The mailbox: the list of letters, and an open letter.
#include "Classes/core/MailManager.h"
#include "engine/base/clock.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the mailbox and single letters. The list states open the page first and fill it by a
// server reply, which only an open screen can hear; the letter states put a letter into the mail
// manager before the scene opens. letter makes the basic letter for both ways, and letterWith
// exchanges its gifts.
void begin() {
    becomeSamplePlayer();
}

constexpr const char* kLongTitle = "Thank you for bringing a friend who brought a friend who brought another";
constexpr const char* kNote =
    "Dear Emberhand,\n\nThe gate of Emberhold has been painted, oiled and sworn at, and now it closes. Thank "
    "you for your patience during the works. These small things are for you.\n\nKeep the fire burning!";

MailStruct letter(std::uint32_t number) {
    // Takes the time from the engine's clock, which the picture run holds still, so the dates look
    // the same in every run.
    const auto now = static_cast<std::uint32_t>(engine::wallSeconds());
    // Each number makes a letter a day and a half older, and the remainders vary the rest. Letter
    // 8 is twelve days old, has type 1 and so a sender, is read, and brings a gift because its
    // number is even.
    MailStruct mail{.mailId = std::to_string(number),
                    .type = number % 7,
                    .date = now - number * 3 * 43'200,
                    .content = kNote,
                    .isRead = number % 3 == 2};
    if (mail.type == 1 || mail.type == 2)
        mail.sender = "Windrunner";
    if (number % 2 == 0)
        mail.annex.cells = {{.kind = 3, .count = 500}};
    return mail;
}

void fillList(std::uint32_t count, bool isExtreme) {
    AckMailList reply;
    for (std::uint32_t i = 0; i < count; ++i) {
        MailStruct mail = letter(i);
        // The extreme list gives every letter a sender, a title and a gift, with long Latin text
        // on odd rows and long Chinese text on even ones.
        if (isExtreme) {
            mail.senderId = 7;
            mail.sender = i % 2 ? "Bartholomew the Undaunted" : "永恒之火守护者联盟盟主大人";
            mail.title = i % 2 ? kLongTitle : "关于本周六晚上八点整举行的阵营大战的详细安排";
            mail.annex.cells = {{.kind = 1, .count = 1}};
        }
        reply.mails.push_back(std::move(mail));
    }
    hear([&reply](IEventObserver& screen) { screen.OnMailListCallback(reply); });
    // Plays frames after the reply, so that the rows have time to appear before the picture is
    // taken.
    for (int i = 0; i < 100; ++i)
        fingers::frame();
}

void open(MailStruct mail) {
    becomeSamplePlayer();
    // The id has to be handed over first: the next line moves the letter away, and its id could
    // not be relied on after that.
    MailManager::GetInstance()->setIsReadingMailId(mail.mailId);
    MailManager::GetInstance()->addMail({std::move(mail)});
}

MailStruct letterWith(std::vector<MailAccessoryCell> gifts) {
    // Letter 0 is unread, has type 0 and no sender, and is dated now. Its usual gift is replaced,
    // so an empty list gives a letter without gifts.
    MailStruct mail = letter(0);
    mail.annex.cells = std::move(gifts);
    return mail;
}

// Returns the first `count` of twelve gifts. The count must not exceed 12, because the range is
// built without a check.
std::vector<MailAccessoryCell> gifts(std::size_t count) {
    const std::vector<MailAccessoryCell> all = {{.kind = 5, .configId = 153048, .count = 1},
                                                {.kind = 2, .configId = 40, .count = 9999},
                                                {.kind = 5, .configId = 141047, .count = 120},
                                                {.kind = 2, .configId = 153048, .count = 5},
                                                {.kind = 4, .configId = 23, .count = 1},
                                                {.kind = 6, .count = 1'250'000},
                                                {.kind = 3, .count = 50'000},
                                                {.kind = 1, .count = 50},
                                                {.kind = 2, .configId = 11, .count = 3},
                                                {.kind = 2, .configId = 123'456, .count = 7},
                                                {.kind = 4, .configId = 10'023, .count = 2},
                                                {.kind = 2, .configId = 21, .count = 12}};
    return {all.begin(), all.begin() + static_cast<std::ptrdiff_t>(count)};
}

const Pictures kMail{
    "mail",
    {{"list", SCENE_MAIL, begin, 0.2f, [] { fillList(25, false); }},
     {"list_full", SCENE_MAIL, begin, 0.2f, [] { fillList(100, true); }},
     {"list_none", SCENE_MAIL, begin, 0.2f, [] { fillList(0, false); }},
     {"letter", SCENE_MAIL_DETAIL,
      [] {
          open(
              letterWith({{.kind = 3, .count = 500}, {.kind = 2, .configId = 40, .count = 12}, {.kind = 1}}));
      }},
     {"letter_one", SCENE_MAIL_DETAIL, [] { open(letterWith(gifts(1))); }},
     {"letter_four", SCENE_MAIL_DETAIL, [] { open(letterWith(gifts(4))); }},
     {"letter_seven", SCENE_MAIL_DETAIL, [] { open(letterWith(gifts(7))); }},
     {"letter_full", SCENE_MAIL_DETAIL,
      [] {
          // Tries everything at once: all twelve gifts, a long sender and title, and the note
          // seven times, once from letter and six times from the loop.
          MailStruct mail = letterWith(gifts(12));
          mail.senderId = 7;
          mail.sender = "Bartholomew the Undaunted";
          mail.title = kLongTitle;
          for (int i = 0; i < 6; ++i)
              mail.content += engine::formatText("\n\n%s", kNote);
          open(std::move(mail));
      }},
     {"letter_taken", SCENE_MAIL_DETAIL, [] { open(letterWith(gifts(3))); }, 1,
      [] {
          // Plays the server's answer to taking the gifts, then some frames for the page to react.
          AckMailAnnex reply{.gold = 129'000};
          hear([&reply](IEventObserver& screen) { screen.OnReceiveMailAnnexCallback(reply); });
          for (int i = 0; i < 20; ++i)
              fingers::frame();
      }},
     {"letter_plain", SCENE_MAIL_DETAIL, [] { open(letterWith({})); }}}};

}  // namespace
