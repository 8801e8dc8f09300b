// What a draw has brought, as pictures.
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
// In the order of `drawState()`: cards, items, equipment. What the tables don't know is left out.
std::vector<DrawnThing> drawnThings();
