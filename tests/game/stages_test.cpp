// The map, the stages of a place, their battles and helpers, and power bought for gems.
#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleLayer.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/StoreState.h"
#include "engine/base/text_format.h"
#include "share/include/GlobalConfig.h"
#include "share/include/VIPConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/tells.h"

using engine::formatText;

namespace {

constexpr int kFirst = 10100101, kLast = 10100105, kReward = 20, kEventStage = 30104101,
              kEliteStage = 10100111;
constexpr engine::Point kPlace{159, 244}, kAlone{538, 190}, kStart{320, 76}, kAnywhere{320, 900};

class StagesTest : public GameTest {
protected:
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    static void wait(int frames = 60) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void tapRow(int row) {
        wait();
        fingers::tap(engine::Point{500, 861 - 158 * static_cast<float>(row)});
    }
    Player& self(const LocalServer::HeldWorld& world) {
        return *world->find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    // Opens the home page with these stars for the first place's stages. The place's last stage has been
    // fought `fights` times today.
    void comeBackWith(const Possessions& his, std::vector<int> stars, int fights = 0) {
        comeHomeWith(his);
        {
            const auto world = server.world();
            Player& player = self(world);
            player.finishedBattles.clear();
            for (int i = 0; i < static_cast<int>(stars.size()); ++i)
                player.finishedBattles[kFirst + i] = {.battleId = kFirst + i, .stars = stars[i]};
            if (fights > 0)
                player.finishedBattles[kLast].battleCount = fights;
        }
        quit();
        comeHome();
    }
    // Goes from the home page over the map to the first place's stages.
    void openStages() {
        wait();
        tapMap();
        ASSERT_TRUE(untilScene(SCENE_MAP));
        wait();
        fingers::tap(kPlace);
        ASSERT_TRUE(untilScene(SCENE_BATTLE_MENU));
        wait();
    }
    static void tapMap() { fingers::tap(engine::Point{160, 76}); }
    // Plays the battle until its result is shown, which stays until a tap.
    static void fightToTheEnd() {
        ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
        g_battle_speedup_ratio = 3;
        g_battle_auto_forward = true;
        ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    }
    void fightAlone(int row) {
        tapRow(row);
        ASSERT_TRUE(untilScene(SCENE_CHOOSE_HELPER));
        wait();
        fingers::tap(kAlone);
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        wait(10);
        if (scene() == SCENE_FORMATION)  // the battle of a mastered stage starts by itself
            fingers::tap(kStart);
        ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
    }
    static std::string tell(const Player& player) {
        return engine::formatText("exp %d, power %d, friend points %d, room for %d, ", player.info.exp,
                                  player.info.power, player.info.friendPoints, player.info.cardBagSize) +
               textOf(player);
    }
    void expectSameOnServer() {
        server.settle();
        wait(2);
        EXPECT_EQ(tell(asTheClientKnows()), tell(self(server.world())));
    }
    // Goes on to this page, and checks that each page on the way takes only one tap.
    static void tapUntil(SCENE_ID end) {
        while (scene() != end) {
            const SCENE_ID page = scene();
            wait(120);
            fingers::tap(page == SCENE_BATTLE_WIN ? kAnywhere : engine::Point{320, 70});
            wait(30);
            ASSERT_NE(scene(), page);
        }
    }
};

const Possessions kStrong{
    .level = 41, .gems = 100, .cards = {{131014, 50, 3}, {121033, 50, 3}}, .teamSize = 2};

TEST_F(StagesTest, ABattleStartsFiveTapsFromHome) {
    comeBackWith(kStrong, {3, 3, 3, 3});
    openStages();
    tapRow(0);
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_HELPER));
    wait();
    fingers::tap(kAlone);
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    wait();
    fingers::tap(kStart);
    fightToTheEnd();
    tapUntil(SCENE_BATTLE_MENU);
    EXPECT_EQ(pveState().getBattleStar(kLast), 3);
    EXPECT_EQ(pveState().battleCounts[kLast], 1);

    // All stages have three stars now, so their reward is the first row of the list.
    const int gems = g_my_player_info.gems;
    tapRow(0);
    ASSERT_TRUE(until([] { return sees(LocalizedText("task_success")); }));
    EXPECT_EQ(g_my_player_info.gems, gems + kReward);
    EXPECT_FALSE(sees("Take it"));

    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gems, gems + kReward);
    EXPECT_EQ(pveState().getBattleStar(kLast), 3);
    openStages();
    EXPECT_FALSE(sees("Take it"));
    EXPECT_TRUE(sees("Acorn Gate V"));
}

// The client stores a victory's stars before it shows the last wave. The player still can't skip that wave:
// what counts is whether the stage was mastered before the battle.
TEST_F(StagesTest, OnlyAMasteredStageCanBeSkipped) {
    comeBackWith(kStrong, {3, 3, 3, 3});
    const auto skip = [] {
        g_my_player_info.vipExp = 0;
        ASSERT_TRUE(until([] { return sees("3/3") && sight::find<BattleLayer>()->m_SkipBtn->isVisible(); }));
        fingers::tap(*sight::find<BattleLayer>()->m_SkipBtn);
    };
    openStages();
    fightAlone(0);
    g_battle_speedup_ratio = 3;
    g_battle_auto_forward = true;
    skip();
    EXPECT_TRUE(sight::seesFilled(LocalizedText("star_level_limit")));
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    tapUntil(SCENE_BATTLE_MENU);
    ASSERT_EQ(pveState().getBattleStar(kLast), 3);
    fightAlone(1);  // the row below the reward for all stars
    skip();
    EXPECT_EQ(scene(), SCENE_BATTLE_WIN);
}

// The sample player has won all stages of the first two lands.
TEST_F(StagesTest, TheMapTurnsItsPagesAndOpensWhereItWasLeft) {
    comeHome();
    wait();
    tapMap();
    ASSERT_TRUE(untilScene(SCENE_MAP));
    wait();
    EXPECT_TRUE(sees("The Greenwood"));
    fingers::drag({444, 318}, {100, 318});  // the drag begins on the button of a place
    wait();
    EXPECT_EQ(scene(), SCENE_MAP);
    EXPECT_TRUE(sees("Embers and Ashes"));
    fingers::tap(engine::Point{456, 775});  // the gate to the next land
    wait();
    EXPECT_TRUE(sees("The Pearl Isles"));
    JumpScene(SCENE_HOME);
    wait();
    tapMap();
    ASSERT_TRUE(untilScene(SCENE_MAP));
    wait();
    EXPECT_TRUE(sees("The Pearl Isles"));
    fingers::tap(kPlace);
    ASSERT_TRUE(untilScene(SCENE_BATTLE_MENU));
    EXPECT_TRUE(sees("Driftwood Beach I"));
}

TEST_F(StagesTest, AdviceIsShownOnceAfterADefeat) {
    comeBackWith({.level = 20, .cards = {{111001, 1}}, .teamSize = 1}, {1, 1, 1, 1});
    pveState().stars[kEventStage] = pveState().stars[kEliteStage] = 3;
    openStages();
    fightAlone(0);
    fightToTheEnd();
    ASSERT_TRUE(battleState().isLosed);
    tapUntil(SCENE_BATTLE_MENU);
    ASSERT_TRUE(until([] { return button("Later") != nullptr; }));
    engine::advanceClock(0.4);  // after a change of the page, touches are ignored for a moment
    // Four of the five pieces of advice are shown: the one to repeat an easy stage needs an ordinary stage
    // with three stars.
    for (int i = 0; i < 4; ++i)
        fingers::drag({200, 700}, {400, 700});
    EXPECT_TRUE(sees("Feed your heroes"));
    for (const char* next :
         {"Improve their skills", "Find new heroes", "Let them evolve", "Let them evolve"}) {
        fingers::drag({400, 700}, {200, 700});
        EXPECT_TRUE(sees(next)) << next;
    }
    tap("Later");
    JumpScene(SCENE_BATTLE_MENU);
    wait();
    EXPECT_EQ(button("Later"), nullptr);
}

TEST_F(StagesTest, PowerIsBoughtWhileThereAreGems) {
    comeBackWith(kStrong, {3, 3, 3, 3, 3});
    self(server.world()).info.vipExp = 1'000'000;
    self(server.world()).info.power = 0;
    quit();
    comeHome();
    openStages();
    const S_PowerConfig& rules = GlobalConfig::GetInstance()->GetPowerConfig();
    const int price = rules.expendRmb.front();
    const std::string question =
        formatText(LocalizedText("battle_menu_power_is_not_enough"), price) +
        formatText(LocalizedText("count_can_buy_power"),
                   rules.maxBuyCount + VIPConfig::GetInstance()->GetVipAddBuyPowerCount(1'000'000)) +
        formatText(LocalizedText("power_that_fits"), rules.add);
    tapRow(1);
    ASSERT_TRUE(until([&] { return sees(question); }));
    g_my_player_info.gems = price - 1;
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("lottery_token_is_not_enough")); }));
    tap(LocalizedText("alertview_cancel"));
    g_my_player_info.gems = 100;

    // The purchase is carried out, but its answer is lost.
    server.befall(Mishap::cut, e_command::buyPower);
    tapRow(1);
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_powerBuyCount.boughtToday == 1; }));
    EXPECT_EQ(g_my_player_info.gems, 100 - price);
    EXPECT_EQ(CountDown::GetInstance()->get_player_power(), rules.add);
    wait();
    tapRow(1);
    EXPECT_TRUE(untilScene(SCENE_CHOOSE_HELPER));
}

TEST_F(StagesTest, AUsedUpStageIsFoughtAgainForGems) {
    comeBackWith(kStrong, {3, 3, 3, 3, 3}, 10);
    self(server.world()).info.vipExp = 1'000'000;
    self(server.world()).finishedBattles[kLast].battleCount = 99;
    quit();
    comeHome();
    openStages();
    EXPECT_TRUE(sees("Resets left"));
    const int price = GlobalConfig::GetInstance()->GetResetBattleToken(kNormalStages, 1);
    tapRow(1);
    ASSERT_TRUE(until([&] { return sees(formatText(LocalizedText("battle_sure_reset"), price)); }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return pveState().battleCounts[kLast] == 0; }));
    EXPECT_EQ(g_my_player_info.gems, 100 - price);
    EXPECT_FALSE(sees("Resets left"));
    EXPECT_EQ(pveState().resetCounts[kLast], 1);
    quit();
    comeHome();
    EXPECT_EQ(pveState().resetCounts[kLast], 1);
    EXPECT_EQ(pveState().battleCounts[kLast], 0);
}

TEST_F(StagesTest, WonLostOrLeftEachBattleBringsWhatTheServerHasBooked) {
    comeBackWith({.level = 41, .cards = {{131014, 50, 3}, {121033, 50, 3}}, .teamSize = 2}, {3, 3, 3, 3});
    openStages();
    fightAlone(0);
    fightToTheEnd();
    ASSERT_TRUE(isWon(g_battle_info));
    tapUntil(SCENE_BATTLE_MENU);
    expectSameOnServer();

    fightAlone(1);  // the game is closed during the first of three waves
    quit();
    comeHome();
    expectSameOnServer();

    // A lost battle still gives something for the enemies beaten in it.
    quit();
    comeBackWith({.level = 20, .cards = {{111001, 1}}, .teamSize = 1}, {1, 1, 1, 1});
    openStages();
    for (int i = 0; i < 3; ++i) {
        fightAlone(0);
        fightToTheEnd();
        EXPECT_FALSE(isWon(g_battle_info));
        tapUntil(SCENE_BATTLE_MENU);
        if (engine::ControlButton* const later = button("Later"))
            fingers::tap(*later);
        expectSameOnServer();
    }
}

// A helper brings friend points even after a defeat, and can be added as a friend.
TEST_F(StagesTest, ARandomHelperBringsFriendPointsAndCanBeBefriended) {
    comeBackWith({.level = 20, .cards = {{111001, 1}}, .teamSize = 1}, {1, 1, 1, 1});
    const int points = g_my_player_info.friendPoints;
    self(server.world()).friends.clear();
    g_friendList = {};
    openStages();
    tapRow(0);
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_HELPER));
    ASSERT_TRUE(until([] { return !helperState().isEmpty(); }));
    wait();
    const FriendDetail helper = helperState().m_randomList.at(0);
    fingers::tap(engine::Point{300, 800});
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    wait(10);
    fingers::tap(kStart);
    fightToTheEnd();
    EXPECT_FALSE(isWon(g_battle_info));
    tapUntil(SCENE_BEFRIEND_HELPER);
    ASSERT_EQ(scene(), SCENE_BEFRIEND_HELPER);
    EXPECT_TRUE(sees(helper.name));
    EXPECT_TRUE(sees(formatText("%d", points + 5)));
    EXPECT_EQ(self(server.world()).info.friendPoints, points + 5);
    tap("Add friend");
    ASSERT_TRUE(untilScene(SCENE_BATTLE_MENU));
    EXPECT_TRUE(self(server.world()).friends.contains(helper.playerId));
}

TEST_F(StagesTest, ARefusedWaveStartsNoNewBattle) {
    comeBackWith(kStrong, {3, 3, 3, 3, 3});
    openStages();
    fightAlone(1);
    g_battle_speedup_ratio = 3;
    g_battle_auto_forward = true;
    server.answer(e_command::startBattle, e_command::battleProgress, BattleProgress{.error_code = 3});
    server.takeRequests();
    const std::string confirm = LocalizedText("alertview_confirm");
    for (int i = 0; i < 10'000 && !button(confirm); ++i)
        quickFrame(i);
    tap(confirm);
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    wait();
    EXPECT_EQ(std::ranges::count(server.takeRequests(), e_command::startBattle, &Message::command), 1);
    EXPECT_EQ(scene(), SCENE_FORMATION);
}

TEST_F(StagesTest, ResultsOfLostAnswersAreShownAfterTheLogin) {
    comeBackWith(kStrong, {3, 3, 3, 3, 3});
    openStages();
    server.befall(Mishap::cut, e_command::claimFieldReward);
    tapRow(0);
    ASSERT_TRUE(until([] { return !sees("Take it"); }));
    expectSameOnServer();

    server.befall(Mishap::cut, e_command::getHelpers);
    tapRow(0);
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_HELPER));  // the client sends the lost request again
    ASSERT_TRUE(until([] { return !helperState().isEmpty(); }));
    JumpScene(SCENE_BATTLE_MENU);

    g_my_player_info.cardBagSize = 2;
    tapRow(0);
    tap("Larger bag");
    server.befall(Mishap::cut, e_command::buyCardBag);
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize > 2; }));
    expectSameOnServer();
}

}  // namespace
