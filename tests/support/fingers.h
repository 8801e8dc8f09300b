// What a player's finger does, on a clock stepped by hand.
#pragma once

#include <algorithm>
#include <vector>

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

// A second tap that comes by itself.
inline void tapAtOnce(engine::Point point) {
    down(point);
    frame();
    up(point);
    frame();
}
// Looks at what is there, and that takes a moment.
inline void look() {
    engine::director().touches().pictureShown(engine::steadySeconds());
    engine::advanceClock(0.4);
}
inline void tap(engine::Point point) {
    look();
    tapAtOnce(point);
}
inline void tap(const engine::Node& node) {
    tap(centreOf(node));
}

// Moves evenly along the path's points in `seconds`; the finger rests at the end unless it throws.
using Path = std::vector<engine::Point>;
inline void drag(const Path& path, double seconds = 0.2, bool throws = false) {
    down(path.front());
    const int legs = static_cast<int>(path.size()) - 1;
    const int steps = std::max(1, static_cast<int>(seconds * 60 / legs));
    for (int leg = 0; leg < legs; ++leg)
        for (int i = 1; i <= steps; ++i) {
            frame();
            const float part = static_cast<float>(i) / static_cast<float>(steps);
            move(path[leg] + (path[leg + 1] - path[leg]) * part);
        }
    frame();
    for (int i = 0; i < 6 && !throws; ++i)
        frame();
    up(path.back());
    frame();
}
inline void drag(engine::Point from, engine::Point to, double seconds = 0.2) {
    drag(Path{from, to}, seconds);
}
// Lifts while it still moves.
inline void fling(engine::Point from, engine::Point to, double seconds = 0.1) {
    drag(Path{from, to}, seconds, true);
}

}  // namespace fingers
