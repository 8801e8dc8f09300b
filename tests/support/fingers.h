// What a player's finger does, on a clock stepped by hand.
#pragma once

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/director.h"

namespace fingers {

inline void down(engine::Point point, int finger = 0) {
    engine::director().touches().fingerDown(finger, point, engine::steadySeconds());
}
inline void move(engine::Point point, int finger = 0) {
    engine::director().touches().fingerMove(finger, point, engine::steadySeconds());
}
inline void up(engine::Point point, int finger = 0) {
    engine::director().touches().fingerUp(finger, point, engine::steadySeconds());
}
inline void frame() {
    engine::director().frame(1.0 / 60);
}

// Where a node stands in the window.
inline engine::Point centreOf(const engine::Node& node) {
    return node.toWorld(engine::Rect(engine::Point{}, node.contentSize()).centre());
}

inline void tap(engine::Point point) {
    down(point);
    frame();
    up(point);
    frame();
}
inline void tap(const engine::Node& node) {
    tap(centreOf(node));
}

// Moves evenly over `seconds`; the finger rests at the end unless it throws.
inline void drag(engine::Point from, engine::Point to, double seconds = 0.2, bool throws = false) {
    down(from);
    const int steps = std::max(1, static_cast<int>(seconds * 60));
    for (int i = 1; i <= steps; ++i) {
        frame();
        move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    }
    frame();
    for (int i = 0; i < 6 && !throws; ++i)
        frame();
    up(to);
    frame();
}

}  // namespace fingers
