// The league: groups and finals, bets, the pages before and after a replay, rewards, and rules.
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_league.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the league from its groups to its prizes. comeToLeague is the base of the preparing
// functions: it clears the league's state and takes a sample league at a given stage, and the
// others add a chosen battle, a replay's names or awards on top. Since it clears everything,
// additions have to come after it. Acts then tap the open page or hand it a server reply.
constexpr int kFirstOfD = 500 + 12, kFinal = 500 + 62;

// The bets are set after the sample league has been taken, so the list passed here is the one that
// stays; without an argument there are none.
void comeToLeague(int stage, std::vector<BetData> bets = {}) {
    becomeSamplePlayer();
    leagueState() = {};
    leaguePages() = {};
    leagueState().take(sampleLeague(stage));
    leagueState().bets = std::move(bets);
}

// Repeats the bets already in the league's state as a server reply, so the page hears the same
// list that its state holds.
void tellBets() {
    AckBetLeagureList bets{.bets = leagueState().bets};
    hear([&](IEventObserver& screen) { screen.OnLeagueBettedListCallBack(bets); });
}

// The place is an index into the sample battles and must lie within them. The bet page gets the
// battle's id and round and both players, looked up by their ids. State "bet_placed" counts on
// place 34 having battle id 534.
void chooseBattle(int place, std::vector<BetData> bets = {}) {
    comeToLeague(1, std::move(bets));
    const LeagueHelper& league = leagueState();
    const LeagureBattle& battle = league.info.battles[static_cast<std::size_t>(place)];
    leagueBetState() = {
        .battle_id = battle.battleId,
        .round = battle.round,
        .player = {league.getPlayerInfoById(battle.player1Id), league.getPlayerInfoById(battle.player2Id)}};
}

void betOnGreatOnes() {
    // Both players are already filled in by chooseBattle; only the name, strength and score are
    // replaced, to try the page with long text and large numbers.
    chooseBattle(34);
    g_my_player_info.gems = 1'284'006'000;
    for (LeagurePlayer& player : leagueBetState().player) {
        player.name = "Bartholomew the Undaunted";
        player.strength = 98'405'000;
        player.score = 12'840'600;
    }
}

// --- before and after a replay

void meet(int left, int right) {
    comeToLeague(5);
    leagueShowState() = {.left = {"Emberhand", left}, .right = {"Bartholomew the Undaunted", right}};
}

void honour(const char* name) {
    comeToLeague(5);
    leagueShowState() = {.winnerImage = "card_image_h014.png", .winnerName = name};
}

// --- rewards

void reach(int round) {
    // Two awards from different seasons, of which only the later one has the round that the caller
    // chooses.
    comeToLeague(6);
    leagueState().awards = {{.season = 4, .round = 1, .awardId = 4},
                            {.season = 5, .round = round, .awardId = 5}};
}

void takePrize() {
    // Gold and gems are new totals, not gains: the prize is added to what the player has when the
    // act runs. The two pieces of gear share a kind but have ids of their own.
    AckLeagureAward reply{
        .gold = g_my_player_info.gold + 350'000,
        .gems = g_my_player_info.gems + 700,
        .items = {{.itemId = 15, .count = 7}, {.itemId = 183, .count = 7}, {.itemId = 125, .count = 5}},
        .equips = {{.id = 9001, .configId = 14}, {.id = 9002, .configId = 14}}};
    hear([&](IEventObserver& screen) { screen.OnGetLeagueRewardCallback(reply); });
}

// Reads the players from the league's battles, so comeToLeague must have run. Bet 3 has battle id
// 7, while the others run from 500 to 507, and bet 5 has a stake of 1,284,000. The result is 0 for
// bets 1, 4 and 7, and 1 for the rest.
std::vector<BetData> manyBets() {
    std::vector<BetData> bets;
    for (int i = 0; i < 8; ++i)
        bets.push_back({.battleId = i == 3 ? 7 : 500 + i,
                        .stake = i == 5 ? 1'284'000 : 8 + i,
                        .result = i % 3 != 1,
                        .playerId = leagueState().info.battles[static_cast<std::size_t>(i)].player1Id});
    return bets;
}

const Pictures kLeague{
    "league",
    {{"groups", SCENE_LEAGUE,
      [] {
          comeToLeague(1, {sampleBet(kFirstOfD, 300, 1), sampleBet(500 + 38, 100)});
          leagueState().awards.resize(3);
      },
      1, tellBets},
     {"first_round", SCENE_LEAGUE, [] { comeToLeague(0); }, 1, tellBets},
     {"group_decided", SCENE_LEAGUE,
      [] {
          // The page is chosen after comeToLeague, which would otherwise reset it.
          comeToLeague(3);
          leaguePages() = {.page = 3, .m_isReturnFromOtherScene = true};
      },
      1, tellBets},
     {"finals", SCENE_LEAGUE, [] { comeToLeague(5, {sampleBet(kFinal, 700)}); }, 1, tellBets},
     {"champion", SCENE_LEAGUE, [] { comeToLeague(6); }, 1, tellBets},
     {"none", SCENE_LEAGUE, [] { comeToLeague(-1); }, 1, tellBets},
     {"bet", SCENE_LEAGUE_BET, [] { chooseBattle(34); }},
     {"bet_placed", SCENE_LEAGUE_BET, [] { chooseBattle(34, {sampleBet(500 + 34, 15, -1, 1)}); }},
     {"bet_great", SCENE_LEAGUE_BET, betOnGreatOnes},
     {"bet_poor", SCENE_LEAGUE_BET,
      [] {
          chooseBattle(34);
          g_my_player_info.gems = 0;
      }},
     {"bet_sure", SCENE_LEAGUE_BET, [] { chooseBattle(34); }, 1,
      [] {
          fingers::tap(engine::Point{320, 96});
      }},
     {"bet_sure_great", SCENE_LEAGUE_BET, betOnGreatOnes, 1,
      [] {
          fingers::tap(engine::Point{566, 440});
          fingers::tap(engine::Point{320, 96});
      }},
     {"intro", SCENE_LEAGUE_BATTLE_START, [] { meet(153048, 141047); }, 1.5f},
     {"intro_slides", SCENE_LEAGUE_BATTLE_START, [] { meet(111001, 121014); }, 0.2f},
     {"winner", SCENE_LEAGUE_BATTLE_END, [] { honour("Emberhand"); }},
     {"winner_long", SCENE_LEAGUE_BATTLE_END, [] { honour("Bartholomew the Undaunted"); }},
     {"bets", SCENE_LEAGUE_BET_REWARDS,
      [] {
          comeToLeague(2);
          leagueState().bets = manyBets();
      }},
     {"bets_none", SCENE_LEAGUE_BET_REWARDS, [] { comeToLeague(1); }},
     {"prizes", SCENE_LEAGUE_REWARDS, [] { reach(6); }},
     {"prizes_none", SCENE_LEAGUE_REWARDS, [] { comeToLeague(6); }, 1,
      [] {
          // An empty list is sent as a reply, so the page shows its state after an answer without
          // awards, not the state of still waiting for one.
          AckLeagureAwardList none;
          hear([&](IEventObserver& screen) { screen.OnLeagueRewardInfoCallback(none); });
      }},
     {"prizes_taken", SCENE_LEAGUE_REWARDS, [] { reach(6); }, 1, takePrize},
     {"rules", SCENE_LEAGUE_REWARDS, [] { reach(2); }, 1,
      [] {
          fingers::tap(engine::Point{588, 1088});
      }}}};

}  // namespace
