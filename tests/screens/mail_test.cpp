// The mailbox, with any reply that the server may send.
#include "Classes/core/MailManager.h"
#include "Classes/screens/social/MailSys.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// Opens the mailbox and single letters against a scripted server. A letter reaches its page
// through MailManager, which holds both the letters and the id of the one being read, while the
// list arrives as a packed reply after SCENE_MAIL is shown. The tests then tap, answer the request
// that follows and compare texts, scene and purse. The last test needs no page and checks only how
// days are counted.
class MailScreenTest : public ScreenTest {
protected:
    // Marks the letter as being read before the scene is shown, because the page is given no id of
    // its own.
    void openLetter(std::vector<MailAccessoryCell> gifts) {
        MailManager::GetInstance()->addMail(
            {{.mailId = "a", .senderId = 1, .annex = {.cells = std::move(gifts)}}});
        MailManager::GetInstance()->setIsReadingMailId("a");
        show(SCENE_MAIL_DETAIL);
    }
    // The button stands for gifts still waiting in the letter, so it has to stay after a refusal.
    static bool canTake() { return sight::button("Take all") != nullptr; }
};

TEST_F(MailScreenTest, NoLetterBreaksItsPage) {
    std::vector<MailAccessoryCell> odd;
    // Covers 30 kinds of gift, each with the highest 32-bit number as its id and count.
    for (std::uint32_t kind = 0; kind < 30; ++kind)
        odd.push_back({.kind = kind, .configId = 0xFFFFFFFF, .count = 0xFFFFFFFF});
    openLetter(odd);
    fingers::tapAll();
    MailManager::GetInstance()->setIsReadingMailId("gone");
    show(SCENE_MAIL_DETAIL);
    EXPECT_FALSE(canTake());
    show(SCENE_MAIL);
    // The title would do harm if it were used as a format, and it ends in a byte that begins a
    // longer UTF-8 character without finishing it.
    answerPacked(e_command::ackMailList,
                 AckMailList{.mails = {{.date = 0xFFFFFFFF, .title = "%s%n\xE4", .annex = {.cells = odd}}}});
    play(1.5);
    fingers::tapAll();
}

TEST_F(MailScreenTest, TheLastLetterOfAPageLeadsToThePageBefore) {
    AckMailList list;
    // Ten letters fill a page, so the eleventh, number 10, is alone on the second.
    for (int i = 0; i < 11; ++i)
        list.mails.push_back(
            {.mailId = std::to_string(i), .senderId = 1, .title = engine::formatText("letter %d", i)});
    show(SCENE_MAIL);
    answerPacked(e_command::ackMailList, list);
    play(1.5);
    fingers::drag({500, 600}, {200, 600});
    play(1.5);
    ASSERT_TRUE(sight::sees("2/2"));
    ASSERT_TRUE(sight::sees("About: letter 10"));
    fingers::tap(engine::Point{525, 804});
    // Once this letter is gone, page 2 is empty and the mailbox has to fall back to "1/1".
    answer(e_command::ackDeleteMail, AckDeleteMail{.mailId = "10"});
    fingers::tapAtOnce({525, 804});  // the second tap of a double tap must not delete the next letter
    EXPECT_EQ(std::ranges::count(client.questions().all(), e_command::deleteMail, &Question::command), 0);
    play(1.5);
    EXPECT_TRUE(sight::sees("1/1"));
    EXPECT_TRUE(sight::sees("About: letter 0"));
}

// The box's caption "Options" covers a button of the page, which must not take the tap.
TEST_F(MailScreenTest, TheCaptionsInTheBoxOfFurtherFunctionsTakeTapsToo) {
    constexpr engine::Point kMore{580, 78}, kOptions{556, 188};
    show(SCENE_MAIL);
    answerPacked(e_command::ackMailList, AckMailList());
    fingers::tap(kMore);
    play(0.5);
    fingers::tap(kOptions);
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_OPTIONS);
}

TEST_F(MailScreenTest, ARefusedGiftStaysInItsLetter) {
    // Kind 3 is gold, as the text "Gold*500" at the end confirms.
    openLetter({{.kind = 3, .count = 500}});
    const int gold = g_my_player_info.gold;
    fingers::tap(*sight::button("Take all"));
    answer(e_command::ackMailAnnex, AckMailAnnex{.result = 1});
    play(0.1);
    EXPECT_TRUE(sight::sees(LocalizedText("reward_gone")));
    EXPECT_TRUE(canTake());
    EXPECT_EQ(g_my_player_info.gold, gold);
    fingers::tap(*sight::button("Take all"));
    // The reply carries the new total of gold and not the gain, so the page must still name the
    // gift as 500.
    answer(e_command::ackMailAnnex, AckMailAnnex{.gold = static_cast<std::uint32_t>(gold + 500)});
    play(0.1);
    EXPECT_TRUE(sight::sees("Yours now: Gold*500"));
}

// Hours do not count, only midnights: from 23:00 on 30 December to 01:00 on 2 January is 50 hours
// but 3 days. If the second moment is the earlier one, the result is negative.
TEST(MailDates, DaysAreCountedByTheCalendar) {
    // A tm counts months from 0 and years from 1900, so January 2014 becomes month 0 of year 114.
    const auto at = [](int year, int month, int day, int hour) {
        return engine::momentOf(
            {.tm_hour = hour, .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900});
    };
    EXPECT_EQ(MailCell::daysSub(at(2013, 12, 30, 23), at(2014, 1, 2, 1)), 3);
    EXPECT_EQ(MailCell::daysSub(at(2014, 3, 10, 1), at(2014, 3, 10, 23)), 0);
    EXPECT_EQ(MailCell::daysSub(at(2013, 11, 30, 9), at(2014, 1, 1, 9)), 32);
    EXPECT_EQ(MailCell::daysSub(at(2014, 1, 1, 0), at(2013, 12, 31, 23)), -1);
}

}  // namespace
