// Which equipment may be fed to other equipment, and what feeding brings and costs.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "share/include/CardRecords.h"

using Pieces = std::set<std::uint32_t>;

// The equipment that may be fed to this piece, worst first: not the piece itself, nor what heroes wear.
IdList piecesToFeed(std::uint32_t eater);
// Chooses up to five pieces of low quality, the worst first, until `eater` can reach its highest level.
Pieces worstPieces(std::uint32_t eater);

int experienceOf(const Pieces& pieces);
int priceOfFeeding(std::uint32_t eater, std::size_t count);
int experienceMissing(const EquipData& equip);  // up to its highest level
