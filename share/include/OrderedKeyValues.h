// Steps of a price or reward: the value of the greatest key that is not above the number asked for.
#pragma once

#include <utility>
#include <vector>

class OrderedKeyValues {
public:
    // Keys never fall: a pair with a lower key than the last one is refused.
    bool AddKeyValue(int key, int value);
    int BiggestMatch(int x) const;  // 0 below the first key

private:
    std::vector<std::pair<int, int>> m_steps;
};
