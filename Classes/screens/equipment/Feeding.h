// Which equipment may be fed to other equipment, and what that brings.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "share/include/CardRecords.h"

using Pieces = std::set<std::uint32_t>;

// Worst first: neither the eater itself nor what heroes wear.
IdList piecesToFeed(std::uint32_t eater);
// The worst of them, which nobody will miss, and no more than lead to the top level.
Pieces worstPieces(std::uint32_t eater);
// Without what has gone or has been put on meanwhile.
Pieces stillToFeed(std::uint32_t eater, const Pieces& chosen);

int experienceOf(const Pieces& pieces);
int priceOfFeeding(std::uint32_t eater, std::size_t count);
int experienceMissing(const EquipData& equip);  // to its top level
