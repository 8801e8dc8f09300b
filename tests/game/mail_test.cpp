// Letters are read, their gifts are taken, and they are deleted.
#include "Classes/core/MailManager.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// Follows letters from their arrival to their deletion, with the client's pages on one side and
// the server's world on the other. comeWithLetter leaves one known letter in the mailbox and opens
// the list, openLetter goes on to its page, and the tests then take gifts or delete. Two tests cut
// the connection at one command, to show that its effect still reaches the client.
constexpr engine::Point kFirstLetter{300, 850}, kBin{588, 954};

class MailTest : public GameTest {
protected:
    static Player& me(World& world) {
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    // Opens the mailbox, whose only letter holds these gifts.
    void comeWithLetter(const Possessions& his, std::vector<MailAccessoryCell> gifts) {
        comeHomeWith(his);
        {
            const auto world = server.world();
            // Removes whatever letters are there already, since openLetter taps the first row and
            // the tests compare counts such as 3/100.
            me(*world).mails.clear();
            world->sendMail(me(*world), "Something for you", "Enjoy it.", std::move(gifts));
        }
        JumpScene(SCENE_MAIL);
        ASSERT_TRUE(until([] { return sees("About: Something for you"); }));
        play(80);
    }
    void openLetter() {
        fingers::tap(kFirstLetter);
        ASSERT_TRUE(untilScene(SCENE_MAIL_DETAIL));
        frame();
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // Judges by the missing button, so the result has a meaning only while the letter's page is
    // open.
    static bool isEmptied() { return button("Take all") == nullptr; }
    std::string mineOnServer() { return textOf(me(*server.world())); }
};

TEST_F(MailTest, EveryKindOfGiftIsKeptAfterTheNextLogin) {
    comeWithLetter({.gold = 100, .gems = 10, .cards = {{111014}}},
                   {{.kind = giftGold, .count = 50},
                    {.kind = giftGems, .count = 5},
                    {.kind = giftItems, .configId = 11, .count = 3},
                    {.kind = giftEquips, .configId = 12, .count = 2},
                    {.kind = giftCards, .configId = 121014, .count = 1},
                    {.kind = giftHonor, .count = 7}});
    // Honor isn't part of the text compared below, so it is checked by itself.
    const int honor = g_my_player_info.honor;
    openLetter();
    fingers::tap(kBin);  // refused: the letter still holds gifts
    ASSERT_TRUE(until([] { return sees(LocalizedText("mail_del_read_err")); }));
    play(60);
    fingers::tap(kBin);  // the bin is disabled now, so no second request is sent
    play(10);
    EXPECT_EQ(sent(e_command::deleteMail), 1);
    tap("Take all");
    ASSERT_TRUE(until(isEmptied));
    // This is 100 + 50 gold, 10 + 5 gems, three of item 11, the old card and the new one, and
    // equipment 12 as two separate pieces.
    const std::string all = "gold 150, gems 15, 3x11 | 111014 L1*1 | 121014 L1*1 | 12+0 | 12+0";
    EXPECT_EQ(textOf(asTheClientKnows()), all);
    EXPECT_EQ(g_my_player_info.honor, honor + 7);
    play(60);
    fingers::tap(kBin);
    ASSERT_TRUE(untilScene(SCENE_MAIL));
    EXPECT_TRUE(until([] { return sees("0/100"); }));
    server.settle();
    quit();
    comeHome();
    EXPECT_EQ(textOf(asTheClientKnows()), all);
    EXPECT_FALSE(MailManager::GetInstance()->getHasNewMail());
}

TEST_F(MailTest, AnOpenListShowsTheLetterThatComes) {
    comeWithLetter({}, {});
    {
        const auto world = server.world();
        // Dated a day back, so that 29 days are left until the deadline. sendMail returns a
        // reference, through which the letter can still be changed.
        world->sendMail(me(*world), "News", "").date -= 86'400;
    }
    EXPECT_TRUE(until([] { return sees("About: News") && sees("2/100"); }));
    EXPECT_TRUE(sees(formatText(LocalizedText("mail_deadline"), 29)));
}

TEST_F(MailTest, GiftsWithoutRoomStayInTheLetter) {
    Possessions full{.gold = 100, .gems = 1000};
    // 60 cards in a bag of 61 leave one place, and the letter holds two cards: 60 + 2 - 61 = 1
    // place is missing.
    full.cards.resize(60, {111014});
    comeWithLetter(full,
                   {{.kind = giftGold, .count = 50}, {.kind = giftCards, .configId = 121014, .count = 2}});
    {
        const auto world = server.world();
        me(*world).info.cardBagSize = g_my_player_info.cardBagSize = 61;
    }
    const std::string before = mineOnServer();
    openLetter();
    tap("Take all");
    const std::string missing = engine::formatText(LocalizedText("bag_places_missing"), 1);
    ASSERT_TRUE(until([&] { return sees(missing + LocalizedText("battle_menu_bag_is_full")); }));
    // Gold needs no place in the bag, yet it isn't credited either: the gifts are taken together
    // or not at all.
    EXPECT_EQ(mineOnServer(), before);
    EXPECT_TRUE(me(*server.world()).mails.at(0).isRead);
    tap("Larger bag");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize > 61; }));
    tap("Take all");
    ASSERT_TRUE(until(isEmptied));
    EXPECT_EQ(g_my_player_info.gold, 150);
    EXPECT_EQ(my_card_data_manager.size(), 62u);
}

TEST_F(MailTest, AGiftWhoseAnswerIsLostIsTakenOnce) {
    comeWithLetter({.gold = 100}, {{.kind = giftGold, .count = 50}});
    openLetter();
    server.settle();
    server.befall(Mishap::hangUp, e_command::takeMailAnnex);
    tap("Take all");
    ASSERT_TRUE(until(isEmptied));
    EXPECT_TRUE(sees("Something for you")) << "the letter is still open";
    // 150 and not 200: the gift is credited once although its answer was lost.
    EXPECT_EQ(g_my_player_info.gold, 150);
}

TEST_F(MailTest, AllReadLettersWithoutGiftsAreDeletedTogether) {
    comeWithLetter({}, {{.kind = giftGold, .count = 50}});
    {
        const auto world = server.world();
        // Marked while it is the one letter in the list, so index 0 is sure to mean the letter
        // with the gift.
        me(*world).mails[0].isRead = true;
        world->sendMail(me(*world), "Old", "").isRead = true;
        world->sendMail(me(*world), "New", "");
    }
    JumpScene(SCENE_MAIL);
    ASSERT_TRUE(until([] { return sees("3/100"); }));
    tap("Delete read");
    // Three letters become two: the read one without gifts goes, while the unread one and the one
    // with gold stay.
    ASSERT_TRUE(until([] { return sees("2/100"); }));
    EXPECT_TRUE(sees("About: New"));
    // Nothing is left to delete now, as the remaining read letter still holds its gold.
    tap("Delete read");
    EXPECT_TRUE(until([] { return sees(LocalizedText("mail_del_read_err")); }));
    JumpScene(SCENE_HOME);
    // The letter called New was never opened, so the sign of new mail has to stay.
    EXPECT_TRUE(MailManager::GetInstance()->getHasNewMail());
}

TEST_F(MailTest, ReadLettersAreDeletedThoughTheAnswerIsLost) {
    comeWithLetter({}, {{.kind = giftGold, .count = 50}});
    {
        const auto world = server.world();
        me(*world).mails[0].isRead = true;
        world->sendMail(me(*world), "Old", "").isRead = true;
    }
    JumpScene(SCENE_MAIL);
    ASSERT_TRUE(until([] { return sees("2/100"); }));
    server.settle();
    server.befall(Mishap::hangUp, e_command::deleteReadMails);
    tap("Delete read");
    EXPECT_TRUE(until([] { return sees("1/100"); }));
}

}  // namespace
