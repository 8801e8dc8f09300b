// A season of the league by the server's clock, and the bets on it.
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/Events.h"
#include "localserver/League.h"
#include "share/include/BetDataConfig.h"
#include "tests/support/asked_world.h"

namespace {

// An integer, unlike the friends' constant, because it is used with `%` below.
constexpr int kDay = 24 * 3600;

// The constructor sets the clock to the first minute of a season and makes Ann sure of a place in
// it. After that each test asks for the league, bets or claims as this one player and moves the
// clock by whole days to reach the next round.
struct LeagueServerTest : AskedWorldTest {
    LeagueServerTest() {
        // Moves from `noon()` to 60 seconds after the next multiple of 7 days. If noon were 216000
        // seconds after such a multiple, the step would be 604800 - 216000 + 60 = 388860 seconds.
        // The tests count on these 60 seconds.
        engine::advanceClock(static_cast<double>(7 * kDay - noon() % (7 * kDay) + 60));
        player.info.pvpScore = 9999;  // makes the player the first of group A
        player.own.of<LeagueGuest>() = {};
    }

    // Hides the base's `ask` in order to fill in the player, so the base's must be called by its
    // full name.
    template <class Reply>
    Reply ask(e_command command, const auto& request) {
        return AskedWorldTest::ask<Reply>(player, command, request);
    }
    // `ErrorNo()` only serves as a request without contents.
    LeagureInfo league() { return ask<LeagureInfo>(e_command::getLeague, ErrorNo()); }
    int bet(int battleId, int playerId, int amount) {
        return ask<BetResult>(
                   e_command::placeBet,
                   BetOnLeagureBattle{.battleId = battleId, .playerId = playerId, .amount = amount})
            .result;
    }

    Player& player = world.addVeteran("ann", "Ann");
};

TEST_F(LeagueServerTest, EachDayHalfOfThePlayersAreEliminated) {
    const LeagureInfo first = league();
    // 64 players make 32 battles in the first round. Each later round adds half as many: 48, 56,
    // 60, 62 and at last 63, after which the shift gives 0.
    std::size_t known = 32;
    int wins = 0;
    for (int stage = 0; stage <= 6; ++stage) {
        const LeagureInfo now = league();
        EXPECT_EQ(now.stage, stage);
        EXPECT_EQ(now.players.size(), 64u);
        EXPECT_EQ(now.battles.size(), known) << stage;
        // The clock is always 60 seconds past midnight here, so the next round is a day less 60
        // seconds away. After the last round `openTime` takes the place of `nextRoundTime`, which
        // is 0.
        EXPECT_EQ((stage < 6 ? now.nextRoundTime : now.openTime) - engine::wallSeconds(), kDay - 60);
        EXPECT_EQ(now.nextRoundTime == 0, stage == 6) << "another season comes next";
        // The list holds the battles of all rounds so far, so the wins are counted anew each day.
        // The count of the last day is compared with the award below.
        wins = 0;
        for (const LeagureBattle& battle : now.battles) {
            // A battle has a winner only after its round is over.
            ASSERT_EQ(battle.winnerId != 0, battle.round < stage);
            wins += battle.winnerId == player.info.playerId;
            if (battle.winnerId == 0)
                continue;
            const auto replay = ask<AckLeagureBattleProgress>(
                e_command::getLeagueReplay,
                RequestLeagureBattleProgress{.battleId = static_cast<std::uint32_t>(battle.battleId)});
            // The replay must end with the same winner as the list.
            ASSERT_EQ(replay.progress.result.winner_id, static_cast<std::uint32_t>(battle.winnerId));
        }
        known += 16u >> stage;
        engine::advanceClock(kDay);
    }
    // Seven days have passed in the loop, so the season after this one has begun.
    EXPECT_EQ(league().stage, 0) << "the next season";
    EXPECT_NE(league().battles.front().battleId, first.battles.front().battleId);
    const auto awards = ask<AckLeagureAwardList>(e_command::getLeagueAwards, ErrorNo()).awards;
    ASSERT_EQ(awards.size(), 1u);
    EXPECT_EQ(awards.front().round, wins);
}

TEST_F(LeagueServerTest, ABetTakesGemsOnceAndPaysByTheTable) {
    const LeagureInfo info = league();
    const LeagureBattle own = info.battles[0], other = info.battles[1], third = info.battles[2];
    // The values go on from 3, so `rewardsWait` is 4 and `noSuchStake` is 9.
    enum { placed, tooPoor = 3, rewardsWait, tooMany, tooLate, oneself, aboveLevel, noSuchStake };
    const int most = CBetDataConfig::GetInstance()->GetMaxBetToken(player.info.level, 0);
    // Enough for one highest stake but a gem short of two. If `most` were 20, the 39 gems would
    // leave 19 after the first bet: too few for 20, but just enough for `most - 1`.
    player.info.gems = 2 * most - 1;
    // The order matters, since the cases share the gems and the bets placed before. An unknown
    // battle counts as too late, a player who isn't in the battle as a wrong stake, and a second
    // bet on the same battle is refused even for the other player.
    const struct {
        int battle, on, amount, result;
    } kCases[] = {{own.battleId, own.player2Id, most, oneself},
                  {12345, other.player1Id, most, tooLate},
                  {other.battleId, other.player1Id, 9, noSuchStake},
                  {other.battleId, third.player1Id, most, noSuchStake},
                  {other.battleId, other.player1Id, most + 1, aboveLevel},
                  {other.battleId, other.player1Id, most, placed},
                  {other.battleId, other.player2Id, most, tooMany},
                  {third.battleId, third.player1Id, most, tooPoor},
                  {third.battleId, third.player1Id, most - 1, placed}};
    for (const auto& one : kCases)
        EXPECT_EQ(bet(one.battle, one.on, one.amount), one.result) << one.battle << ' ' << one.amount;
    EXPECT_EQ(player.info.gems, 0);
    player.info.gems = 20;
    EXPECT_EQ(bet(info.battles[3].battleId, info.battles[3].player1Id, 10), placed);
    // Ten gems are left, so it is the number of bets that is refused: three is the limit.
    EXPECT_EQ(bet(info.battles[4].battleId, info.battles[4].player1Id, 10), tooMany);
    // From zero, the gems at the end are just the rewards.
    player.info.gems = 0;
    EXPECT_EQ(player.own.of<SpentGems>().count, 0)
        << "stakes don't count as spent gems, since they come back";

    engine::advanceClock(kDay);
    const LeagureInfo later = league();
    int expected = 0;
    // A won bet pays twice the stake, a lost one gives the stake back. With stakes of 20 and 19,
    // winning only the first would give 40 + 19 = 59.
    for (const auto& [battle, on, stake] :
         {std::tuple(1, other.player1Id, most), {2, third.player1Id, most - 1}})
        expected += later.battles[static_cast<std::size_t>(battle)].winnerId == on ? 2 * stake : stake;
    // The first 32 battles are over, so index 33 is in the second round and open for bets. The
    // unclaimed rewards are reported even though the player has no gems, so this must come before
    // the claims.
    EXPECT_EQ(bet(later.battles[33].battleId, later.battles[33].player1Id, most), rewardsWait);
    for (int i = 0; i < 2; ++i)  // a repeated claim pays nothing more
        for (const int battle : {other.battleId, third.battleId})
            ask<AckBetLeagureReward>(e_command::claimBetReward, ReqBetLeagureReward{.battleId = battle});
    EXPECT_EQ(player.info.gems, expected);
    // The rewards are claimed, so now the reason is that this battle is already decided.
    EXPECT_EQ(bet(other.battleId, other.player1Id, most), tooLate);
}

}  // namespace
