// Rewards written as pairs of an id and a count: "1001,2;1002,1".
#pragma once

#include <string_view>
#include <vector>

#include "share/include/CardRecords.h"

// Leaves out parts that are no pair; `allPairs` becomes false if there were any.
std::vector<ItemData> parseRewards(std::string_view text, bool* allPairs = nullptr);
