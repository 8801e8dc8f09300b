// The tower's page: floors appear and go as the hero climbs, even if the server answers late.
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/State.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/TowerStair.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/sample_battle.h"
#include "tests/support/sample_player.h"
#include "tests/support/screen_test.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

// Climbs the tower in two settings: the stair alone on a bare stage, and the whole page with the
// test as its server. Stair tests call stand(), which clears the stage and shows the hero at a
// height, then climb(), and let time pass with play() until he arrives. In page tests the height
// comes from pveState().finishedBattles, which their stand() fills before it opens the page and
// answers its two requests. Both fixtures put the monsters of the floors into towerState().
struct TowerStairTest : UiTest {
    TowerStairTest() {
        becomeSamplePlayer();
        // The kind alternates: even floors get 211011, odd ones 211011 + 1001 = 212012.
        for (std::uint32_t floor = 0; floor < TowerState::kFloors; ++floor)
            towerState().m_floorMonster.push_back(
                {.battleId = TowerState::kFirstBattle + floor, .cardConfigId = 211011 + floor % 2 * 1001});
    }
    Ref<TowerStair> stand(int climbed) {
        const auto stair = create<TowerStair>([] {});
        stage->removeAllChildren();
        stage->addChild(stair);
        stair->show(climbed);
        return stair;
    }
};

TEST_F(TowerStairTest, OnlyVisibleFloorsExistDuringTheWholeClimb) {
    const auto stair = stand(0);
    // One stair makes the whole climb, so floors left behind have to be removed, or the count
    // would pass 5.
    for (int floor = 1; floor <= TowerState::kFloors; ++floor) {
        int arrived = 0;
        stair->climb(TowerStair::kByHand, [&] { ++arrived; });
        stair->climb(TowerStair::kByHand, [&] { ++arrived; });  // ignored while the first climb lasts
        play(1.4);
        ASSERT_EQ(arrived, 1);
        ASSERT_EQ(stair->leaderFloor(), floor);
        ASSERT_LE(sight::count<BabelTowerItem>(*stair), 5);
        const Point place = stair->leaderPlace();
        stair->show(floor);  // must put the leader where the climb has ended
        ASSERT_NEAR(stair->leaderPlace().x, place.x, 1) << floor;
        ASSERT_NEAR(stair->leaderPlace().y, place.y, 1) << floor;
    }
    // At the top a climb must not begin, so its callback must not run; play() gives it the time to
    // do so.
    stair->climb(TowerStair::kByHand, [] { FAIL() << "above the top"; });
    play(1.4);
}

TEST_F(TowerStairTest, ALostFloorLeadsBackToThePlaceBefore) {
    for (const int floor : {0, 1, 2, 57, 97, 98, 99}) {
        const auto stair = stand(floor);
        const Point place = stair->leaderPlace();
        // The fall begins in the callback of the climb, once the hero has arrived; the four
        // seconds cover both ways.
        stair->climb(TowerStair::kQuick, [&] { stair->fallBack([] {}); });
        play(4);
        EXPECT_EQ(stair->leaderFloor(), floor);
        EXPECT_NEAR(stair->leaderPlace().x, place.x, 1) << floor;
        EXPECT_NEAR(stair->leaderPlace().y, place.y, 1) << floor;
    }
}

TEST_F(TowerStairTest, TheTowerWorksWithoutATeamAndWithoutMonsters) {
    my_card_data_manager.Clean();
    g_team_manager = {};
    towerState().m_floorMonster.clear();
    const auto stair = stand(4);
    EXPECT_EQ(sight::count<SuperAnimation>(*stair), 2);  // the sign at the next floor, and its arrows
    stair->climb(TowerStair::kByHand, [] {});
    play(1.4);
    EXPECT_EQ(stair->leaderFloor(), 5);
}

// --- the page, with late answers

struct TowerPageTest : ScreenTest {
    TowerPageTest() {
        g_my_player_info.vipExp = 1'000'000;
        towerState().m_floorMonster = {{.battleId = TowerState::kFirstBattle, .cardConfigId = 211011}};
    }
    void stand(int climbed) {
        // Marks the battles below that height as won: stand(2) inserts the first two. This has to
        // happen before the page opens.
        for (int floor = 0; floor < climbed; ++floor)
            pveState().finishedBattles.insert(TowerState::kFirstBattle + floor);
        show(SCENE_TOWER);
        answer(e_command::towerInfo, ResponseDeadModeInfo{.resetsLeft = 3, .resetsAllowed = 3});
        answer(e_command::ackTowerLeaderCard, AckTowerLeaderCard{.leaders = towerState().m_floorMonster});
        play(1);
    }
    // Reading goes on to the mark even after a match, so the next call sees only newer requests,
    // and a request that wasn't sent isn't waited for.
    bool isAsked(e_command request) {
        send(e_command::getMails);  // marks the end of the requests sent so far
        bool found = false;
        for (e_command command{}; command != e_command::getMails; found = found || command == request)
            command = peer.receive().first;
        return found;
    }
    static SCENE_ID current() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
};

TEST_F(TowerPageTest, TheQuickClimbShowsItsGainsHoweverLateTheyArrive) {
    stand(2);
    fingers::tap(*sight::button("Quick climb"));
    for (const float seconds : {1.5f, 6.0f}) {  // the answer comes before the hero arrives, then after
        // Waits at most 10 seconds for the climb to ask for its next battle.
        for (int i = 0; i < 20 && !isAsked(e_command::startBattle); ++i)
            play(0.5);
        play(seconds);
        const int floor = getBabelTowerNowFloor();
        BattleProgress record = sampleBattle(true, TowerState::kFirstBattle + floor);
        // The reply holds the new total, and the page has to show the difference: 79 if the hero
        // starts from floor 2, then 80 from floor 3.
        record.result.attr_update.exp = g_my_player_info.exp + 77 + floor;
        answerPacked(e_command::battleProgress, record);
        // The floor counts as climbed once the answer is here, whether or not the hero has
        // arrived.
        EXPECT_EQ(getBabelTowerNowFloor(), floor + 1);
        play(seconds > 2 ? 0.1 : 1);
        EXPECT_TRUE(sight::sees(formatText("%s%d%s, %d%s,", LocalizedText("babel_tower_battle_get"),
                                           77 + floor, LocalizedText("babel_tower_battle_exp"),
                                           battleGains().gold, LocalizedText("goldText"))))
            << seconds;
    }
}

TEST_F(TowerPageTest, BeginningAgainStopsAClimb) {
    constexpr Point kLeftFloor{158, 629};
    stand(3);
    fingers::tap(kLeftFloor);
    play(0.3);
    fingers::tap(*sight::button("Begin again"));
    // Longer than the 1.4 seconds allowed for a climb by hand, so a climb that still went on would
    // have ended by now.
    play(2);
    EXPECT_EQ(current(), SCENE_TOWER);
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    EXPECT_TRUE(isAsked(e_command::resetTower));
    answer(e_command::towerReset, ResponseDeadModeInfo{.result = 1, .resetsLeft = 2, .resetsAllowed = 3});
    play(2);
    EXPECT_EQ(current(), SCENE_TOWER);
    EXPECT_EQ(getBabelTowerNowFloor(), 0);

    fingers::tap(*sight::button("Begin again"));  // refused, since no floor has been climbed
    play(0.1);
    EXPECT_TRUE(sight::sees(LocalizedText("babel_tower_at_foot")));
    EXPECT_FALSE(isAsked(e_command::resetTower));
}

}  // namespace
