// What a draw has brought, as pictures; and what it was when its answer is lost.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/node.h"

// What the player owned before a draw whose answer may be lost. What he owns more after the new login has
// been drawn: `findDraw` leaves it in `drawState()`, and says whether there is anything.
struct Belongings {
    Belongings();
    std::vector<std::uint32_t> cards, equips;  // ids, ascending
    std::map<std::int32_t, int> items;
};
bool findDraw(const Belongings& before);

struct DrawnThing {
    Ref<Node> picture;  // a whole card, or a small icon
    std::string name;
    bool isCard = false, isRare = false;
};
// In the order of `drawState()`: cards, items, equipment. What the tables don't know is left out.
std::vector<DrawnThing> drawnThings();
