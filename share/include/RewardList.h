// Rewards written as pairs of an id and a count: "1001,2;1002,1".
#pragma once

#include <string_view>
#include <vector>

#include "share/include/CardRecords.h"

// Leaves out parts that are no pair. `allPairs` tells whether every part was a pair.
std::vector<ItemData> parseRewards(std::string_view text, bool* allPairs = nullptr);
