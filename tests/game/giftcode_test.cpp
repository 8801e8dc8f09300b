// Gift codes: the gift, refusals, and lost answers.
#include "Classes/core/Rewards.h"
#include "engine/window.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// Types gift codes into the page and checks both the message shown and what the player owns
// afterwards. enter() opens the page anew for each code, types through the keyboard's current user
// and sends; expectRefusal() adds the wait for a reason. Codes travel over the web address while
// the player's state comes over the socket, so the tests can break either path alone.
class GiftCodeTest : public GameTest {
protected:
    void enter(const std::string& code) {
        JumpScene(SCENE_GIFT_CODE);
        frame();
        EXPECT_EQ(button("Open it"), nullptr) << "nothing is typed yet";
        fingers::tap(engine::Point{320, 720});
        ASSERT_NE(engine::keyboardUser(), nullptr);
        engine::keyboardUser()->insertText(code);
        tap("Open it");
    }
    void expectRefusal(const std::string& code, const char* reason) {
        enter(code);
        EXPECT_TRUE(until([reason] { return sees(LocalizedText(reason)); })) << code;
    }
};

TEST_F(GiftCodeTest, ACodeGivesItsGiftOnce) {
    comeHomeWith({.gold = 100, .gems = 10, .cards = {{111001}}});
    // The blank and the small letters must not matter: this counts as WELCOME1, which is why that
    // code is refused as used right afterwards.
    enter(" welcome1");
    // The gift adds 100 gems to 10 and 10,000 gold to 100.
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 110; }));
    EXPECT_EQ(g_my_player_info.gold, 10'100);
    EXPECT_EQ(button("Open it"), nullptr) << "the text field must be empty for the next code";
    expectRefusal("WELCOME1", "exchange_code_dumplicatecode");
    enter("HEROES24");
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 2; }));
    EXPECT_TRUE(until([] { return IsActiveCard(111014); }))
        << "the album must list the hero, though his card was blue";
    // Compares what the client booked by itself with what the server sends at the next login.
    const std::string all = textOf(asTheClientKnows());
    quit();
    comeHome();
    EXPECT_EQ(textOf(asTheClientKnows()), all);
}

TEST_F(GiftCodeTest, EveryRefusalTellsItsReason) {
    comeHome();
    {
        const auto world = server.world();
        for (const int verdict : {4, 5, 12})
            world->giftCodes[formatText("VERDIC%02d", verdict)] = {{}, verdict};
        // A blank, an ampersand and a percent sign have meanings of their own in web requests, so
        // this code is only recognised if the client escapes it.
        world->giftCodes["O&D CO%E"] = {{}, 6};
    }
    expectRefusal("SHORT", "exchange_code_error");
    expectRefusal("NOSUCH01", "exchange_code_error");
    expectRefusal("VERDIC04", "exchange_code_invalid");
    expectRefusal("VERDIC05", "exchange_code_over5times");
    expectRefusal("O&D CO%E", "exchange_code_notbegin");
    expectRefusal("VERDIC12", "exchange_code_dumplicatecode");
    server.world()->webFailures["/exchange_coupon"] = 500;
    expectRefusal("WELCOME1", "exchange_code_failed");
    tap(LocalizedText("alertview_confirm"));
    EXPECT_NE(button("Open it"), nullptr) << "the player can try the code again";
}

TEST_F(GiftCodeTest, NoCodeIsUsedUpWithoutAConnection) {
    comeHomeWith({.gems = 10, .cards = {{111014}}});
    // New connections are refused before the open one is closed, or the client could reconnect in
    // between.
    server.refuseConnections(true);
    SocketClient::GetInstance()->closeSocket();
    enter("WELCOME1");
    ASSERT_TRUE(until([] { return sees(LocalizedText("ServerNoAnswer")); }));
    server.refuseConnections(false);
    confirm("ServerNoAnswer");
    ASSERT_TRUE(until([] { return SocketClient::GetInstance()->isOpen(); }));
    // The code isn't typed again, so the field must have kept it. The gems then go from 10 to 110,
    // which shows that the first try didn't use it up.
    tap("Open it");
    EXPECT_TRUE(until([] { return g_my_player_info.gems == 110; }));
}

TEST_F(GiftCodeTest, ALostAnswerIsFollowedByWhetherTheGiftHasCome) {
    comeHomeWith({.gems = 10, .cards = {{111014}}});
    for (const std::string& file : engine::allPaths("connection.xml")) {
        // An unreadable file counts as empty text, in which the address isn't found, so it isn't
        // written. Only the web address is replaced, and the socket to the server stays usable.
        std::string settings = engine::readFile(file).value_or("");
        if (const std::size_t at = settings.find(server.webAddress()); at != std::string::npos)
            engine::writeFile(file, settings.replace(at, server.webAddress().size(), "http://127.0.0.1:1"));
    }
    enter("WELCOME1");
    EXPECT_TRUE(until([] { return sees(LocalizedText("order_lost")); }));
    // Plays the part of a gift that was booked although its answer was lost. The web address is
    // still dead at the next tap, so the client can learn of the 100 gems only from the player's
    // state.
    server.world()->find(g_my_player_info.playerId)->info.gems += 100;
    tap("Open it");
    EXPECT_TRUE(until([] { return sees("Yours now: Gems*100"); }));
    EXPECT_EQ(g_my_player_info.gems, 110);
}

TEST_F(GiftCodeTest, ARefusalAfterThePageWasLeftIsNotShown) {
    comeHome();
    enter("NOSUCH01");
    JumpScene(SCENE_HOME);
    // Gives the refusal time to arrive, since a check right after the jump would pass even if the
    // message came later.
    for (int i = 0; i < 200; ++i)
        frame();
    EXPECT_FALSE(sees(LocalizedText("exchange_code_error")));
}

}  // namespace
