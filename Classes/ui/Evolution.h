// What evolving makes of a hero, what it takes, and how much of that the player has.
#pragma once

#include "share/include/CardConfig.h"
#include "share/include/EvolveFormula.h"

struct Evolution {
    struct Cards {
        CardLimited wanted;
        std::vector<std::uint32_t> found;  // what the server would use up
    };
    // Rows of the table, only for the moment; null where it has none.
    const S_CardConfig *now = nullptr, *next = nullptr;
    int nextStar = 1;
    bool isLast = false;  // it stays as it is
    int price = 0;
    std::vector<Cards> cards;
    std::vector<ItemLimited> items;
    EvolveReason reason = EVOLVE_POSSIBLE;
};

Evolution evolutionOf(const CardData& card);
