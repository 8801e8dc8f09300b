// The arena's swords, which attacks cost, and the shield, which protects an attacked player for a while:
// shared by the arena's pages and the formation.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "Classes/net/records/PvpMessages.h"
#include "engine/label.h"

// Says that no sword is left. The player can find some on the map, or refill them all for gems.
void offerSwords(Node& screen, std::function<void()> refresh = {});
// Offers to refill all swords for gems, unless none is missing.
void refillSwords(Node& screen, std::function<void()> refresh = {});

// Shows how long the player is protected; hides both parts if he isn't. To be called every second.
void showShield(Node* sign, Label* time);
