// Rewards written as pairs of an id and a count: "1001,2;1002,1".
#pragma once

#include <string_view>
#include <vector>

#include "share/include/CardRecords.h"

// Pieces that are no pair are left out; `allPairs` tells whether there were none of them.
std::vector<ItemData> parseRewards(std::string_view text, bool* allPairs = nullptr);
