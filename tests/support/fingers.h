// Simulates a player's fingers (taps, drags, flings) on a clock that tests step by hand.
#pragma once

#include <algorithm>
#include <functional>
#include <random>
#include <string_view>
#include <vector>

#include "engine/base/clock.h"
#include "engine/control_button.h"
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

// The centre of a node, in window points.
inline engine::Point centreOf(const engine::Node& node) {
    return node.toWorld(engine::Rect(engine::Point{}, node.contentSize()).centre());
}

// The part of a node that neither the window's edge nor the clipping of a parent cuts off.
inline engine::Rect seenOf(const engine::Node& node) {
    const auto placeOf = [](const engine::Node& space, const engine::Rect& rect) {
        return space.toWorld().apply(rect);
    };
    engine::Rect seen = placeOf(node, {engine::Point{}, node.contentSize()});
    seen = seen.intersection({engine::Point{}, engine::director().designSize()});
    for (const engine::Node* around = node.parent(); around; around = around->parent())
        if (around->clips())
            seen = seen.intersection(placeOf(*around, around->clip()));
    return seen;
}
// Whether a visible button that doesn't contain `node` would take a touch at this place.
inline bool isOnAnother(engine::Point place, const engine::Node& node) {
    return std::ranges::any_of(engine::director().touches().handlersAt(place), [&](const auto& other) {
        const auto* const button = dynamic_cast<const engine::ControlButton*>(other.get());
        for (const engine::Node* at = &node; at && button; at = at->parent())
            if (at == button)
                return false;
        return button && button->wantsTouches() && seenOf(*button).contains(place);
    });
}
// Taps hit a random point of a node, as thumbs do. The test's name is the seed: each run taps the same
// points.
inline std::minstd_rand dice;
inline void begin(std::string_view test) {
    dice.seed(static_cast<unsigned>(std::hash<std::string_view>{}(test)));
}
inline engine::Point somewhereIn(const engine::Rect& seen) {
    std::uniform_real_distribution<float> part(0.02f, 0.98f);
    const float x = part(dice), y = part(dice);
    return seen.corner() + engine::Point{seen.width * x, seen.height * y};
}
inline engine::Point somewhereOn(const engine::Node& node) {
    const engine::Rect seen = seenOf(node);
    for (int i = 0; i < 30; ++i)
        if (const engine::Point place = somewhereIn(seen); !isOnAnother(place, node))
            return place;
    return seen.centre();
}

// Taps within two frames, without a look at the screen first, like an accidental second tap.
inline void tapAtOnce(engine::Point point) {
    down(point);
    frame();
    up(point);
    frame();
}
// A player looks at the screen for 0.4 s before he taps. If `haste` isn't 0, he taps `haste` nodes a second.
inline int haste = 0;
inline void look() {
    constexpr int kTap = 7;  // frames that a tap on a node takes
    if (haste > 0) {
        for (int i = kTap; i < 60 / haste; ++i)
            frame();
        return;
    }
    engine::director().touches().pictureShown(engine::steadySeconds());
    engine::advanceClock(0.4);
}
inline void tap(engine::Point point) {
    look();
    tapAtOnce(point);
}
// A thumb touches a random point of the node, stays for 100 ms and rolls a few points aside.
inline void tap(const engine::Node& node) {
    constexpr int kFrames = 6;
    look();
    const engine::Point place = somewhereOn(node), rolled = place + engine::Point{3, -4};
    down(place);
    for (int i = 0; i < kFrames; ++i) {
        frame();
        move(place + (rolled - place) * (static_cast<float>(i + 1) / kFrames));
    }
    up(rolled);
    frame();
}

// A finger drags along `path` for about `seconds` and rests at its end before it lifts, unless `throws`.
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
// Lifts the finger while it still moves, so that a list goes on scrolling.
inline void fling(engine::Point from, engine::Point to, double seconds = 0.1) {
    drag(Path{from, to}, seconds, true);
}

}  // namespace fingers
