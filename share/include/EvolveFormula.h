// Decides whether a card can evolve, and which cards it would consume. The local server uses it too.
#pragma once

#include <cstdint>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/EvolveConfig.h"

enum EvolveReason {
    EVOLVE_POSSIBLE = 0,
    EVOLVE_LEVEL_TOO_LOW = 1,
    EVOLVE_GOLD_TOO_LOW = 2,
    EVOLVE_CARDS_MISSING = 3,
    EVOLVE_ITEMS_MISSING = 4,
};

// Takes the evolving card out of `cards`, so that it cannot serve as its own material. `cost` is only set if
// the card has reached its highest level.
bool check_for_evolve(int cardId, int configId, int quality, int star, int level, int gold,
                      std::vector<CardData>& cards, const std::vector<ItemData>& items, int& cost,
                      int& reason);
// Does the same check as `check_for_evolve`, but leaves `cards` unchanged.
bool can_evolve(int cardId, int configId, int quality, int star, int level, int gold,
                const std::vector<CardData>& cards, const std::vector<ItemData>& items, int& cost,
                int& reason);

// Sets the requirement's `config_id` to that of the evolving hero, but with the quality that the requirement
// names: the second digit of a config id is the quality.
void GetEvolveCardConfigID(int configId, CardLimited& requirement);

bool DoesCardMatchPattern(const CardData& card, const CardLimited& requirement);
using CardChoice = std::vector<const CardData*>;
// Returns the matching card of the lowest level (the first of several), or the list's end if none matches.
CardChoice::const_iterator FindOneMatchedCard(const CardChoice& cards, const CardLimited& requirement);
// For each requirement, chooses cards and appends the list of their ids to `picked`. Never chooses the card
// with the id `evolving`. Returns whether enough cards were found.
bool FillCardsForPatterns(const std::vector<CardData>& cards, const std::vector<CardLimited>& requirements,
                          std::vector<std::vector<std::uint32_t>>& picked, std::uint32_t evolving = 0);

bool DoesItemMatchPattern(const ItemData& item, const ItemLimited& requirement);
// Whether the items satisfy each requirement by itself: one stack may count for several requirements.
bool FillItemsForPatterns(const std::vector<ItemData>& items, const std::vector<ItemLimited>& requirements);

// Part of the fixed interface, though the game doesn't call it: `check_for_evolve`.
