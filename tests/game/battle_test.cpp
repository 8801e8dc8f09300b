// Battles on stages, from the request to the reward.
#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/battle/BattleScene.h"
#include "engine/application.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"

namespace {

constexpr int kThreeWaves = 10100105;

// The fixture listens to the client's events in place of the formation page. fight() sends the
// request for a battle, and the answer arrives in OnBattleInfoCallBack, which starts it.
class StageBattleTest : public GameTest, public IEventObserver {
protected:
    StageBattleTest() {
        server.world()->everybodyIsKnown = true;
        SocketClient::GetInstance()->addObserver(this);
    }
    // The socket client outlives the test and would otherwise keep a pointer to a destroyed
    // observer.
    ~StageBattleTest() override { SocketClient::GetInstance()->removeObserver(this); }

    // In the game the formation page starts the battle; these tests skip that page.
    void OnBattleInfoCallBack(BattleProgress& record) override {
        // Only an answer that arrives on the home page starts a battle. Answers during a battle,
        // such as one that comes twice, must not start another.
        if (GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_HOME &&
            EndBattle(record) == 0)
            startStageBattle({});
    }
    void fight(int battleId) {
        start();
        ASSERT_TRUE(until([] { return loginState().gotServerList; }));
        tap("Enter");
        ASSERT_TRUE(untilScene(SCENE_HOME));
        g_battle_speedup_ratio = 3;
        g_battle_auto_forward = true;
        g_selected_battle_id = battleId;
        const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVE);
        ASSERT_TRUE(team);
        // The formation is set before the request, as the skipped page would have done.
        setBattleFormation(*team);
        BeginBattle(*engine::director().runningScene(), static_cast<std::uint32_t>(battleId), 0, {});
        ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
    }
};

TEST_F(StageBattleTest, AWonStageGivesItsRewardsOnce) {
    fight(10100102);
    const int gold = battleGains().before.gold;
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    EXPECT_EQ(engine::director().timeScale(), 1);
    ASSERT_FALSE(battleState().isLosed);
    // This is the player's new total, not the gain, so it can be compared with his gold directly.
    const int expected = battleState().result.result.attr_update.gold;
    for (int i = 0; i < 100; ++i)
        frame();
    fingers::tap(engine::Point{320, 900});
    ASSERT_TRUE(untilScene(SCENE_REWARD));
    EXPECT_EQ(g_my_player_info.gold, expected);
    EXPECT_GT(expected, gold);
    const auto battles = pveState().battleCounts[10100102];
    EXPECT_EQ(battles, 1);
    // The number of rewards is noted to show that the second visit to the page adds nothing.
    const auto slots = battleGains().things.size();
    JumpScene(SCENE_HOME);
    ASSERT_TRUE(untilScene(SCENE_HOME));
    JumpScene(SCENE_REWARD);  // opening the page again must not book the reward again
    ASSERT_TRUE(untilScene(SCENE_REWARD));
    EXPECT_EQ(pveState().battleCounts[10100102], battles);
    EXPECT_EQ(battleGains().things.size(), slots);
}

TEST_F(StageBattleTest, TheFragmentForAnyHeroIsShownAsAnItem) {
    constexpr int kAnyHeros = 40, kMartens = 112036;
    fight(10100102);
    BattleResult result = g_battle_info.result;
    // Both arrive in the same list of items, and only their ids differ. The client must sort them
    // into different kinds and keep their order.
    result.item_update.items = {{.itemId = kAnyHeros, .count = 1}, {.itemId = kMartens, .count = 1}};
    takeBattle(result);
    ASSERT_GE(battleGains().things.size(), 2u);
    EXPECT_EQ(battleGains().things[0].kind, BattleGains::item);
    EXPECT_EQ(battleGains().things[1].kind, BattleGains::fragment);
}

// The login after the pause fetches the player's state, which includes the battle's reward already. The
// reward page must still show what the battle has given.
TEST_F(StageBattleTest, APauseDuringABattleTakesNothingFromTheReward) {
    fight(10100102);
    const int before = g_my_player_info.exp;
    // Asks the server, because the pause must come after the reward is booked there but before the
    // client has shown it. Only then does the new login bring it in advance.
    const auto isBooked = [&] { return server.world()->find(g_my_player_info.playerId)->info.exp > before; };
    for (int i = 0; i < 5000 && !isBooked(); ++i)
        quickFrame(i);
    engine::enterBackground();
    engine::enterForeground();
    for (int i = 0; i < 60; ++i) {
        server.settle();
        frame();
    }
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    for (int i = 0; i < 100; ++i)
        frame();
    fingers::tap(engine::Point{320, 900});
    ASSERT_TRUE(untilScene(SCENE_REWARD));
    EXPECT_GT(battleGains().exp, 0);
    EXPECT_GT(battleGains().gold, 0);
    EXPECT_GT(g_my_player_info.exp, before);
}

TEST_F(StageBattleTest, ABattleGoesOnAfterTheConnectionWasLost) {
    fight(10100102);
    SocketClient::GetInstance()->closeSocket();
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    EXPECT_EQ(battleState().result.error_code, 0u);
    // Reaching the victory page isn't enough; the result must also have arrived with its rounds.
    EXPECT_FALSE(battleState().result.rounds.empty());
}

TEST_F(StageBattleTest, ASkippedBattleEndsWhateverHappensToTheAnswers) {
    fight(kThreeWaves);
    for (int i = 0; i < 60; ++i)
        frame();
    // These befall four answers in a row, so the client has to ask again several times. The server
    // must still count a single battle.
    for (const Mishap next : {Mishap::twice, Mishap::rubbish, Mishap::lost, Mishap::cut})
        server.befall(next, e_command::startBattle);
    dynamic_cast<BattleScene&>(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer())
        .OnSkipBtnClicked();
    for (int i = 0; i < 300; ++i)
        frame();
    engine::enterBackground();  // causes another login, while the lost connection is still being restored
    engine::enterForeground();
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    const auto world = server.world();
    const Player& player = *world->find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    EXPECT_EQ(player.finishedBattles.at(kThreeWaves).battleCount, 1);
    EXPECT_TRUE(until([] { return pveState().battleCounts[kThreeWaves] == 1; }));
}

TEST_F(StageBattleTest, ABattleStartsAfterOneThatGotNoAnswer) {
    constexpr int kSoon = 300;  // frames
    fight(kThreeWaves);
    // Three lost answers in a row make the client give up and show its message.
    for (int i = 0; i < 3; ++i)
        server.befall(Mishap::lost, e_command::startBattle);
    confirm("ServerNoAnswer");
    tap(LocalizedText("leavePage"));
    ASSERT_TRUE(untilScene(SCENE_HOME));
    // The request that was given up must not hold back this one, so the wait has to end within 300
    // frames.
    BeginBattle(*engine::director().runningScene(), kThreeWaves, 0, {});
    for (int i = 0; i < kSoon && sight::find<WaitProgress>(); ++i)
        frame();
    EXPECT_TRUE(untilScene(SCENE_PVE_BATTLE));
    EXPECT_FALSE(sight::find<WaitProgress>());
}

TEST_F(StageBattleTest, FastTapsReachTheRewardAndFightOnce) {
    const auto scene = [] { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); };
    constexpr int kStage = 10100102;
    // Counts over all speeds, since the same player fights again after each quit(): the server
    // must have 1, then 2, then 3 battles.
    int fights = 0;
    for (const int speed : {2, 4, 7}) {  // taps a second
        SCOPED_TRACE(speed);
        fight(kStage);
        fingers::haste = speed;
        int taps = 0;
        // At most 120 seconds of tapping at each speed, which is 240, 480 or 840 taps.
        for (; taps < 120 * speed && scene() != SCENE_REWARD; ++taps)
            fingers::tap(engine::Point{320, 900});
        EXPECT_EQ(scene(), SCENE_REWARD);
        // Ten more seconds of taps on the reward page must not begin another fight.
        for (int more = 0; more < 10 * speed; ++more)
            fingers::tap(engine::Point{320, 900});
        fingers::haste = 0;
        EXPECT_EQ(server.world()->find(g_my_player_info.playerId)->finishedBattles.at(kStage).battleCount,
                  ++fights);
        quit();
        // After quit() the fixture has to listen again, or the answer to the next request would
        // start no battle.
        SocketClient::GetInstance()->addObserver(this);
    }
}

}  // namespace
