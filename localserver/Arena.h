// The arena's rules: who stands where, what a fight there changes, and what a player keeps of it.
#pragma once

#include <cstdint>
#include <vector>

#include "localserver/Answers.h"

struct ArenaRecord {
    struct Report {
        std::uint32_t enemyId = 0;
        PvpWarReportData data;
        static bool fields(auto& io, auto& record) { return io(record.enemyId, record.data); }
    };
    std::vector<Report> reports;  // the latest first
    std::int64_t shieldUntil = 0;
    bool hasRival = false;     // another one costs gold
    int toldPrice = 0;         // of the next one
    bool wasAttacked = false;  // and hasn't heard of his new points
    int rewardedSeason = -1;   // the last one that he has been paid for; -1: he has never been here
    std::int64_t day = -1;     // of his last visit
    int refills = 0;           // of his swords today
    // How he stood when the last season ended: that is what it pays.
    int endScore = 0, endPlace = 0;
    std::uint32_t rivalId = 0;  // whom the last search has found
    bool isRivalMet = false;    // and fought: once, however it ended
    static constexpr const char* kName = "arena";
    static bool fields(auto& io, auto& record) {
        return io(record.reports, record.shieldUntil, record.hasRival, record.toldPrice, record.wasAttacked,
                  record.rewardedSeason, record.day, record.refills, record.endScore, record.endPlace,
                  record.rivalId, record.isRivalMet);
    }
};
inline ArenaRecord& arenaOf(Player& player) {
    return player.own.of<ArenaRecord>();
}

struct ArenaSeason {  // that goes on
    int number = -1;
    static constexpr const char* kName = "arena season";
    static bool fields(auto& io, auto& record) { return io(record.number); }
};

// What a season brings whoever ends it with so many points, in that place.
struct SeasonReward {
    int gold = 0, gems = 0, pieces = 0, books = 0;
    std::vector<MailAccessoryCell> things() const;  // pieces and books one by one
};
SeasonReward rewardFor(int score, int place);

// The best first.
std::vector<Player*> arenaRanking(World& world);
int arenaRank(World& world, const Player& player);  // from 0

// Once a season has ended, nothing that happens later changes what it pays. Call it before points change. The
// season before that pays by letter whoever has left its chest closed.
void closeSeason(World& world);

// How many points a victory brings him, or a defeat takes; and the gold, before the bonus for stars.
int scoreChange(const Player& player, const Player& enemy, bool won);
int goldFor(const Player& player, const Player& enemy, bool won);

// Before a battle: its result is shown as a change of the points that the player knows.
void tellPoints(Session& session);

// Fights, and gives both what follows from it: points, gold and spoils, reports, the shield for who was
// beaten.
BattleProgress fightInArena(World& world, Player& attacker, const std::vector<std::uint32_t>& formation,
                            Player& defender);
