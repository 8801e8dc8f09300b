// The league: sixty-four players, of whom every round sends home one half. A season takes a week, by the
// tables, and the next one follows at once, so that something is always going on.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "localserver/World.h"

struct League {
    static constexpr int kPlayers = 64, kRounds = 6, kMostBets = 3;

    std::int64_t season = -1;  // counted from 1970
    int round = 0;             // that comes next; after the last one the champion is known
    std::vector<std::uint32_t> players;
    std::vector<LeagureBattle> battles;     // of all rounds so far and of the next; winners meet in pairs
    std::map<int, BattleProgress> records;  // of those that have been fought
    static constexpr const char* kName = "league";
    static bool fields(auto& io, auto& record) {
        return io(record.season, record.round, record.players, record.battles, record.records);
    }

    static std::int64_t seasonAt(std::int64_t moment);
    std::int64_t begins() const;
    std::int64_t nextRoundAt() const;  // or the next season
    const LeagureBattle* find(int battleId) const;
};

// What the league has for a player.
struct LeagueGuest {
    bool wasHereBefore = false;  // and finds something of last season
    std::vector<BetData> bets;
    std::vector<LeagureAward> awards;
    std::set<std::int64_t> seasons;  // that have given him one
    static constexpr const char* kName = "league guest";
    static bool fields(auto& io, auto& record) {
        return io(record.wasHereBefore, record.bets, record.awards, record.seasons);
    }
};

// As it is now: all battles that are due have been fought, their bets decided, and the awards given.
League& currentLeague(World& world);
LeagueGuest& guestOf(World& world, Player& player);
