// Movements that several screens share.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/action.h"

// At the earliest with the next frame.
void auto_remove_node(Node* node, float seconds);
// In and out, a second each, for ever.
Ref<Action> blinking();
// A frame that asks to be looked at.
void pulse(Node& frame);
// The finger shows, again and again, where to press; `fromAbove` when there is no room below.
void pointAt(Node& finger, const Node& target, bool fromAbove = false);

// --- a card takes others in: they shrink where they are, fly to it as light, and it shines
void swallow(Node& screen, Point place);
void flyTo(Node& screen, Point from, Point to);
void absorb(Node& screen, Point place, bool levelRose);

// Two doors that shut over a screen and open again. Both are hidden while they are open.
class SlidingDoors {
public:
    struct Door {
        Ref<Node> node;
        Point shut, open;
    };
    SlidingDoors() = default;
    SlidingDoors(Door first, Door second);
    void shut(float seconds, std::function<void()> done = {});
    void open(float wait, float seconds, std::function<void()> done = {});

private:
    void move(float wait, float seconds, bool opens, std::function<void()> done);
    Door m_doors[2];
};
