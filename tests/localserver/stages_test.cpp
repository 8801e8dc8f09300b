// The server's rules for stages: when and in which order they open, fights and resets a day, rewards.
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/VIPConfig.h"
#include "tests/support/asked_world.h"

namespace {

// Plays stage requests against a local server and checks when stages start, when they can be reset
// and when a place pays its reward. Each test writes progress straight into the player's record,
// sends a request through the fixture and compares the answer with that record. Player state and
// clock carry over from step to step within a test, so the order of the checks matters. The five
// stages from kFirst to kLast are the ones that the reward test fills with stars.
constexpr int kFirst = 10100101, kLast = 10100105;
constexpr std::uint32_t kNotOpen = 4;

struct StagesServerTest : AskedWorldTest {
    template <class Reply>
    Reply ask(e_command command, const auto&... request) {
        return AskedWorldTest::ask<Reply>(player, command, request...);
    }
    // Returns the error code of an attempt to start the battle, where 0 means that it started. The
    // formation is nine zeros.
    std::uint32_t refusalOf(int battle) {
        return ask<BattleProgress>(e_command::startBattle,
                                   StartBattle{.battleId = static_cast<std::uint32_t>(battle),
                                               .formation = std::vector<std::uint32_t>(9)})
            .error_code;
    }
    bool takesReward(std::uint32_t map = 101, std::uint32_t field = 1) {
        return ask<GetFieldRewardsResult>(e_command::claimFieldReward,
                                          GetFieldRewards{.mapId = map, .fieldId = field})
            .success;
    }

    Player& player = world.addNewcomer("ann", "Ann");
};

TEST_F(StagesServerTest, EventsHaveTheirDays) {
    constexpr int kHenhouse = 30104101, kWispMeadow = 30104201;
    player.info.level = 60;
    EXPECT_EQ(refusalOf(kHenhouse), 0u) << "the event must be open on Tuesdays";
    EXPECT_EQ(refusalOf(kWispMeadow), kNotOpen);
}

TEST_F(StagesServerTest, StagesOpenInOrderAndHaveDailyLimits) {
    EXPECT_EQ(refusalOf(kFirst), 0u);
    EXPECT_EQ(refusalOf(kFirst + 1), kNotOpen);
    const int limit = BattleConfigClient::GetInstance()->FindBattle(kFirst)->challengeLimit;
    // Three stars open the next stage, while a count equal to the daily limit closes this one with
    // the same code as a stage not yet reached.
    player.finishedBattles[kFirst] = {.battleId = kFirst, .stars = 3, .battleCount = limit};
    EXPECT_EQ(refusalOf(kFirst), kNotOpen);
    EXPECT_EQ(refusalOf(kFirst + 1), 0u);

    const auto reset = [this] {
        return ask<ResetBattleResult>(e_command::resetBattle, ReqResetBattle{.battleId = kFirst}).success;
    };
    EXPECT_FALSE(reset()) << "not without a VIP level";
    player.info.vipExp = 1'000'000;
    const auto nearby = ask<AckLBSList>(e_command::findNearby).players;
    EXPECT_EQ(std::ranges::count(nearby, kFirst, &LBSPlayerInfoData::targetId), 1)
        << "a stage that can be reset must still be listed";
    // The count is still at the limit here, but with VIP resets left the server lets the battle
    // start.
    EXPECT_EQ(refusalOf(kFirst), 0u);
    player.finishedBattles[kFirst].battleCount = 99;
    EXPECT_TRUE(reset());
    EXPECT_EQ(refusalOf(kFirst), 0u);
    int resets = 0;
    player.info.gems = 1'000'000;
    // The refused call is counted too and makes up for the reset done before the loop. With 3
    // resets a day, two more succeed and the third call fails, so resets ends at 3.
    do
        player.finishedBattles[kFirst].battleCount = 99;
    while (++resets < 99 && reset());
    EXPECT_EQ(resets, VIPConfig::GetInstance()->GetFieldResetCount(player.info.vipExp, 0));

    player.finishedBattles[kFirst].battleCount = 99;
    player.powerBought.boughtToday = 3;
    // A new day clears the counts of battles, resets and bought power but keeps the stars. The
    // counters are read after a request made on the new day.
    engine::advanceClock(24 * 3600);
    EXPECT_EQ(refusalOf(kFirst), 0u) << "on the next day";
    EXPECT_EQ(player.finishedBattles[kFirst].resetCount, 0);
    EXPECT_EQ(player.finishedBattles[kFirst].stars, 3);
    EXPECT_EQ(player.powerBought.boughtToday, 0u);

    // Midnight passes while the player is asked whether to pay for a reset.
    player.finishedBattles[kFirst].battleCount = 99;
    engine::advanceClock(24 * 3600);
    // Read after midnight but before the request, so the comparison shows that this reset costs no
    // gems and doesn't count as one of the new day's.
    const int gems = player.info.gems;
    EXPECT_TRUE(reset());
    EXPECT_EQ(player.info.gems, gems);
    EXPECT_EQ(player.finishedBattles[kFirst].resetCount, 0);
}

TEST_F(StagesServerTest, APlaceGivesItsRewardOnceForAllStars) {
    const int gems = player.info.gems;
    // Claims with 0 to 4 finished stages are refused. Only after the fifth has its three stars
    // does the claim succeed, once.
    for (int id = kFirst; id <= kLast; ++id) {
        EXPECT_FALSE(takesReward());
        player.finishedBattles[id] = {.battleId = id, .stars = 3};
    }
    EXPECT_TRUE(takesReward());
    EXPECT_FALSE(takesReward());
    EXPECT_FALSE(takesReward(301, 41)) << "an event's place has no such stages";
    EXPECT_EQ(player.info.gems, gems + BattleConfigClient::GetInstance()->findField(101, 1)->type_0_award);
}

}  // namespace
