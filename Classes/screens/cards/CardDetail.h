// Opens the details or the training of a card.
#pragma once

#include <cstdint>

// Opens the details of one of the player's cards.
void openMyCard(std::uint32_t cardId);

// Opens the training page, or shows a toast if the card can't be trained.
void trainCard(std::uint32_t cardId);
