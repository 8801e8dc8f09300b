// The league's pages at every stage, the limits of a bet, and broken replies.
#include "Classes/core/ServerClock.h"
#include "Classes/net/records/PlayerRecords.h"
#include "share/include/BetDataConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/sample_league.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// Plays the server for the league's pages: a test puts a sample league into leagueState(), shows a
// scene, answers its requests and then looks at the texts, the buttons and the messages sent. What
// a page remembers between visits lies in leaguePages() and leagueBetState(), so these must be set
// before the scene is shown. The points are places on the screen that the tests tap where they do
// not search for a button by its caption.
constexpr engine::Point kPageBefore{64, 984}, kLastBet{494, 304}, kPlus{476, 440}, kMost{566, 440},
    kPlace{320, 96};

class LeagueScreenTest : public ScreenTest {
protected:
    void tellLeague(const LeagureInfo& info) { leagueState().take(info); }
    // Builds the title from the number of the page: page 3 gives the letter D followed by the
    // group title, while the finals have a title of their own.
    static std::string title(int page) {
        return page == LeagueHelper::kFinals ? LocalizedText("the_final_title")
                                             : static_cast<char>('A' + page) + LocalizedText("group_title");
    }
};

TEST_F(LeagueScreenTest, BattlesAreGroupedByTheStage) {
    LeagueHelper& league = leagueState();
    // A group grows from 4 battles to 6 and then 7, that is by 4, 2 and 1, as half of the players
    // drop out each time. The finals repeat the pattern once the groups are complete.
    const struct {
        int stage;
        std::size_t ofGroup, ofFinals;
    } kCases[] = {{0, 4, 0}, {1, 6, 0}, {2, 7, 0}, {3, 7, 4}, {4, 7, 6}, {6, 7, 7}};
    for (const auto& [stage, ofGroup, ofFinals] : kCases) {
        tellLeague(sampleLeague(stage));
        for (int group = 0; group < LeagueHelper::kGroups; ++group)
            EXPECT_EQ(league.getBattlesInfoByTeamId(group).size(), ofGroup) << stage;
        EXPECT_EQ(league.getBattlesInfoByTeamId(LeagueHelper::kFinals).size(), ofFinals) << stage;
        EXPECT_EQ(league.getUserGroupIndex(), 3);
        // With four battles to a group in the first stage, battle number 13 falls into the fourth
        // group, which has index 3.
        EXPECT_EQ(league.getGroupIndexByBattleId(500 + 13), 3);
    }
    LeagureInfo odd = sampleLeague(6);
    // Repeats the last battle far beyond the seven of each group and the seven of the finals. The
    // surplus must not turn up in the finals.
    odd.battles.resize(80, odd.battles.back());
    tellLeague(odd);
    EXPECT_EQ(league.getBattlesInfoByTeamId(LeagueHelper::kFinals).size(), 7u);
    odd.battles.resize(55);
    tellLeague(odd);
    // The longer list told before is not kept either: after the short one the group is empty.
    EXPECT_TRUE(league.getBattlesInfoByTeamId(0).empty()) << "an incomplete list of battles must be ignored";

    // The first bet adds nothing, the second its stake of 20 and the third twice its stake of 30,
    // which makes 80.
    league.bets = {sampleBet(1, 10), sampleBet(2, 20, 0), sampleBet(3, 30, 1)};
    EXPECT_EQ(league.acceptable_token(), 20 + 60);
}

TEST_F(LeagueScreenTest, TheLeagueOpensAtThePlayersOwnBattleOrBet) {
    // Number 21 belongs to group index 5, the letter F, by the same count of four first battles to
    // a group.
    const BetData betInF{.battleId = 500 + 21};
    const struct {
        int stage, userId;
        std::vector<BetData> bets;
        LeaguePages left;
        // Player 1001 sees his own group 3 at stage 2 and the page of the finals at stage 5. A
        // page left earlier is kept for player 1002, who has no bet there. On a return from
        // another scene the page left wins even over the player's own group, as the last case
        // shows with 7 instead of 3.
        int page;
    } kCases[] = {{2, 1001, {}, {}, 3},
                  {5, 1001, {}, {}, 8},
                  {1, 1002, {betInF}, {}, 5},  // a player in group A sees the group of his bet
                  {1, 1002, {}, {.page = 6}, 6},
                  {1, 1001, {}, {.page = 7, .m_isReturnFromOtherScene = true}, 7}};
    for (const auto& one : kCases) {
        g_my_player_info.playerId = one.userId;
        tellLeague(sampleLeague(one.stage));
        leagueState().bets = one.bets;
        show(SCENE_LEAGUE_BATTLE_END);  // leaves the previous case's page
        // Set only after the other scene is shown, so that nothing the closing page does to this
        // state can spoil the case.
        leaguePages() = one.left;
        show(SCENE_LEAGUE);
        // Carries the same bets as the state already holds, so the reply does not change the case.
        answer(e_command::ackBetLeagureList, AckBetLeagureList{.bets = one.bets});
        play(0.1);
        EXPECT_TRUE(sight::sees(title(one.page))) << one.page;
    }
    // The last case has left page 7 open, so one step back leads to page 6.
    fingers::tap(kPageBefore);
    play(0.5f);
    EXPECT_TRUE(sight::sees(title(6)));
}

TEST_F(LeagueScreenTest, ARoundIsOverByTheServersClock) {
    const std::int64_t server = engine::wallSeconds() - 7200;  // the device's clock is two hours ahead
    takeServerTime(server);
    LeagureInfo info = sampleLeague(2);
    // By the device's clock this moment passed almost two hours ago, so a page that trusted that
    // clock would ask for the league at once.
    info.nextRoundTime = static_cast<std::int32_t>(server + 60);
    tellLeague(info);
    show(SCENE_LEAGUE);
    const auto isAsked = [this] {
        return std::ranges::count(client.questions().all(), e_command::getLeague, &Question::command) > 0;
    };
    // After 50 seconds ten are still missing; the 20 seconds below carry the page past the end of
    // the round.
    play(50);
    EXPECT_FALSE(isAsked());
    play(20);
    EXPECT_TRUE(isAsked());
}

TEST_F(LeagueScreenTest, AStakeStaysWithinPurseAndTable) {
    tellLeague(sampleLeague(0));
    const int limit = CBetDataConfig::GetInstance()->GetMaxBetToken(g_my_player_info.level, 0);
    const int step = GlobalConfig::GetInstance()->FindByKeyAsInt("leagure_bet_step1");
    // Makes sure that three steps up from the lowest stake of 10 stay below the limit, so that the
    // sum checked below comes from the steps and not from the cap.
    ASSERT_GT(limit, 10 + 3 * step);
    const LeagureBattle battle = leagueState().info.battles[3];
    // Replaces the whole state of the bet, including the selected player and the stake, and sets
    // the purse before the page reads it.
    const auto open = [&](int gems) {
        g_my_player_info.gems = gems;
        leagueBetState() = {.battle_id = battle.battleId,
                            .player = {leagueState().getPlayerInfoById(battle.player1Id),
                                       leagueState().getPlayerInfoById(battle.player2Id)}};
        show(SCENE_LEAGUE_BET);
    };
    // One gem less than the lowest stake, so there is no bet to place.
    open(9);
    EXPECT_FALSE(sight::button("Place the bet"));
    open(1000);
    for (int i = 0; i < 3; ++i)
        fingers::tap(kPlus);
    EXPECT_TRUE(sight::sees(std::to_string(10 + 3 * step)));
    // Now the purse is the tighter of the two limits, and the button for the most must stop at
    // limit - 1.
    open(limit - 1);
    // An index into the two players given in open(), so the bet must name player2Id.
    leagueBetState().selected = 1;
    fingers::tap(kMost);
    fingers::tap(kPlace);
    play(0.2);
    send(e_command::getBets);  // a request without a page: all pages hear the answer
    // Takes the extra request off the line, so that the next message received is the bet. The
    // answer below reaches the page while its box is open and must not change the stake in it.
    EXPECT_EQ(peer.receive().first, e_command::getBets);
    answer(e_command::ackBetLeagureList, AckBetLeagureList());
    fingers::tap(*sight::button("Place the bet"));  // the button in the box that asks for confirmation
    const auto [command, body] = peer.receive();
    EXPECT_EQ(command, e_command::placeBet);
    BetOnLeagureBattle bet;
    ReadStream stream(body);
    bet.Restore(stream);
    EXPECT_EQ(bet.amount, limit - 1) << "what the box has shown";
    EXPECT_EQ(bet.playerId, battle.player2Id);
    answer(e_command::betResult, BetResult{.result = 6});
    play(0.2);
    EXPECT_TRUE(sight::sees(LocalizedText("bet_fail_invalid_time")));
    EXPECT_TRUE(leagueState().bets.empty());
    show(SCENE_LEAGUE_BET);  // as when the player comes back from another page
    EXPECT_EQ(leagueBetState().selected, 1) << "the chosen player must stay selected";
    EXPECT_TRUE(sight::sees(TransformNumberIntoDigit(limit - 1)));
    // With the purse at 1000 gems, only the full list of bets can take the button away.
    leagueState().bets.assign(LeagueHelper::kMostBets, sampleBet(1, 10));
    open(1000);
    EXPECT_FALSE(sight::button("Place the bet")) << "all are placed";
}

TEST_F(LeagueScreenTest, ADamagedReplayReturnsToThePage) {
    tellLeague(sampleLeague(2));
    show(SCENE_LEAGUE);
    answer(e_command::ackBetLeagureList, AckBetLeagureList());
    play(0.2);
    constexpr e_command kReplay = e_command::ackLeagureBattleProgress;
    // Four ways to fail: a replay without content, a record of another kind, bytes that are no
    // record, and an error in place of the answer. None may leave the scene of the league.
    const std::function<void()> kAnswers[] = {[&] { answerPacked(kReplay, AckLeagureBattleProgress()); },
                                              [&] { answerPacked(kReplay, ErrorNo()); },
                                              [&] { tell(Peer::message(kReplay, "damaged")); },
                                              [&] { answer(e_command::errorNo, ErrorNo{.code = 1}); }};
    for (const auto& answered : kAnswers) {
        fingers::tap(kLastBet);  // a decided battle has "Watch" in place of the bet
        EXPECT_TRUE(sight::find<WaitProgress>());
        answered();
        play(0.1);
        EXPECT_TRUE(sight::sees(LocalizedText("league_can_not_replay")));
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_LEAGUE);
        // Gives the waiting sign time to go, so that the next round starts with a free page and
        // sees a new sign appear.
        play(4);
        EXPECT_FALSE(sight::find<WaitProgress>());
    }
}

TEST_F(LeagueScreenTest, NoButtonCrashesInAnyState) {
    tellLeague(sampleLeague(3));
    leagueState().bets = {sampleBet(500, 10, 1), sampleBet(9, 10, 0)};
    // Round 77 is far beyond the stages 0 to 6 that these tests use.
    leagueState().awards = {{.season = 1, .round = 77, .awardId = 1}};
    // The state is prepared once for the six scenes, so whatever the taps on one scene change is
    // carried into the next.
    for (const SCENE_ID scene : {SCENE_LEAGUE, SCENE_LEAGUE_BET, SCENE_LEAGUE_BET_REWARDS,
                                 SCENE_LEAGUE_REWARDS, SCENE_LEAGUE_BATTLE_START, SCENE_LEAGUE_BATTLE_END}) {
        show(scene);
        fingers::tapAll();
    }
}

}  // namespace
