// The way from the start to the home page, for new and for known players, also when the server or the
// connection fails.
#include "Classes/battle/Battle.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/Lander.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/Send.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Request.h"
#include "Classes/ui/SCTextField.h"
#include "engine/application.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/newcomer.h"
#include "tests/support/peer.h"
#include "tests/support/possessions.h"
#include "tests/support/zip_file.h"

namespace {

// Each test plays the client against a server within the same test, reached through `server`. It
// plants a fault or a state there first, then taps buttons, confirms message boxes by their text
// key and steps frames until the expected screen or text is there. The fault has to be planted
// before the tap, because the tap sends the request that the fault should hit. Later checks
// compare what the client holds with what the server's world holds, and `quit` followed by a new
// start shows what outlasts a session.
class RoadTest : public GameTest {
protected:
    // Skips the tutorial until this screen is open.
    static bool skipTo(SCENE_ID id) {
        // Each poll does one step of the tutorial and then advances the game by 0.2 seconds. The
        // screen is compared last, so that a change caused by this step is seen in the same poll
        // and no further step is taken on the wanted screen.
        return until([id] {
            newcomer::skipOrPlayStep();
            engine::director().frame(0.2);
            return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == id;
        });
    }
};

TEST_F(RoadTest, ANewPlayerComesHome) {
    server.world()->package = {.version = "8", .zip = zipOf({{"config/extra.txt", "new"}})};
    reachTitle();
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_TUTORIAL));
    EXPECT_EQ(ResVersion::GetInstance()->getResVersion(), "8");
    // The package holds the file as config/extra.txt, but the client must find it by its bare
    // name.
    EXPECT_TRUE(engine::fileExists("extra.txt"));
    ASSERT_TRUE(skipTo(SCENE_CHOOSE_ROLE));
    tap("Take this hero");
    tap("Next");
    ASSERT_TRUE(untilScene(SCENE_REGISTER_NAME));
    // Read before the id is replaced below, to look up the account on the server later and to give
    // the device its old id back.
    const std::string account = JNIProxy::getDeviceID();
    // The device's id changes after the login. The account must be registered with the id of the login.
    JNIProxy::saveDataToSqlite("device_id", "somebody else");
    // A refused registration must leave the page usable: after the box is confirmed, the same
    // button is tapped again.
    server.befall(Mishap::refused, e_command::registerPlayer);
    tap("Begin");
    confirm("unknow_error");
    frame();
    // The connection is lost three times: before the registration is sent (no box reports this loss), before
    // the server answers, and while the first data load.
    testing::internal::CaptureStderr();
    server.befall(Mishap::cut, e_command::registerPlayer);
    server.befall(Mishap::hangUp, e_command::getCardRecord);
    server.hangUp();
    tap("Begin");
    // Two rounds for three losses, since the first loss shows no box.
    for (int i = 0; i < 2; ++i) {
        confirm("ServerNoAnswer");
        // At 60 frames a second this gives the client three seconds to go on before the next box
        // is expected.
        for (int rest = 0; rest < 180; ++rest)
            frame();
    }
    // The result is kept instead of asserted here, because a failed assertion would leave the test
    // while the error output is still captured.
    const bool isIn = untilScene(SCENE_TUTORIAL);
    const std::string log = testing::internal::GetCapturedStderr(), role = "role created";
    ASSERT_TRUE(isIn) << log;
    EXPECT_NE(log.find(role), std::string::npos);
    // The first and the last match are at the same place only if there is one match or none. The
    // check before this one rules out none.
    EXPECT_EQ(log.find(role), log.rfind(role)) << "the new player must be reported once";
    EXPECT_TRUE(server.world()->findAccount(account));
    // With the old id back, the login after the restart below belongs to the account just
    // registered.
    JNIProxy::saveDataToSqlite("device_id", account);
    EXPECT_FALSE(g_my_player_info.name.empty());
    EXPECT_TRUE(sent(e_command::getShieldTime));
    // Going to the background and back must make the client log in again, even in the middle of
    // the tutorial.
    engine::enterBackground();
    engine::enterForeground();
    for (int i = 0; i < 5; ++i)
        frame();
    server.settle();
    EXPECT_TRUE(sent(e_command::login));
    ASSERT_TRUE(skipTo(SCENE_MAP));
    JumpScene(SCENE_HOME);
    EXPECT_TRUE(until([] { return sees(g_my_player_info.name); }));
    EXPECT_GT(my_card_data_manager.size(), 0u);
    EXPECT_EQ(ServerRecord::GetInstance()->getIntegerForKey("tutorialsScene"), 10);

    quit();  // the next login is that of a known player
    reachTitle();
    tap("Enter");
    // A known player goes straight home, without the tutorial.
    EXPECT_TRUE(untilScene(SCENE_HOME));
}

// The player's state changes on the server, and the client learns this only from its next login.
TEST_F(RoadTest, AfterALostConnectionTheClientHasTheServersState) {
    comeHome();
    const auto me = static_cast<std::uint32_t>(g_my_player_info.playerId);
    const std::size_t friends = g_friendList.friends.size();
    {
        // This handle to the world lives only within the block, so it is gone before the
        // connection is lost.
        const auto world = server.world();
        world->setPossessions(*world->find(me),
                              {.gold = 7, .items = {{51, 3}}, .cards = {{121014, 20}}, .equips = {{13}}});
        // The shorter list of friends is the sign that the new login's data has arrived. The
        // player needs at least one friend here, as there would be nothing to erase otherwise.
        world->find(me)->friends.erase(world->find(me)->friends.begin());
    }
    server.hangUp();
    EXPECT_TRUE(until([friends] { return g_friendList.friends.size() == friends - 1; }));
    // The number of friends shows only that data came. This compares the whole player as both
    // sides describe it, including the possessions set above.
    EXPECT_EQ(textOf(asTheClientKnows()), textOf(*server.world()->find(me)));
}

// The second login comes once while the first device is in use and once while its game is in the
// background. In the second round the first device can show the message only after its return.
TEST_F(RoadTest, ALoginOnAnotherDeviceIsReportedOnTheFirst) {
    for (const bool wasAway : {false, true}) {
        comeHome();
        if (wasAway)
            engine::enterBackground();
        // This is a client of its own beside the game's shared instance. No game loop drives it,
        // so the test has to call processAll itself.
        SocketClient other;
        // The keys come from the connection file in the source folder and are set before the
        // connection is opened.
        other.setKeys(*loadConnectionKeys(SOURCE_FOLDER + std::string("assets/config/connection.xml")));
        ASSERT_TRUE(other.changeTo("127.0.0.1", server.port()));
        // The account is taken from the server by the player's id, so that both logins mean the
        // same player.
        const std::string account = server.world()->find(g_my_player_info.playerId)->account;
        other.sendMsgToServer(e_command::login, bytesOf(e_command::login, Login{.account = account}));
        other.processAll();
        // The other login has to be dealt with before the first device wakes up, or the round
        // would not test an absent player.
        server.settle();
        if (wasAway)
            engine::enterForeground();
        ASSERT_TRUE(until([] { return sees(LocalizedText("playsOnAnotherDevice")); }));
        JumpScene(SCENE_MAP);  // pages may change by themselves, as after a battle: the box must stay
        confirm("playsOnAnotherDevice");
        EXPECT_TRUE(untilScene(SCENE_COVER));
        other.processAll();
        EXPECT_TRUE(other.isOpen()) << "the first device must not log the second one out";
        quit();
    }
}

// One start passes through the failures in the order in which a player could meet them: the list
// of servers, the connection, the version, the package and the loading of data. After each one the
// cause is removed or exchanged for the next, and confirming the box or tapping again has to lead
// on.
TEST_F(RoadTest, EveryFailureIsReportedAndTryingAgainWorks) {
    readsNotices = true;  // the first failure closes the board, which would cover the message
    // Without this the login would lead to the tutorial and not to the home page.
    server.world()->everybodyIsKnown = true;
    // Set before the start, because the client asks for the list without a tap.
    server.world()->webFailures["/servers"] = 503;
    start();
    ASSERT_TRUE(until([] { return sees(LocalizedText("alterview_server_list_fail")); }));
    // The status alone must not satisfy the client: an answer with status 200 that holds no list
    // has to be reported like the 503 before.
    server.world()->webFailures["/servers"] = 200;  // a public network's login page instead of the list
    confirm("alterview_server_list_fail");
    ASSERT_TRUE(until([] { return sees(LocalizedText("alterview_server_list_fail")); }));
    server.world()->webFailures.clear();
    confirm("alterview_server_list_fail");
    ASSERT_TRUE(until([] { return loginState().gotServerList; }));

    // A connection that cannot be opened and a version check without an answer must end in the
    // same message.
    server.refuseConnections(true);
    tap("Enter");
    confirm("server_conerror");
    server.refuseConnections(false);
    server.befall(Mishap::lost, e_command::checkVersion);
    tap("Enter");
    confirm("server_conerror");

    server.world()->webFailures["/version"] = 503;
    tap("Enter");
    ASSERT_TRUE(until([] { return sees(LocalizedText("checkUpdateFail")); }));
    server.world()->webFailures.clear();
    // The version is new, so the client fetches the package, but these bytes are no zip file and
    // the update has to fail.
    server.world()->package = {.version = "9", .zip = "no package"};
    confirm("checkUpdateFail");
    ASSERT_TRUE(until([] { return sees(LocalizedText("updateFailTip")); }));
    server.world()->package = {.version = "9", .zip = zipOf({{"a.txt", "new"}})};
    // Planted before the confirmation, because the repeated update is followed by the login
    // without another tap.
    server.befall(Mishap::hangUp, e_command::getMails);
    confirm("updateFailTip");

    confirm("networkDisconnect");  // the connection was lost while the player's data loaded
    EXPECT_TRUE(untilScene(SCENE_HOME));
    // The version counts as installed after the second, readable package.
    EXPECT_EQ(ResVersion::GetInstance()->getResVersion(), "9");
}

// The page is opened while the request for the list is still pending, so it has no rows. When the
// request then fails, the page must close by itself and lead back to the title.
TEST_F(RoadTest, TheEmptyPageOfServersClosesWhenTheListFails) {
    Peer service;  // takes its time
    const std::string table = testing::TempDir() + "game_test/assets/config/global.xml";
    std::string settings = engine::readFile(table).value_or("");
    const std::string address = server.webAddress() + "/servers";
    // The address in the test's own copy of the settings is exchanged for that of the slow
    // service, before the start reads it. The old address must occur in the file, or replace
    // throws.
    settings.replace(settings.find(address), address.size(),
                     engine::formatText("http://127.0.0.1:%d", service.port));
    engine::writeFile(table, settings);
    start();
    JumpScene(SCENE_CHOOSE_SERVER);
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_SERVER));
    service.accept();
    // Taking the connection and closing it without a word makes the request fail at a moment that
    // the test chooses.
    service.hangUp();
    EXPECT_TRUE(untilScene(SCENE_COVER));
}

// An answer has to find its request by more than its place in the row, since here later answers
// come before those of these two requests.
TEST_F(RoadTest, AnswersMayComeInAnotherOrder) {
    server.befall(Mishap::overtaken, e_command::getTasks);
    server.befall(Mishap::overtaken, e_command::getSingleRecharge);
    comeHome();
    JumpScene(SCENE_ACTIVITIES);
    EXPECT_TRUE(until([] { return sees(LocalizedText("acticity_task_reward")); }));
}

TEST_F(RoadTest, APageWithoutAnAnswerCanBeLeft) {
    comeHome();
    // The handler does nothing, so the request for mails arrives but is never answered.
    server.answer(e_command::getMails, [](World&, Session&, const Message&) {});
    JumpScene(SCENE_MAIL);
    tap(LocalizedText("leavePage"));
    EXPECT_TRUE(untilScene(SCENE_HOME));
    // Leaving the page also ends the waiting, so no complaint about the missing answer may follow
    // on the home page.
    EXPECT_FALSE(sees(LocalizedText("ServerNoAnswer")));
}

TEST_F(RoadTest, ReconnectsGrowRarerAndATapReconnectsAtOnce) {
    comeHome();
    const auto wait = [](int seconds) {
        // Four frames of a quarter second make one second of game time.
        for (int i = 0; i < 4 * seconds; ++i)
            engine::director().frame(0.25);
    };
    const auto isThere = [] { return SocketClient::GetInstance()->isConnectToServer(); };
    // Refusing comes before hanging up, or the first attempt to reconnect could succeed.
    server.refuseConnections(true);
    server.hangUp();
    testing::internal::CaptureStderr();
    wait(600);
    const std::string log = testing::internal::GetCapturedStderr();
    int tries = 0;
    // Moving on by one character after each match keeps the search from finding the same line
    // again.
    for (std::size_t at = 0; (at = log.find("netWork is ERROR", at)) != std::string::npos; ++at)
        ++tries;
    // In 600 seconds a pause of at most 30 seconds gives at least 20 attempts. A pause of at least
    // 15 gives at most 40, and 10 more are allowed for the quicker attempts at the beginning.
    EXPECT_GE(tries, 600 / 30);
    EXPECT_LE(tries, 600 / 15 + 10);
    server.refuseConnections(false);
    fingers::tap(engine::Point{1, 1});
    wait(1);
    EXPECT_TRUE(isThere());
    server.refuseConnections(true);
    server.hangUp();
    wait(600);
    server.refuseConnections(false);
    // The pause may have grown to 30 seconds, so one second more must be enough for the next
    // attempt.
    wait(31);
    EXPECT_TRUE(isThere()) << "the client must reconnect without a tap, too";
}

// On the title the player has to try again; in the game the client connects again without a tap.
TEST_F(RoadTest, ASlowServerCanBeEntered) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    // The delay starts only on the title, so that it does not slow down the way there.
    server.delayAnswers(std::chrono::seconds(30));
    // Counts the seconds of game time until the condition holds. It gives up after 600, so that a
    // client that hangs fails the caller's limit and does not stop the test.
    const auto lasts = [](const std::function<bool()>& holds) {
        int seconds = 0;
        until([&] {
            for (int i = 0; i < 4; ++i)
                engine::director().frame(0.25);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));  // the server needs real time
            return ++seconds > 600 || holds();
        });
        return seconds;
    };
    tap("Enter");
    // Acts like a patient player: an open box is confirmed first, and only without one is the
    // login tapped again. With answers 30 seconds late, the home page must come within 240
    // seconds.
    EXPECT_LT(lasts([] {
                  if (engine::ControlButton* const again = button(LocalizedText("alertview_confirm")))
                      fingers::tap(*again);
                  else if (engine::ControlButton* const enter = button("Enter"))
                      fingers::tap(*enter);
                  return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_HOME;
              }),
              240);
    server.hangUp();
    // Gives the client a frame to notice the loss before it is asked for the player's state.
    engine::director().frame(1);
    EXPECT_LT(lasts([] { return g_lander.hasPlayerState(); }), 120);
    // The player also learns how an order has ended, though its answer comes too late.
    requestOnce(pageInSight(), e_command::buyCardBag, ReqBuyBag(), {"buy_bag_success"}, {});
    EXPECT_LT(lasts([] {
                  if (engine::ControlButton* const again = button(LocalizedText("alertview_confirm")))
                      fingers::tap(*again);
                  // The order is over when the sign of waiting has gone, whatever the outcome was.
                  return !sight::find<WaitProgress>();
              }),
              240);
}

// If clients gave up the connection to a crowded server, their new logins would make it even slower.
TEST_F(RoadTest, ALateAnswerCausesNoReconnect) {
    constexpr int kLate = 12, kSteps = 4;  // seconds; frames a second
    comeHome();
    server.delayAnswers(std::chrono::seconds(kLate));
    // Forgets the requests of coming home, whose login would otherwise be counted at the end.
    server.takeRequests();
    for (const SCENE_ID page : {SCENE_MAIL, SCENE_ACTIVITIES, SCENE_PVP}) {
        JumpScene(page);
        // Each page gets 14 seconds, which are 56 frames: the 12 seconds of the delay and two more
        // for the answer to take effect.
        for (int i = 0; i < (kLate + 2) * kSteps; ++i)
            engine::director().frame(1.0 / kSteps);
        EXPECT_FALSE(sight::find<WaitProgress>()) << page;
    }
    EXPECT_EQ(sent(e_command::login), 0);
}

TEST_F(RoadTest, ARefusedLoginLeadsToTheTitleAndLeavesItAsItWas) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_HOME));
    // From here on the server refuses logins with this result, while the player is already in the
    // game.
    server.answer(e_command::login, e_command::loginResult, LoginResult{.result = 5});
    engine::enterBackground();
    engine::enterForeground();
    confirm("ServerIsFULL");
    ASSERT_TRUE(untilScene(SCENE_COVER));
    // The second round shows that the first refusal has left the title ready for another attempt.
    for (int i = 0; i < 2; ++i) {
        tap("Enter");
        confirm("ServerIsFULL");
        frame();
        EXPECT_FALSE(sees(LocalizedText("enterGame")));
    }
}

// Leftovers of another player are planted on the title, in the saved record as well as in memory.
// The login of a new player has to remove them all, or they would show up in the wrong account.
TEST_F(RoadTest, ALoginClearsTheStateOfAnotherAccount) {
    reachTitle();
    ServerRecord::GetInstance()->setIntegerForKey("rookies_guid", 1);
    MailManager::GetInstance()->addMail({{.mailId = "1"}});
    friendState().requests.friends.resize(1);
    g_friendList.friends.resize(1);
    g_battle_friend.playerId = 7;
    g_monthBuyLastDay = 9;
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_TUTORIAL));
    EXPECT_EQ(ServerRecord::GetInstance()->getIntegerForKey("rookies_guid"), 0);
    EXPECT_TRUE(MailManager::GetInstance()->getMails().empty());
    EXPECT_TRUE(friendState().requests.friends.empty());
    EXPECT_TRUE(g_friendList.friends.empty());
    EXPECT_EQ(g_battle_friend.playerId, 0u);
    EXPECT_EQ(g_monthBuyLastDay, 0);
}

TEST_F(RoadTest, AnErrorDuringTheLoginIsReportedAtOnceAndItGoesOn) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    const auto isToldAtOnce = [](const char* key) {
        constexpr int kTenSeconds = 600;
        int frames = 0;
        // The poll ends with the message or with the 601st frame, and the count tells which of the
        // two it was.
        until([&] { return ++frames > kTenSeconds || sees(LocalizedText(key)); });
        return frames <= kTenSeconds;
    };
    server.befall(Mishap::refused, e_command::checkVersion);
    tap("Enter");
    EXPECT_TRUE(isToldAtOnce("server_conerror"));
    confirm("server_conerror");
    // Both refusals are planted before the tap, as the requests follow each other in one login.
    // The first box belongs to the login, the second to the tasks.
    server.befall(Mishap::refused, e_command::login);
    server.befall(Mishap::refused, e_command::getTasks);
    tap("Enter");
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(isToldAtOnce("networkDisconnect"));
        // These have to be planted before the second confirmation, which lets the loading go on.
        // No box is expected for them.
        if (i == 1)  // the game works without these answers
            for (const e_command request : {e_command::getShieldTime, e_command::getBattleTeam,
                                            e_command::getPowerCounters, e_command::getChatInfo})
                server.befall(Mishap::refused, request);
        confirm("networkDisconnect");
        frame();
    }
    EXPECT_TRUE(untilScene(SCENE_HOME));
}

TEST_F(RoadTest, ALoginLeftHalfWayIsCancelled) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    // The missing answer holds the login in the middle, so that the page can be left while it is
    // still going on.
    server.befall(Mishap::lost, e_command::getMails);
    tap("Enter");
    ASSERT_TRUE(until([] { return g_lander.getLoginState(); }));
    JumpScene(SCENE_CHOOSE_SERVER);
    frame();
    // Only requests sent after leaving count. In the three seconds that follow, the abandoned
    // login must not start again.
    server.takeRequests();
    for (int i = 0; i < 180; ++i)
        frame();
    EXPECT_FALSE(sent(e_command::login));
    EXPECT_FALSE(g_lander.getLoginState());
}

TEST_F(RoadTest, ANewNameCostsGemsUnlessOneIsFree) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_HOME));
    ASSERT_TRUE(until([] { return sees(g_my_player_info.name); }));
    const int gems = g_my_player_info.gems;
    const auto openBox = [] {
        fingers::tap(engine::Point{150, 1080});  // the player's bar
        tap("Rename");
        frame();
        ASSERT_TRUE(until([] { return sees("A new name"); }));
    };
    const auto takeAnother = [] {
        const std::string before = g_my_player_info.name;
        fingers::tap(engine::Point{520, 660});  // the dice, which roll for half a second
        // 35 frames are a little more than the 30 of the rolling dice, so the new name is settled
        // before it is sent.
        for (int i = 0; i < 35; ++i)
            frame();
        tap("Rename");
        EXPECT_TRUE(until([&] { return g_my_player_info.name != before; }));
        EXPECT_TRUE(until([] { return !sees("A new name") && sees(g_my_player_info.name); }));
    };
    // The current name is refused, and the box stays open for another one.
    g_my_player_info.gems = 0;
    openBox();
    sight::find<SCTextField>()->setString(g_my_player_info.name);
    tap("Rename");
    confirm("Err_name_exist");
    EXPECT_TRUE(sees("A new name"));
    takeAnother();
    // Only the client was told that it had no gems. The free change has to work all the same, and
    // afterwards the count must be the one from before.
    EXPECT_EQ(g_my_player_info.gems, gems);

    openBox();
    tap("Rename");
    confirm("TokenRenameSameNameErr");
    frame();
    // U+3000 is the wide blank of East Asian text, which a check for ordinary blanks would miss.
    sight::find<SCTextField>()->setString("  \u3000 ");
    EXPECT_EQ(button("Rename"), nullptr) << "blanks are no name";
    takeAnother();
    // The free change was used up above, so this one is paid for.
    EXPECT_LT(g_my_player_info.gems, gems);

    g_canChangeName = true;
    openBox();
    // A result without a message of its own must still be reported, by the general text.
    server.answer(e_command::renamePlayer, e_command::responseRename, ResponseRename{.result = 9});
    tap("Rename");
    EXPECT_TRUE(until([] { return sees("RegisterName unknow error."); }));
}

TEST_F(RoadTest, AnotherServerIsChosen) {
    start();
    tap("Change");  // before the list of servers has come
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_SERVER));
    ASSERT_TRUE(until([] { return loginState().gotServerList; }));
    const auto servers = ServerListConfig::GetInstance()->servers();
    ASSERT_GT(servers.size(), 1u);
    frame();
    // The rows are 70 high and the first one's middle lies 35 below the upper edge at 708. The
    // second is therefore hit at 708 - 105 = 603.
    fingers::tap({320, 568 + 140 - 105});  // the second server in the list
    ASSERT_TRUE(untilScene(SCENE_COVER));
    EXPECT_TRUE(sees(servers[1].name));
    EXPECT_EQ(loginState().CurrentServerId, servers[1].id);
    // The order 1, 0, 1 chooses the current server again and then changes in both directions, so a
    // saved choice must also be replaced by a later one.
    for (const std::size_t row : {1, 0, 1}) {  // the choice is kept for the next start
        quit();
        reachTitle();
        tap("Change");
        ASSERT_TRUE(untilScene(SCENE_CHOOSE_SERVER));
        frame();
        // Row 0 gives 673 and row 1 gives 603.
        fingers::tap({320, 568 + 140 - 35 - 70 * static_cast<float>(row)});
        ASSERT_TRUE(untilScene(SCENE_COVER));
        quit();
        reachTitle();
        EXPECT_TRUE(until([&] { return sees(servers[row].name); }));
    }
}

}  // namespace
