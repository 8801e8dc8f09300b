// Turns players' teams into fighters, and computes battles between players.
#pragma once

#include <algorithm>
#include <set>

#include "localserver/World.h"
#include "localserver/battle/Fight.h"

using Team = std::vector<Combatant>;  // by slot

inline constexpr std::size_t kSlots = 9;

// A player's fights against players nearby.
struct Nearby {
    std::set<std::uint32_t> unbeaten;  // found by the last search, not beaten since: they may bring gold
    int paidToday = 0;                 // victories that brought gold
    static constexpr const char* kName = "nearby";
    static bool fields(auto& io, auto& record) { return io(record.unbeaten, record.paidToday); }
};

std::uint64_t randomSeed();
// The player's team of this type, or else any of his teams; null if he has none.
const OneTeam* teamOf(const Player& player, std::uint32_t type);
// The members of the team of this type, with their equipment, in the slots that `formation` gives them.
// Ids that aren't in the team, or come a second time, leave their slots empty.
Team fightersInFormation(const Player& player, const std::vector<std::uint32_t>& formation,
                         std::uint32_t type);
std::vector<std::uint32_t> formationOf(const OneTeam& team);  // card id by slot
Team fightersOfTeam(const Player& player, const OneTeam* members);

// Adds the attributes that a player's level and album give each of his heroes.
void addBonuses(const Player& player, Team& team);
// Computes a battle against the enemy's defence team. Changes neither player.
BattleProgress playerBattle(const Player& player, Team mine, const Player* enemy);

// The gold of a fight: 100 % for one star, 200 % for three. A defeat has no star and pays 100 %.
inline long long withStars(long long gold, const BattleResult& result) {
    return gold * (1 + std::max<int>(1, result.battle_star)) / 2;
}

// --- the defence team, as other players see it
// Card id by slot; 0 for an empty slot.
std::vector<std::uint32_t> defenceFormation(const Player& player);
std::vector<CardData> defenceCards(const Player& player);  // the leader first
std::uint32_t defencePower(const Player& player);  // with equipment, as the player's own client shows it
