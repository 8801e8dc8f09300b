// The league: a knockout tournament of 64 players. A season takes a week (`leagure_interval` in
// pvp.xml), and the next one follows at once.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "localserver/World.h"

struct League {
    static constexpr int kPlayers = 64, kRounds = 6, kMostBets = 3;

    std::int64_t season = -1;  // the season's number, counted from 1970; -1: none yet
    int round = 0;             // the next round to be fought; kRounds: the champion is known
    std::vector<std::uint32_t> players;
    std::vector<LeagureBattle> battles;     // of all rounds so far and of the next round
    std::map<int, BattleProgress> records;  // of the battles fought, by battle id
    static constexpr const char* kName = "league";
    static bool fields(auto& io, auto& record) {
        return io(record.season, record.round, record.players, record.battles, record.records);
    }

    static std::int64_t seasonAt(std::int64_t moment);
    std::int64_t begins() const;
    std::int64_t nextRoundAt() const;  // after the last round: when the next season begins
    const LeagureBattle* find(int battleId) const;
};

// A player's bets and awards in the league.
struct LeagueGuest {
    bool unused = false;  // old files have a value here
    std::vector<BetData> bets;
    std::vector<LeagureAward> awards;
    static constexpr const char* kName = "league guest";
    static bool fields(auto& io, auto& record) {  // old files have a fourth field, a set
        return io(record.unused, record.bets, record.awards);
    }
};

// Fights all battles that are due, decides their bets, gives the awards, and returns the league.
League& currentLeague(World& world);
LeagueGuest& guestOf(World& world, Player& player);
