// A season of the league: bets, replays and the prize at its end.
#include "localserver/League.h"

#include "Classes/core/state/LeagueState.h"
#include "engine/audio.h"
#include "engine/base/clock.h"
#include "share/include/BetDataConfig.h"
#include "share/include/LeagureRewardConfig.h"
#include "tests/support/game_test.h"

namespace {

// Plays league seasons through the client's screens while the test reads and changes the local
// server's world behind them. enterLeague moves the clock, prepares the world and opens the league
// page; the tests then tap fixed points or named buttons and wait for scenes or state. waitADay
// carries the season on by one stage, and expectSameOnServer compares gold, gems and the number of
// bets on both sides. World handles live in short blocks, so that they are gone before the
// client's frames run on.
constexpr int kDay = 24 * 3600;
constexpr engine::Point kToLeague{104, 290}, kLastBet{494, 304}, kFirstRow{300, 850}, kBack{52, 1088},
    kAwards{560, 1084};

class LeagueTest : public GameTest {
protected:
    static Player& me(World& world) {
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    // Returns a copy, because the world's handle is a temporary that ends with this statement.
    Player mine() { return me(*server.world()); }
    // Opens the league a minute after the season's start. The player has the best rank, so he is first in
    // group A.
    void enterLeague(const Possessions& his) {
        // Goes to the next multiple of seven days and 60 seconds beyond. If the clock stands 100
        // seconds past such a multiple, it moves by 604800 - 100 + 60 = 604760 seconds. On an
        // exact multiple it moves a whole week and a minute, so the clock can't go back.
        engine::advanceClock(static_cast<double>(7 * kDay - engine::wallSeconds() % (7 * kDay) + 60));
        comeHomeWith(his);
        {
            const auto world = server.world();
            me(*world).info.pvpScore = 9999;
            me(*world).own.of<LeagueGuest>() = {};
            currentLeague(*world);
            // Players without an account get a single card, so that the player's stronger team can
            // win through to the last round, as the first test expects.
            for (auto& [id, player] : world->players)
                if (player.account.empty())
                    world->setPossessions(player, {.cards = {{111001, 1}}, .teamSize = 1});
        }
        JumpScene(SCENE_PVP);
        ASSERT_TRUE(until([] { return leagueState().info.stage >= 0; }));
        play(30);
        fingers::tap(kToLeague);
        ASSERT_TRUE(untilScene(SCENE_LEAGUE));
        play(30);
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void waitADay() {
        // Read before the clock moves, so the wait asks for exactly one stage more.
        const int stage = leagueState().info.stage;
        engine::advanceClock(kDay);
        ASSERT_TRUE(until([stage] { return leagueState().info.stage == stage + 1; }));
        play(30);
    }
    static int mostStake() {
        return CBetDataConfig::GetInstance()->GetMaxBetToken(g_my_player_info.level, 0);
    }
    void expectSameOnServer() {
        const Player player = mine();
        EXPECT_EQ(g_my_player_info.gold, player.info.gold);
        EXPECT_EQ(g_my_player_info.gems, player.info.gems);
        EXPECT_EQ(leagueState().bets.size(), mine().own.of<LeagueGuest>().bets.size());
    }
};

TEST_F(LeagueTest, ASeasonFromTheFirstBetToThePrize) {
    // No gold is given, so that the prize's gold can later be compared with the whole balance.
    enterLeague({.gems = 800, .cards = {{153048, 90, 5}, {152036, 90, 5}, {141047, 90, 5}}, .teamSize = 3});
    fingers::tap(kLastBet);
    ASSERT_TRUE(untilScene(SCENE_LEAGUE_BET));
    tap("Most");
    tap("Place the bet");
    play(10);
    tap("Place the bet");
    confirm("bet_success");
    const int left = 800 - mostStake();
    EXPECT_EQ(g_my_player_info.gems, left);
    expectSameOnServer();
    fingers::tap(kBack);
    ASSERT_TRUE(untilScene(SCENE_LEAGUE));

    waitADay();
    ASSERT_TRUE(until([] { return leagueState().acceptable_token() > 0; }));
    play(30);
    // Read before the row is tapped, as the expected balance depends on it. With a stake of 100
    // and a gain of 250, say, the gems go from 800 to 700 and then to 950.
    const int gain = leagueState().acceptable_token();
    fingers::tap(kLastBet);
    ASSERT_TRUE(untilScene(SCENE_LEAGUE_BET_REWARDS));
    play(60);
    fingers::tap(kFirstRow);
    ASSERT_TRUE(until([&] { return g_my_player_info.gems == left + gain; }));
    expectSameOnServer();
    tap("Back");
    ASSERT_TRUE(untilScene(SCENE_LEAGUE));
    server.settle();
    play(30);  // until the page shows the bets

    tap("Watch");
    ASSERT_TRUE(untilScene(SCENE_LEAGUE_BATTLE_START));
    ASSERT_TRUE(playUntilScene(SCENE_REPLAY));
    ASSERT_TRUE(playUntilScene(SCENE_LEAGUE_BATTLE_END));
    play(30);
    fingers::tap(engine::Point{320, 600});
    ASSERT_TRUE(untilScene(SCENE_LEAGUE));
    EXPECT_TRUE(engine::audio().isMusicPlaying());

    // One day has already passed for the bet, so the loop starts at 1 and the season gets kRounds
    // days in all.
    for (int round = 1; round < League::kRounds; ++round)
        waitADay();
    EXPECT_EQ(leagueState().info.battles.back().winnerId, g_my_player_info.playerId);
    fingers::tap(kAwards);
    ASSERT_TRUE(untilScene(SCENE_LEAGUE_REWARDS));
    ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
    tap("Take the prize");
    const S_LeagureReward prize = *CLeagureRewardConfig::GetInstance()->GetLeagureReward(League::kRounds);
    ASSERT_TRUE(until([&] { return g_my_player_info.gold == prize.gold; }));
    tap("Take it");
    play(30);
    EXPECT_FALSE(button("Take the prize"));
    expectSameOnServer();
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gems, left + gain + prize.token);
}

TEST_F(LeagueTest, FailedBetsCostNothing) {
    enterLeague({.gems = 100, .cards = {{153048, 90, 5}}, .teamSize = 1});
    fingers::tap(engine::Point{146, 732});  // the player's own battle, on which he can't bet
    ASSERT_TRUE(until([] { return sees(LocalizedText("league_bet_self")); }));

    // The answer to a bet is lost.
    fingers::tap(kLastBet);
    ASSERT_TRUE(untilScene(SCENE_LEAGUE_BET));
    server.befall(Mishap::hangUp, e_command::placeBet);
    tap("Most");
    tap("Place the bet");
    play(10);
    tap("Place the bet");
    // The bet must count once in spite of the lost answer: one entry, and one stake taken from the
    // 100 gems.
    ASSERT_TRUE(until([] { return leagueState().bets.size() == 1; }));
    EXPECT_FALSE(button("Place the bet"));
    EXPECT_EQ(g_my_player_info.gems, 100 - mostStake());
    expectSameOnServer();

    // The battle is fought while the player still chooses the stake.
    {
        const auto world = server.world();
        // Both sides get the same balance, or expectSameOnServer would report a difference made by
        // the test itself.
        me(*world).info.gems = g_my_player_info.gems = 100;
    }
    const LeagureBattle battle = leagueState().info.battles[2];
    // The page is opened directly, so its state is filled here with the battle and both opponents
    // before the jump.
    leagueBetState() = {.battle_id = battle.battleId,
                        .player = {leagueState().getPlayerInfoById(battle.player1Id),
                                   leagueState().getPlayerInfoById(battle.player2Id)}};
    JumpScene(SCENE_LEAGUE_BET);
    play(30);
    engine::advanceClock(kDay);
    EXPECT_TRUE(until([] { return sees(LocalizedText("bet_fail_invalid_time")); }));
    EXPECT_FALSE(button("Place the bet"));
    expectSameOnServer();

    // With a full bag, the prize stays until there is room for it.
    {
        const auto world = server.world();
        Player& player = me(*world);
        player.own.of<LeagueGuest>().awards = {{.season = 1, .round = 1, .awardId = 1}};
        // A bag size of 0 on both sides leaves no place for the prize's equipment.
        player.info.equipBagSize = g_my_player_info.equipBagSize = 0;
    }
    JumpScene(SCENE_LEAGUE_REWARDS);
    tap("Take the prize");
    tap("Larger bag");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.equipBagSize > 0; }));
    // Enlarging the bag doesn't take the prize along; it has to be requested again.
    EXPECT_EQ(mine().own.of<LeagueGuest>().awards.size(), 1u);
    expectSameOnServer();
    tap("Take the prize");
    ASSERT_TRUE(until([] { return my_equip_data_manager.size() == 2; }));
    EXPECT_TRUE(mine().own.of<LeagueGuest>().awards.empty());
    expectSameOnServer();
}

}  // namespace
