// Taps all buttons and list cells on a screen, for tests that look for crashes.
#pragma once

#include "engine/table_view.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"

namespace fingers {

// A point inside a list's cell, which has a position but no size.
inline engine::Point cornerOf(const engine::TableCell& cell) {
    return cell.toWorld(engine::Point{5, 5});
}

// Taps each button and list cell that is visible now, once.
inline void tapAll() {
    std::vector<engine::Point> places;
    sight::visit(*engine::director().runningScene(), [&places](engine::Node& node) {
        if (dynamic_cast<engine::ControlButton*>(&node))
            places.push_back(centreOf(node));
        else if (const auto* cell = dynamic_cast<engine::TableCell*>(&node))
            places.push_back(cornerOf(*cell));
    });
    for (const engine::Point place : places) {
        tap(place);
        for (int i = 0; i < 6; ++i)
            frame();
    }
}

}  // namespace fingers
