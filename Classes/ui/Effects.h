// Movements and effects that several screens share.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/action.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Removes the node after so many seconds, in the next frame at the earliest.
void auto_remove_node(Node* node, float seconds);
// Fades in and out, a second each, for ever.
Ref<Action> blinking();
// Makes a frame pulse, to attract attention.
void pulse(Node& frame);
// Lets a finger point at `target` again and again. `fromAbove`: the finger moves down to the target, not up.
void pointAt(Sprite& finger, const Node& target, bool fromAbove = false);

// Writes `text` into the label `name`, and puts a dark plate behind the label.
void writeOnPlate(TextLabel& name, const std::string& text);

// Plays the entry `name` of the animation table at `place`.
void showAnimation(Node& screen, const std::string& name, Point place);

// Effects of things that fly into a target: `swallow` at each thing, `flight` on the way, `shine` at the end.
struct TakingIn {
    std::string swallow, flight, shine;  // names in the animation table
    float flightAfter = 0.4f;            // seconds
    std::function<void()> onFlight;      // called when the flight begins
    std::function<void()> onArrival;
};
void takeIn(Node& screen, const std::vector<Point>& from, Point to, TakingIn how);

// Two doors that shut over a screen and open again. Open doors are hidden.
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
