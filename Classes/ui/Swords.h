// What the arena's pages and the formation share: the swords, of which each attack costs one, and the shield,
// which protects an attacked player for a while.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "Classes/net/records/PvpMessages.h"
#include "engine/label.h"

// Says that no sword is left, and offers to look for swords on the map or to refill them for gems.
void offerSwords(Node& screen, std::function<void()> refresh = {});
// Offers to refill the swords for gems, or says that the player already has as many as he can hold.
void refillSwords(Node& screen, std::function<void()> refresh = {});

// Shows how long the player is protected; hides `sign` and `time` if he isn't. To be called every second.
void showShield(Node* sign, Label* time);
