// What a hero becomes by evolving, what that takes, and how much of it the player has.
#pragma once

#include "share/include/CardConfig.h"
#include "share/include/EvolveFormula.h"

struct Evolution {
    struct Cards {
        CardLimited wanted;
        std::vector<std::uint32_t> found;  // the cards that the server would consume
    };
    // Rows of the card table; null if it lacks the card. Valid until the end of the frame (see `TableSet.h`).
    const S_CardConfig *now = nullptr, *next = nullptr;
    int nextStar = 1;
    bool isLast = false;  // there is no further evolution
    int price = 0;
    std::vector<Cards> cards;
    std::vector<ItemLimited> items;
    EvolveReason reason = EVOLVE_POSSIBLE;
};

Evolution evolutionOf(const CardData& card);
