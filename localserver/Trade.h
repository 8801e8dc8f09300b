// What things cost and what they bring. An answer works out both by the game's tables and formulas, takes the
// whole cost or nothing, and gives:
//
//     Cost cost{.gold = compute_evolve_cost(quality, star, false)};
//     if (const Lack lack = take(player, cost); lack != Lack::nothing)
//         return session.refuse(codeFor(lack));
//     const Gains gains = world.give(player, {{.kind = kItem, .configId = 40, .count = 12}});
#pragma once

#include <cstdint>
#include <limits>
#include <set>
#include <vector>

#include "localserver/World.h"
#include "share/include/CardConfig.h"

using enum ErrorNo::Code;

struct Cost {
    long long gold = 0, gems = 0, honor = 0, friendPoints = 0, power = 0;
    std::vector<ItemData> items;
    std::vector<std::uint32_t> cards, equips;  // these very ones are used up
};

enum class Lack { nothing, gold, gems, honor, friendPoints, power, items, cards, equips };

// The first thing of the cost that the player lacks. Nothing can be paid with twice.
Lack lackOf(const Player& player, const Cost& cost);
// Takes all of it, or nothing when something is lacking. What is used up leaves the teams.
Lack take(Player& player, const Cost& cost);
// Nobody has more than a balance can hold.
void earn(std::int32_t& balance, long long count);
// Nobody has more power than fits. Tells how much of it did.
int gainPower(Player& player, int points);
inline ErrorNo::Code codeFor(Lack lack) {
    return lack == Lack::gems ? tooFewGems : refused;
}

// --- what a reply tells afterwards
// How many of these kinds the player has now.
std::vector<ItemData> countsOf(const Player& player, const std::vector<ItemData>& kinds);
int countOf(const Player& player, int itemId);

// --- what is whose, and where it stands
CardData* findCard(Player& player, std::uint32_t cardId);  // null when he has none
EquipData* findEquip(Player& player, std::uint32_t equipId);
bool isInTeam(const Player& player, std::uint32_t cardId);
bool isWorn(const Player& player, std::uint32_t equipId);
bool hasRoomForCards(const Player& player, std::size_t more);
bool hasRoomForEquips(const Player& player, std::size_t more);

// The cards that fight in the camp war can't be given away meanwhile; the replies to that say so.
struct CampWarCards {
    std::set<std::uint32_t> ids;
    std::int64_t until = std::numeric_limits<std::int64_t>::max();
    static constexpr const char* kName = "camp war cards";
    static bool fields(auto& io, auto& record) { return io(record.ids, record.until); }
};
bool fightsInCampWar(Player& player, const std::vector<std::uint32_t>& cardIds);

// --- cards
const S_CardConfig* kindOf(const CardData& card);  // null when the table lacks it
bool isHero(int cardConfigId);                     // and no monster
// Level and life follow from experience, kind and star.
void grow(CardData& card, std::uint32_t experience);
