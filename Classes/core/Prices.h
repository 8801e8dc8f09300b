// Prices that grow with every purchase.
#pragma once

#include <algorithm>
#include <vector>

// Past the end of the list the last price stays; without a list nothing is asked for.
inline int priceAfter(const std::vector<int>& prices, int purchases) {
    if (prices.empty())
        return 0;
    return prices[std::min(static_cast<std::size_t>(std::max(0, purchases)), prices.size() - 1)];
}
