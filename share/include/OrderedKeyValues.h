// A price or reward that changes in steps. A step's value holds from its key until the next step's key.
#pragma once

#include <utility>
#include <vector>

class OrderedKeyValues {
public:
    // Adds a step. Returns false, and adds nothing, if the key is below the last step's key.
    bool AddKeyValue(int key, int value);
    int BiggestMatch(int x) const;  // the value of the step that `x` is in; 0 below the first key

private:
    std::vector<std::pair<int, int>> m_steps;
};
