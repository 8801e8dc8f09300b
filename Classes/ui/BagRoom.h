// Checks whether the bags have room for new cards and equipment. If not, the player can buy a larger bag, or
// sell or feed what he has. For instance, a player with a full bag can't climb the tower:
//     if (isEquipBagFull(*this) || isCardBagFull(*this))
//         return;
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"

// The free places that an action, such as a purchase, needs in each bag.
struct Room {
    std::size_t cards = 0, equips = 0;
};
// True if the bags lack the needed room. Then a box tells how many places are missing and offers ways to
// make room. `words`: the key of the text that follows the number; null: the usual text.
bool lacksRoom(Node& screen, const Room& needed, const char* words = nullptr);
bool isCardBagFull(Node& screen, std::size_t more = 1, const char* words = nullptr);  // `more`: places needed
bool isEquipBagFull(Node& screen, std::size_t more = 1, const char* words = nullptr);

// Whether a larger bag can still be bought.
bool canCardBagGrow();
bool canEquipBagGrow();
// Offers a larger bag for gems. `refresh` is called if the purchase was refused, or its answer lost.
void offerCardRoom(Node& screen, std::function<void()> refresh = {});
void offerEquipRoom(Node& screen, std::function<void()> refresh = {});
// The price of the next extension, in gems.
int priceOfCardRoom();
int priceOfEquipRoom();
