// The arena's rules: the ranking, what a fight changes, the season's rewards, and each player's record.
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
    std::vector<Report> reports;  // newest first
    std::int64_t shieldUntil = 0;
    bool hasRival = false;        // the opponent that the last search has found wasn't fought yet
    std::int64_t rivalUntil = 0;  // until then, another search costs gold
    bool wasAttacked = false;     // an attack has changed the points since the last `sendPoints`
    int rewardedSeason = -1;      // up to this season no reward is due; -1: never visited the arena
    std::int64_t day = -1;        // the day of the last visit
    int refills = 0;              // sword refills today
    // The points and the place that decide the last season's reward.
    int endScore = 0, endPlace = 0;
    std::uint32_t rivalId = 0;  // the opponent that the last search has found
    static constexpr const char* kName = "arena";
    static bool fields(auto& io, auto& record) {
        // Fields are read by position. Old save files have a price in place of `rivalUntil`, a time long
        // past, and one more field, a bool: before adding a field, put an unused bool in that place.
        return io(record.reports, record.shieldUntil, record.hasRival, record.rivalUntil, record.wasAttacked,
                  record.rewardedSeason, record.day, record.refills, record.endScore, record.endPlace,
                  record.rivalId);
    }
};
inline ArenaRecord& arenaOf(Player& player) {
    return player.own.of<ArenaRecord>();
}

struct ArenaSeason {  // the season at the last `closeSeason`
    int number = -1;
    static constexpr const char* kName = "arena season";
    static bool fields(auto& io, auto& record) { return io(record.number); }
};

// A season's reward for a final score and place.
struct SeasonReward {
    int gold = 0, gems = 0, pieces = 0, books = 0;
    std::vector<MailAccessoryCell> things() const;  // gold, gems, each fragment and each book
};
SeasonReward rewardFor(int score, int place);

int shieldOf(Player& player);  // the seconds left of the player's shield

// All players, those with the most points first.
std::vector<Player*> arenaRanking(World& world);
int arenaRank(World& world, const Player& player);  // 0: the first place

// If a season has ended: sends the untaken rewards of the season before it by letter, then stores each
// player's final points and place. Must be called before points change.
void closeSeason(World& world);

// What a fight brings `player`: points, negative if he loses some; gold, without the bonus for stars.
int scoreChange(const Player& player, const Player& enemy, bool won);
int goldFor(const Player& player, const Player& enemy, bool won);

// Sends the player's profile if an attack has changed his points. Call it before a battle: the client shows
// the result as a change of the points that it knows.
void sendPoints(Session& session);

// Fights a battle and applies its results to both players: points, gold, spoils, reports and shields. An
// attack ends the attacker's own shield.
BattleProgress fightInArena(World& world, Player& attacker, const std::vector<std::uint32_t>& formation,
                            Player& defender);
