// The ways from a card to its details and to its training.
#pragma once

#include <cstdint>

// When the head of one of the player's cards is tapped.
void openMyCard(std::uint32_t cardId);

// A card below a certain level is told to fight a little more first.
void trainCard(std::uint32_t cardId);
