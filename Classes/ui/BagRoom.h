// Battles bring cards and equipment, so nobody goes to one with a full bag. The player is told, and may have
// a larger one or empty it.
//     if (isEquipBagFull(*this) || isCardBagFull(*this))
//         return;
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"

// What comes takes so many places.
struct Room {
    std::size_t cards = 0, equips = 0;
};
// True when so many more have no room; then the player is told, if need be in other words, and asked what to
// do, over the screen.
bool lacksRoom(Node& screen, const Room& needed, const char* words = nullptr);
bool isCardBagFull(Node& screen, std::size_t more = 1, const char* words = nullptr);
bool isEquipBagFull(Node& screen, std::size_t more = 1, const char* words = nullptr);

// Whether he can still buy a larger one.
bool canCardBagGrow();
bool canEquipBagGrow();
// Asks whether he wants one for gems. `refresh` is called when that was refused, or its answer lost.
void offerCardRoom(Node& screen, std::function<void()> refresh = {});
void offerEquipRoom(Node& screen, std::function<void()> refresh = {});
// What the next extension costs, in gems.
int priceOfCardRoom();
int priceOfEquipRoom();
