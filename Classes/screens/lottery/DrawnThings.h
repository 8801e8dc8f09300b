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
// The drawn things in the order of `drawState()`: cards, items, equipment. Unknown ids are left out.
std::vector<DrawnThing> drawnThings();
