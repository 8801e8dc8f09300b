// Players' teams as they stand on the field, and battles between them.
#pragma once

#include <algorithm>
#include <set>

#include "localserver/World.h"
#include "localserver/battle/Fight.h"

using Team = std::vector<Combatant>;  // by slot

inline constexpr std::size_t kSlots = 9;

// Whom a look around has found, and who hasn't been beaten since.
struct Nearby {
    std::set<std::uint32_t> unbeaten;
    int paidToday = 0;  // victories
    static constexpr const char* kName = "nearby";
    static bool fields(auto& io, auto& record) { return io(record.unbeaten, record.paidToday); }
};

std::uint64_t anySeed();
// Another one of the player's when he has none of this type; null when he has none at all.
const OneTeam* teamOf(const Player& player, std::uint32_t type);
// The members of the team of this type as somebody has placed them, with what they wear there. Each comes
// once, and nobody else does.
Team fightersInFormation(const Player& player, const std::vector<std::uint32_t>& formation,
                         std::uint32_t type);
std::vector<std::uint32_t> formationOf(const OneTeam& team);  // a card's id for each slot
Team fightersOfTeam(const Player& player, const OneTeam* members);

// His level and his album back each of them in a battle.
void back(const Player& player, Team& team);
// Changes nobody; the record tells the player's profile as it is.
BattleProgress playerBattle(const Player& player, Team mine, const Player* enemy);

// Gold that a fight brings: one star is 100 %, three are 200 %; a defeat has none, and pays as one.
inline long long withStars(long long gold, const BattleResult& result) {
    return gold * (1 + std::max<int>(1, result.battle_star)) / 2;
}

// --- as others see it
// A card's id for each slot; 0 where nobody stands.
std::vector<std::uint32_t> defenceFormation(const Player& player);
std::vector<CardData> defenceCards(const Player& player);  // the leader first
std::uint32_t defencePower(const Player& player);  // with what they wear, as the player himself sees it
