// The controls as the player knows them: since when each has been in sight, where, and how it looks.
//
// To him one that looks the same at the same place is the same, also on the next page. Only the buttons of a
// box are new with each box, since it asks something else.
#pragma once

#include <vector>

#include "engine/node.h"

namespace engine {

// Points between two taps of one finger, or two places that are one to the player.
bool isSamePlace(Point a, Point b);

struct Sight {
    Sight(Node& control, double now);
    bool isSame(const Sight& other) const;
    bool isThere(const Sight& other) const { return isSame(other) && isSamePlace(middle, other.middle); }

    Weak<Node> control;
    std::size_t words = 0, look = 0;
    Point middle;
    double since, placed;  // the first picture that shows it, and there
};

class Eye {
public:
    // What the latest picture shows.
    void look(const std::vector<Node*>& controls, double now);
    // One that no picture has shown yet has been in sight since a time that never comes.
    Sight sightOf(Node& control) const;
    bool sees(const Sight& thing) const;

private:
    std::vector<Sight> m_sights, m_before;
};

}  // namespace engine
