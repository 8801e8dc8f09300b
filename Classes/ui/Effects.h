// Movements that several screens share.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/action.h"
#include "engine/label.h"
#include "engine/sprite.h"

// At the earliest with the next frame.
void auto_remove_node(Node* node, float seconds);
// In and out, a second each, for ever.
Ref<Action> blinking();
// A frame that asks to be looked at.
void pulse(Node& frame);
// The finger shows, again and again, where to press; `fromAbove` when there is no room below.
void pointAt(Sprite& finger, const Node& target, bool fromAbove = false);

// A name under a small card stands on a dark ground.
void writeOnPlate(TextLabel& name, const std::string& text);

// An animation of the table at a place of the screen, until it is over.
void showAnimation(Node& screen, const std::string& name, Point place);

// Something takes others in: they shrink where they are, fly to it as light, and it shines.
struct TakingIn {
    std::string swallow, flight, shine;  // animations of the table
    float flightAfter = 0.4f;            // seconds
    std::function<void()> onFlight;      // the things have gone
    std::function<void()> onArrival;
};
void takeIn(Node& screen, const std::vector<Point>& from, Point to, TakingIn how);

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
