// Takes costs from players and looks up what they own. An answer computes a cost by the game's tables and
// formulas, takes all of it or nothing, and gives what was paid for:
//
//     Cost cost{.gold = compute_evolve_cost(quality, star, false)};
//     if (const Lack lack = take(player, cost); lack != Lack::nothing)
//         return session.refuse(codeFor(lack));
//     const Gains gains = world.give(player, {{.kind = giftItems, .configId = 40, .count = 12}});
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
    std::vector<std::uint32_t> cards, equips;  // ids; they are used up
};

enum class Lack { nothing, gold, gems, honor, friendPoints, power, items, cards, equips };

// Returns the first part of the cost that the player lacks. A card or equipment named twice counts as
// lacking.
Lack lackOf(const Player& player, const Cost& cost);
// Takes the whole cost, or nothing if a part is lacking. Cards and equipment are also removed from the teams.
Lack take(Player& player, const Cost& cost);
// Adds to a balance, up to the largest number that it can hold.
void earn(std::int32_t& balance, long long count);
// Adds power up to the player's maximum. Returns how much was added.
int gainPower(Player& player, int points);
inline ErrorNo::Code codeFor(Lack lack) {
    return lack == Lack::gems ? tooFewGems : refused;
}

// --- counts of items
// The player's counts of the items named in `kinds`.
std::vector<ItemData> countsOf(const Player& player, const std::vector<ItemData>& kinds);
int countOf(const Player& player, int itemId);

// --- possessions and their use
CardData* findCard(Player& player, std::uint32_t cardId);  // null if it isn't the player's
EquipData* findEquip(Player& player, std::uint32_t equipId);
bool isInTeam(const Player& player, std::uint32_t cardId);
bool isWorn(const Player& player, std::uint32_t equipId);
bool hasRoomForCards(const Player& player, std::size_t more);
bool hasRoomForEquips(const Player& player, std::size_t more);

// The cards that fight in the camp war. Until it ends they can't be sold or used up.
struct CampWarCards {
    std::set<std::uint32_t> ids;
    std::int64_t until = std::numeric_limits<std::int64_t>::max();
    static constexpr const char* kName = "camp war cards";
    static bool fields(auto& io, auto& record) { return io(record.ids, record.until); }
};
bool fightsInCampWar(Player& player, const std::vector<std::uint32_t>& cardIds);

// --- cards
const S_CardConfig* kindOf(const CardData& card);  // null when the table lacks the card
bool isHero(int cardConfigId);                     // false for monsters
// Sets a card's experience, and the level and life that follow from it.
void grow(CardData& card, std::uint32_t experience);
