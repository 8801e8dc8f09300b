// The pictures and names of what the last draw brought.
#pragma once

#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/node.h"

struct DrawnThing {
    Ref<Node> picture;  // a whole card, or a small icon
    std::string name;
    bool isCard = false, isRare = false;
};
// In the order of `drawState()`: cards, items, equipment. Ids that the tables don't have are left out.
std::vector<DrawnThing> drawnThings();
