// Breaks a card up into fragments, for `MyCardMenu` and `DecomposeMenu`.
#pragma once

#include <cstdint>
#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "share/include/CardRecords.h"

// The key of the text that says why a card can't be broken up; empty if it can.
std::string whyNotDecomposed(const CardData& card);
// Asks the player to confirm, with a warning for valuable cards, then sends the request. `refresh` redraws
// the list after a refusal or a lost answer.
void askToDecompose(Node& screen, std::uint32_t cardId, std::function<void()> refresh);
