// The tower's floors and its climber.
#include "Classes/core/state/State.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/TowerStair.h"
#include "Classes/ui/SuperAnimation.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

struct TowerStairTest : UiTest {
    TowerStairTest() {
        becomeSamplePlayer();
        for (std::uint32_t floor = 0; floor < TowerState::kFloors; ++floor)
            towerState().m_floorMonster.push_back(
                {.battleId = TowerState::kFirstBattle + floor, .cardConfigId = 211011 + floor % 2 * 1001});
    }
    ~TowerStairTest() override {
        ResetHolder();
        resetStates();
        g_my_player_info = {};
        g_team_manager = {};
    }
    Ref<TowerStair> stand(int climbed) {
        const auto stair = create<TowerStair>([] {});
        stage->removeAllChildren();
        stage->addChild(stair);
        stair->show(climbed);
        return stair;
    }
};

TEST_F(TowerStairTest, FromFootToTopOnlyFloorsInSightExist) {
    const auto stair = stand(0);
    for (int floor = 1; floor <= TowerState::kFloors; ++floor) {
        int arrived = 0;
        stair->climb(TowerStair::kByHand, [&] { ++arrived; });
        stair->climb(TowerStair::kByHand, [&] { ++arrived; });  // one after the other
        play(1.4);
        ASSERT_EQ(arrived, 1);
        ASSERT_EQ(stair->leaderFloor(), floor);
        ASSERT_LE(sight::count<BabelTowerItem>(*stair), 5);
        const Point place = stair->leaderPlace();
        stair->show(floor);  // where the climb has led him anyway
        ASSERT_NEAR(stair->leaderPlace().x, place.x, 1) << floor;
        ASSERT_NEAR(stair->leaderPlace().y, place.y, 1) << floor;
    }
    stair->climb(TowerStair::kByHand, [] { FAIL() << "above the top"; });
    play(1.4);
}

TEST_F(TowerStairTest, ALostFloorLeadsBackToWhereHeStood) {
    for (const int floor : {0, 1, 2, 57, 97, 98, 99}) {
        const auto stair = stand(floor);
        const Point place = stair->leaderPlace();
        stair->climb(TowerStair::kQuick, [&] { stair->fallBack([] {}); });
        play(4);
        EXPECT_EQ(stair->leaderFloor(), floor);
        EXPECT_NEAR(stair->leaderPlace().x, place.x, 1) << floor;
        EXPECT_NEAR(stair->leaderPlace().y, place.y, 1) << floor;
    }
}

TEST_F(TowerStairTest, ItStandsWithoutItsPeople) {
    my_card_data_manager.Clean();
    g_team_manager = {};
    towerState().m_floorMonster.clear();
    const auto stair = stand(4);
    EXPECT_EQ(sight::count<SuperAnimation>(*stair), 2);  // the next floor is pointed at all the same
    stair->climb(TowerStair::kByHand, [] {});
    play(1.4);
    EXPECT_EQ(stair->leaderFloor(), 5);
}

}  // namespace
