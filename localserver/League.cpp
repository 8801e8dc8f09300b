// Begins the league's seasons, plays their rounds when they are due, and gives the awards.
#include "localserver/League.h"

#include <algorithm>

#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "localserver/WorldClock.h"
#include "share/include/LeagureRewardConfig.h"
#include "share/include/NameConfig.h"
#include "share/include/PvpConfig.h"

namespace {

// Nothing here runs on a timer: whoever asks through currentLeague or guestOf makes the overdue
// rounds happen first. begin seeds 64 players into 32 battles, and playRound fights one round,
// decides the bets on it and pairs the winners for the next, until the sixth round brings the
// awards. They share the one League kept in the world, while bets and awards lie with each player.
// A season lasts the configured number of hours, but at least 7.
std::int64_t seasonSeconds() {
    return 3600LL * std::max(League::kRounds + 1, PvpConfig::GetInstance()->GetLeagureInterval());
}

// --- a season's beginning

bool mayEnter(const Player& player) {
    return player.info.pvpScore > 0 && !defenceCards(player).empty();
}

// The best players of the arena, best first. Makes up players if there are too few.
std::vector<Player*> entrants(World& world) {
    // The shortage is counted once, before the loop: 60 eligible players make it add 4. A made-up
    // player must pass mayEnter and appear in arenaRanking, since resize would fill a gap with
    // null pointers.
    for (auto missing =
             League::kPlayers -
             std::ranges::count_if(world.players, mayEnter, &decltype(world.players)::value_type::second);
         missing > 0; --missing)
        world.addVeteran("", NameConfig::GetInstance()->GetCfgName());
    std::vector<Player*> best = arenaRanking(world);
    std::erase_if(best, [](const Player* player) { return !mayEnter(*player); });
    best.resize(League::kPlayers);
    return best;
}

void addBattle(League& league, std::uint32_t one, std::uint32_t other) {
    // 64 players need 32 + 16 + 8 + 4 + 2 + 1 = 63 battles, so the ids of two seasons don't
    // overlap: place 4 of season 3 gets 3 * 64 + 4 = 196.
    const auto place = static_cast<std::int64_t>(league.battles.size());
    league.battles.push_back({.battleId = static_cast<std::int32_t>(league.season * League::kPlayers + place),
                              .round = league.round,
                              .player1Id = static_cast<std::int32_t>(one),
                              .player2Id = static_cast<std::int32_t>(other)});
}

// Seeds the first round in eight groups of eight players: the groups are about equally strong, and the best
// two of a group can only meet in the group's final.
void begin(World& world, League& league, std::int64_t season) {
    constexpr std::size_t kGroups = 8;
    // The players of a group in the order of their battles; 0: the strongest.
    constexpr std::size_t kPlaces[] = {0, 7, 4, 3, 2, 5, 6, 1};
    league = {.season = season};
    for (const Player* const player : entrants(world))
        league.players.push_back(idOf(*player));
    // In group 0, players 0 and 56 meet, then 32 and 24, 16 and 40, 48 and 8. The group's best, 0
    // and 8, stand in its first and last battle and can't meet before the third round.
    for (std::size_t group = 0; group < kGroups; ++group)
        for (std::size_t i = 0; i < kGroups; i += 2)
            addBattle(league, league.players[kPlaces[i] * kGroups + group],
                      league.players[kPlaces[i + 1] * kGroups + group]);
}

// --- a round

BattleProgress fight(World& world, const LeagureBattle& battle) {
    const Player& left = *world.find(static_cast<std::uint32_t>(battle.player1Id));
    const Player& right = *world.find(static_cast<std::uint32_t>(battle.player2Id));
    BattleProgress record = playerBattle(left, fightersOfTeam(left, teamOf(left, TEAM_PVP)), &right);
    const auto face = [](const Player& player) {
        // The team is read when the battle is fought, so it may have changed since mayEnter
        // checked it; an empty one gives the face 0.
        const std::vector<CardData> team = defenceCards(player);
        return team.empty() ? 0 : team.front().configId;
    };
    record.left_name = left.info.name;
    record.right_name = right.info.name;
    record.left_config_id = face(left);
    record.right_config_id = face(right);
    return record;
}

void decideBets(World& world, const LeagureBattle& battle) {
    for (auto& [id, player] : world.players)
        for (BetData& bet : player.own.of<LeagueGuest>().bets)
            if (bet.battleId == battle.battleId && bet.result < 0)
                bet.result = bet.playerId == battle.winnerId;
}

// The award depends on the round reached, which is the number of battles won.
void giveAwards(World& world, const League& league) {
    for (const std::uint32_t id : league.players) {
        Player& player = *world.find(id);
        if (player.account.empty())
            continue;
        // A player who loses at once has 0 wins, the loser of the final 5 and the champion 6.
        const auto wins =
            std::ranges::count(league.battles, static_cast<std::int32_t>(id), &LeagureBattle::winnerId);
        const auto season = static_cast<std::int32_t>(league.season);
        player.own.of<LeagueGuest>().awards.push_back(
            {.season = season, .round = static_cast<std::int32_t>(wins), .awardId = season});
    }
}

// New battles are added only after the loop, as push_back could invalidate the iteration. Winners
// keep the order of their battles, which keeps the bracket: the first two meet, then the next two.
void playRound(World& world, League& league) {
    std::vector<std::uint32_t> winners;
    for (LeagureBattle& battle : league.battles) {
        if (battle.round != league.round)
            continue;
        const BattleProgress& record = league.records[battle.battleId] = fight(world, battle);
        battle.winnerId = static_cast<std::int32_t>(record.result.winner_id);
        decideBets(world, battle);
        winners.push_back(record.result.winner_id);
    }
    // Counted up before the pairing, because addBattle stamps each battle with league.round. The
    // final leaves a single winner, so no battle is added after it.
    ++league.round;
    for (std::size_t i = 0; i + 1 < winners.size(); i += 2)
        addBattle(league, winners[i], winners[i + 1]);
    if (league.round == League::kRounds)
        giveAwards(world, league);
}

}  // namespace

// Rounds down: if a season has 604800 seconds, moment 1000000 lies in season 1. Another configured
// interval renumbers the seasons.
std::int64_t League::seasonAt(std::int64_t moment) {
    return moment / seasonSeconds();
}

std::int64_t League::begins() const {
    return season * seasonSeconds();
}

std::int64_t League::nextRoundAt() const {
    return begins() + (round < kRounds ? CLeagureRewardConfig::GetInstance()->GetLeagureTimeByRound(round)
                                       : seasonSeconds());
}

// The pointer leads into battles and holds only until a battle is added or a season begins. An id
// of an earlier season gives null.
const LeagureBattle* League::find(int battleId) const {
    const auto battle = std::ranges::find(battles, battleId, &LeagureBattle::battleId);
    return battle == battles.end() ? nullptr : &*battle;
}

League& currentLeague(World& world) {
    League& league = world.own.of<League>();
    const std::int64_t now = worldSeconds(), season = League::seasonAt(now);
    // The old season's remaining rounds come first, since begin drops its battles and their bets
    // and awards would stay open. A new league has season -1 and nothing to finish. Seasons in
    // which nobody asked are skipped.
    if (league.season < season) {
        while (league.season >= 0 && league.round < League::kRounds)
            playRound(world, league);
        begin(world, league, season);
    }
    while (league.round < League::kRounds && league.nextRoundAt() <= now)
        playRound(world, league);
    return league;
}

LeagueGuest& guestOf(World& world, Player& player) {
    // Has to come first: it decides the bets on battles that are due before the loop looks for
    // open bets without a battle.
    const League& league = currentLeague(world);
    LeagueGuest& guest = player.own.of<LeagueGuest>();
    for (BetData& bet : guest.bets)
        if (bet.result < 0 && !league.find(bet.battleId))
            bet.result = 0;  // the bet's season is over without a result: the stake comes back
    return guest;
}
