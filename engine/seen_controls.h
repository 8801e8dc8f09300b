// What the player knows of the controls on screen: since when each has been visible, where, and how it looks.
//
// A button that looks the same at the same place counts as the same button, also on the next page. Only the
// buttons of a box are new with each box, since each box asks another question.
#pragma once

#include <vector>

#include "engine/node.h"

namespace engine {

// Whether two points are so close that taps or controls at them count as being at the same place.
bool isSamePlace(Point a, Point b);

struct SeenControl {
    SeenControl(Node& control, double now);
    bool isSame(const SeenControl& other) const;
    bool isUnmoved(const SeenControl& other) const {
        return isSame(other) && isSamePlace(middle, other.middle);
    }

    Weak<Node> control;
    std::size_t words = 0, look = 0;
    Point middle;
    double since, placed;  // since when the control has been shown, and since when at this place
};

class SeenControls {
public:
    // Call with the controls that the latest frame shows.
    void update(const std::vector<Node*>& controls, double now);
    // `since` is infinite for a control that the latest frame doesn't show.
    SeenControl find(Node& control) const;
    bool contains(const SeenControl& thing) const;

private:
    std::vector<SeenControl> m_controls, m_before;
};

}  // namespace engine
