// Waits for the server's answers: lost answers, errors, reconnects, and what the player is told.
#include "Classes/core/Lander.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Request.h"
#include "Classes/ui/UiKit.h"
#include "localserver/LocalServer.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PvpConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/news.h"
#include "tests/support/own_files.h"
#include "tests/support/peer.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

// Plays the client against a local server in the same process and makes that server lose, refuse
// or cut its answers. A test names the mishap first, then sends a request or an order, and steps
// frames with `until` while the client repeats, reconnects or asks the player. The outcome is read
// from three sides: the callbacks counted here, the requests that reached the server, and the
// texts on the screen. Questions may be repeated, but an order must not be carried out twice.
class WaitTest : public UiTest, public IEventObserver {
protected:
    WaitTest() {
        useTestFolders();
        registerUiKit();
        openBooks();
        // Replaces the server's own login. It also answers the logins after a reconnect, so it
        // must find the existing player again and add one just the first time.
        server.answer(e_command::login, [](World& world, Session& session, const Message&) {
            session.player = world.findAccount("ann");
            if (!session.player) {
                session.player = &world.addVeteran("ann", "Ann");
                session.player->info.power = 10;  // below the limit, so that more can be bought
            }
            session.send(e_command::loginResult, LoginResult{});
        });
        SocketClient::GetInstance()->setKeys(kKeys);
        SocketClient::GetInstance()->addObserver(this);
        SocketClient::GetInstance()->changeTo("127.0.0.1", server.port());
        loginState().CurrentServerId = 1;
        g_lander.BeginLogin();
        // Tests begin after the login is complete, or its messages would mix with theirs.
        until([] { return g_lander.getLoginState() && !awaitsToday(); });
    }
    ~WaitTest() override {
        // An empty scene takes the old stage away while the client is still whole, so that no wait
        // lives on to see the connection close.
        director().run(create<Scene>());
        play(0.1);
        SocketClient::GetInstance()->removeObserver(this);
        SocketClient::GetInstance()->closeSocket();
        ResetGamePlay();
    }
    // Plays until `holds` returns true, but at most a minute.
    static bool until(const std::function<bool()>& holds) {
        // 3600 frames of 1/60 s are one minute of game time. The short sleep gives the server,
        // which runs beside the client, real time to answer, as the frames themselves don't wait.
        for (int i = 0; i < 3600 && !holds(); ++i) {
            SocketClient::GetInstance()->processMsg();
            play(1.0 / 60);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return holds();
    }
    bool isCovered() const { return sight::count<WaitProgress>(*stage) > 0; }
    // Takes the requests from the server, so the next call counts just those that came since. To
    // check two commands over the same time, one call wouldn't leave anything for the other.
    int asked(e_command command) {
        return static_cast<int>(std::ranges::count(server.takeRequests(), command, &Message::command));
    }
    // Waits for the box that tells of the missing answer and confirms it, as the player would.
    void connectAgain() {
        ASSERT_TRUE(until([] { return sight::sees(LocalizedText("ServerNoAnswer")); }));
        fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    }

    void OnHotSpringStateCallback(AckHotSpringState&) override { ++answers; }
    void OnBuyPowerResultCallback(BuyPowerResult&) override { ++power; }

    LocalServer server{{.config = std::string(SOURCE_FOLDER) + "assets/config/"}};
    int answers = 0, power = 0;
};

TEST_F(WaitTest, RequestsAreRepeatedButOrdersNever) {
    for (const Mishap mishap :
         {Mishap::lost, Mishap::cut, Mishap::rubbish, Mishap::hangUp, Mishap::unheard, Mishap::silence}) {
        SCOPED_TRACE(static_cast<int>(mishap));
        // An unheard request isn't recorded by the server; with the other mishaps it arrives and
        // the trouble comes afterwards.
        const int arrivals = mishap == Mishap::unheard ? 0 : 1;
        answers = power = 0;
        int refreshed = 0;
        server.takeRequests();
        server.befall(mishap, e_command::getHotSpring);
        request(*stage, e_command::getHotSpring);
        ASSERT_TRUE(until([&] { return !isCovered(); }));
        EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
        // The callback must come once, although the question was sent twice.
        EXPECT_EQ(answers, 1);
        // The repeated question adds one arrival to that of the first attempt, if there was one.
        EXPECT_EQ(asked(e_command::getHotSpring), arrivals + 1);

        server.befall(mishap, e_command::buyPower);
        requestOnce(*stage, e_command::buyPower, {}, [&] { ++refreshed; });
        // After a lost order the client fetches the player's cards. This request fails in the same way.
        server.befall(mishap, e_command::getCardRecord);
        // `lost` and `silence` leave the connection open until the player is asked and connects again.
        if (mishap == Mishap::lost || mishap == Mishap::silence)
            connectAgain();
        ASSERT_TRUE(until([&] { return !isCovered(); }));
        EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
        EXPECT_EQ(power, 0);
        // The caller is told once to refresh its page, even though the request that followed the
        // order failed as well.
        EXPECT_EQ(refreshed, 1);
        // No second order has arrived: after an unheard one the count stays 0, otherwise it is 1.
        EXPECT_EQ(asked(e_command::buyPower), arrivals);
        const auto world = server.world();
        // The client's gems must agree with the server's again, whether or not the order was
        // carried out.
        EXPECT_EQ(g_my_player_info.gems, world->players.at(g_my_player_info.playerId).info.gems);
        EXPECT_GT(my_card_data_manager.size(), 0u);
    }
}

// The answers set here change the player on the server but send nothing back. What the client
// tells must therefore come from comparing the player's state before and after the order.
TEST_F(WaitTest, AnOrdersResultIsReportedThoughItsAnswerIsLost) {
    const auto me = [](World& world) -> Player& { return *world.findAccount("ann"); };
    const auto iron = [&](World& world, Session&, const Message&) { me(world).items[11] += 3; };
    const auto gold = [&](World& world, Session&, const Message&) { me(world).info.gold -= 5; };
    const auto nothing = [](World&, Session&, const Message&) {};
    const auto swords = [&](World& world) -> int& {
        return me(world).items[PvpConfig::GetInstance()->need_item_id];
    };
    // Fills the swords to their maximum, a gain that has nothing to do with the order and mustn't
    // be taken for its success.
    const auto newDay = [&](World& world, Session&, const Message&) {
        swords(world) = PvpConfig::GetInstance()->need_item_max_count;
    };
    const std::string named =
        formatText(LocalizedText("receive_annex"), CItemConfig::GetInstance()->GetItemNameById(11), 3);
    bool isShown = false;
    // Each case has the server's change, what the caller says about the order, and the text
    // expected on the screen. An empty text means that the caller's `show` reports the result
    // itself.
    const struct {
        const char* what;
        Answer server;
        Outcome outcome;
        std::string told;
    } kCases[] = {
        {"what has come is named", iron, {}, named},
        {"the answer's own words", iron, {"PurchaseSuccess"}, LocalizedText("PurchaseSuccess")},
        {"nothing has come, but it is paid", gold, {}, LocalizedText("order_done")},
        {"it never arrived", nothing, {"PurchaseSuccess"}, LocalizedText("order_lost")},
        {"midnight has filled the swords up", newDay, {"PurchaseSuccess"}, LocalizedText("order_lost")},
        {"it shows elsewhere",
         nothing,
         {.words = "add_friend_success",
          .isThere = [&] { return answers > 0; },
          .question = {e_command::getHotSpring}},
         LocalizedText("add_friend_success")},
        {"the answer shows more than words", iron, {.show = [&](const Gained&) { isShown = true; }}, ""},
    };
    // The server's player gets 3 swords and the client fetches them before the first order, so
    // that the later jump to the maximum is a change it can see.
    swords(*server.world()) = 3;
    g_lander.fetchPlayerState();
    ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
    for (const auto& [what, answer, outcome, told] : kCases) {
        SCOPED_TRACE(what);
        server.answer(e_command::buyPower, answer);
        const News news;
        answers = 0;
        int refreshed = 0;
        requestOnce(*stage, e_command::buyPower, outcome, [&] { ++refreshed; });
        // The server must have carried out the order before the connection is closed, or there
        // would be no change to find.
        server.settle();
        SocketClient::GetInstance()->closeSocket();
        ASSERT_TRUE(until([&] { return !isCovered(); }));
        // `isShown` isn't reset between the cases, so the case that sets it has to be the last.
        EXPECT_EQ(told.empty(), isShown);
        // The page is refreshed once, except where `show` takes over.
        EXPECT_EQ(refreshed, !isShown);
        EXPECT_EQ(news.all.size(), told.empty() ? 0u : 1u);
        EXPECT_TRUE(told.empty() || sight::sees(told));
        // Leaves time between the cases, because two neighbours expect the same text and an old
        // one could be mistaken for the new.
        play(5);
    }
}

TEST_F(WaitTest, SeveralWaitsShowOneBox) {
    // Connections are refused before the line is cut; the other way round, the client might
    // reconnect in between.
    server.refuseConnections(true);
    server.hangUp();
    server.takeRequests();
    // Both requests below must begin without a connection, so that neither has been sent when the
    // box appears.
    until([] { return !SocketClient::GetInstance()->isConnectToServer(); });
    int refreshed = 0;
    const auto first = request(*stage, e_command::getHotSpring),
               second = requestOnce(*stage, e_command::buyPower, {}, [&] { ++refreshed; });
    // Long enough for a cover to darken the screen. The second wait has to stay transparent, or
    // the two would add up.
    play(2.2);
    EXPECT_GT(first->opacity(), 0);
    EXPECT_EQ(second->opacity(), 0) << "the screen is darkened once";
    ASSERT_TRUE(until([] { return sight::sees(LocalizedText("ServerNoAnswer")); }));
    // The server accepts connections again before the player confirms, so that the new attempt
    // succeeds.
    server.refuseConnections(false);
    connectAgain();
    ASSERT_TRUE(until([&] { return !isCovered(); }));
    EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(power, 1) << "an order that was never sent may be sent now";
    // The order was answered normally in the end, so its callback for a lost order must not run.
    EXPECT_EQ(refreshed, 0);
}

TEST_F(WaitTest, AnErrorEndsOnlyItsOwnWait) {
    int refreshed = 0;
    // Two waits are open at once: the question is refused, while the order is carried out and its
    // answer lost. The refusal must be matched to the question alone.
    server.befall(Mishap::refused, e_command::getHotSpring);
    server.befall(Mishap::lost, e_command::buyPower);
    const auto question = request(*stage, e_command::getHotSpring),
               order = requestOnce(*stage, e_command::buyPower, {}, [&] { ++refreshed; });
    ASSERT_TRUE(until([&] { return !question->parent(); }));
    play(0.1);
    EXPECT_TRUE(order->parent()) << "its answer is still to come";
    // An error that answers the new login must not end the order's wait either.
    server.hangUp();
    server.befall(Mishap::refused, e_command::login);
    ASSERT_TRUE(until([&] { return !isCovered(); }));
    EXPECT_EQ(refreshed, 1);
    // Neither the refusals nor the reconnect made the client send the order again.
    EXPECT_EQ(asked(e_command::buyPower), 1);
}

TEST_F(WaitTest, ATapOnACoveredPageShowsTheWaitAtOnce) {
    const auto wait = WaitProgress::cover(*stage);
    // A cover has no children until it shows itself, so it blocks touches invisibly at first.
    const auto isSeen = [&] { return !wait->children().empty(); };
    fingers::tapAtOnce({320, 300});  // so soon, the tap counts as the second of a double tap
    play(0.5);
    EXPECT_FALSE(isSeen());
    // Half a second later the same tap counts as a new one, and the wait appears without its usual
    // delay.
    fingers::tapAtOnce({320, 300});
    play(0.1);
    EXPECT_TRUE(isSeen());
}

TEST_F(WaitTest, ARefusalIsReportedOnceAfterThePageWasUpdated) {
    for (const e_command refused : {e_command::getHotSpring, e_command::claimTenDraws}) {
        SCOPED_TRACE(static_cast<int>(refused));
        const News news;
        // -1 means that the callback never ran. Otherwise it holds how many news there were when
        // it ran, so 0 proves that the page was refreshed before the player was told.
        int toldBefore = -1;
        server.befall(Mishap::refused, refused);
        if (refused == e_command::claimTenDraws)
            requestOnce(*stage, refused, {}, [&] { toldBefore = static_cast<int>(news.all.size()); });
        else
            request(*stage, refused);
        ASSERT_TRUE(until([&] { return !isCovered(); }));
        play(0.1);
        EXPECT_TRUE(
            sight::sees(LocalizedText(refused == e_command::claimTenDraws ? "reward_gone" : "unknow_error")));
        // The refusal must not be reported a second time by the wait that it ends.
        EXPECT_EQ(news.all.size(), 1u);
        EXPECT_EQ(toldBefore, refused == e_command::claimTenDraws ? 0 : -1) << "the page was out of date";
        play(5);
    }
}

TEST_F(WaitTest, AFailureCallbackMayEndItsWait) {
    const auto first = WaitProgress::cover(*stage);
    Ref<WaitProgress> second;
    // The callback needs its own wait, which doesn't exist until `cover` returns. It therefore
    // captures the variable by reference, and the variable is declared beforehand.
    second = WaitProgress::cover(*stage, [&] { second->end(); });
    play(2.2);  // long enough for a wait cover to darken the screen
    server.refuseConnections(true);
    server.hangUp();
    EXPECT_TRUE(until([&] { return !second->parent(); }));
    // The first wait has no callback. It must survive the other's removal in the middle of the
    // failure and go on waiting.
    EXPECT_TRUE(first->parent());
}

TEST_F(WaitTest, MessagesReceivedInTheBackgroundAreHandled) {
    int refreshed = 0;
    requestOnce(*stage, e_command::buyPower, {}, [&] { ++refreshed; });
    // The answer has reached the client's socket by now, but no frame has been played that would
    // handle it.
    server.settle();
    g_lander.resume();
    // No frames are played between `resume` and this check, so `resume` itself must have handled
    // the answer.
    EXPECT_EQ(power, 1);
    EXPECT_FALSE(isCovered());
    ask(*stage, e_command::getHotSpring);
    g_lander.resume();  // before the answer has arrived
    // An early `resume` finds nothing to handle and must not disturb the answer that follows.
    EXPECT_TRUE(until([&] { return answers == 1; }));
    EXPECT_EQ(refreshed, 0);
}

TEST_F(WaitTest, AConnectionLostWithoutAWaitIsRestoredSilently) {
    // Discards the login of the fixture, so that the count below shows the reconnect alone.
    server.takeRequests();
    server.befall(Mishap::hangUp, e_command::getHotSpring);
    ask(*stage, e_command::getHotSpring);
    EXPECT_TRUE(until([&] { return answers == 1; }));
    EXPECT_EQ(asked(e_command::login), 1);
    server.befall(Mishap::lost, e_command::getHotSpring);  // the connection stays open
    // Here no line breaks, so the client has to notice by itself that the answer is missing and
    // ask again.
    ask(*stage, e_command::getHotSpring);
    EXPECT_TRUE(until([&] { return answers == 2; }));
    EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));

    server.refuseConnections(true);
    server.hangUp();
    // For ten seconds the client fails to reconnect. Nobody waits for an answer, so the player
    // isn't bothered with a box.
    for (int i = 0; i < 10; ++i) {
        play(1);
        SocketClient::GetInstance()->processMsg();
        EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
    }
    // Now a wait depends on the connection, and the same failure has to be shown.
    request(*stage, e_command::getHotSpring);
    ASSERT_TRUE(until([] { return sight::sees(LocalizedText("ServerNoAnswer")); }));
    server.refuseConnections(false);
    // Nobody confirms the box here: the client reconnects by itself, gets the third answer and
    // takes the box away.
    EXPECT_TRUE(until([&] { return answers == 3; }));
    EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer"))) << "the line is back";
}

TEST_F(WaitTest, ASecondLossSoonAfterTheFirstShowsOneBox) {
    // The first round loses the connection, restores it and moves to a new scene. The second loses
    // it again and leaves the loop with the box open and the server still refusing.
    for (const bool isAgain : {false, true}) {
        server.refuseConnections(true);
        server.hangUp();
        requestOnce(*stage, e_command::buyPower, {}, [] {});
        ASSERT_TRUE(until([] { return sight::sees(LocalizedText("ServerNoAnswer")); }));
        if (isAgain)
            break;
        server.refuseConnections(false);
        connectAgain();
        ASSERT_TRUE(until([&] { return !isCovered(); }));
        // The new scene makes sure that the count at the end doesn't include a box from the first
        // round.
        stage = create<Scene>();
        director().run(stage);
        play(0.1);
    }
    // Further attempts to connect fail in these seconds, and none may put another box on top of
    // the open one.
    play(5);
    EXPECT_EQ(sight::count<PopBox>(*stage), 1);
}

}  // namespace
