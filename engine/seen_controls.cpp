// Compares the controls of each frame with those of the frame before.
#include "engine/seen_controls.h"

#include <algorithm>
#include <limits>

#include "engine/control_button.h"
#include "engine/scroll_view.h"

namespace engine {

bool isSamePlace(Point a, Point b) {
    constexpr float kNear = 40;
    return (a - b).length() < kNear;
}

SeenControl::SeenControl(Node& control, double now)
    : control(&control),
      middle(control.toWorld(Rect(Point{}, control.contentSize()).centre())),
      since(now),
      placed(now) {
    // Other controls keep `look` 0, so `isSame` can match them only as the same object.
    if (const auto* const button = dynamic_cast<const ControlButton*>(&control)) {
        if (const Label* const title = button->titleLabel())
            words = title->look();
        if (const Node* const picture = button->background())
            look = picture->look();
    }
    for (const Node* node = &control; node; node = node->parent()) {
        // Once a surrounding list's arrangement changes, `words` differs, and `update` takes even
        // the same control for a new one.
        if (const auto* const list = node->isList() ? dynamic_cast<const ScrollView*>(node) : nullptr)
            words ^= list->arrangement();
        // With `look` 0, a button in a box can't inherit the times of a similar one in the box
        // before.
        if (node->isModal())
            look = 0;
    }
}

bool SeenControl::isSame(const SeenControl& other) const {
    // The test for null keeps two empty `control`s from matching; they may still match by look.
    return words == other.words && ((control && control == other.control) ||
                                    (look != 0 && look == other.look && isSamePlace(middle, other.middle)));
}

void SeenControls::update(const std::vector<Node*>& controls, double now) {
    std::swap(m_before, m_controls);
    m_controls.clear();
    for (Node* const control : controls) {
        SeenControl& sight = m_controls.emplace_back(*control, now);
        const auto before =
            std::ranges::find_if(m_before, [&](const SeenControl& known) { return known.isSame(sight); });
        if (before == m_before.end())
            continue;
        sight.since = before->since;
        if (before->isUnmoved(sight)) {
            // Keeping the old middle makes small steps add up: at 15 points a frame, a control is
            // 15, then 30 points away and keeps `placed`; at 45 it has left the place, and
            // `placed` starts again, while `since` stays.
            sight.middle = before->middle;
            sight.placed = before->placed;
        }
    }
}

SeenControl SeenControls::find(Node& control) const {
    const auto known =
        std::ranges::find_if(m_controls, [&](const SeenControl& sight) { return sight.control == &control; });
    // `placed` becomes infinite, too, so no finite time counts as after either.
    return known != m_controls.end() ? *known : SeenControl(control, std::numeric_limits<double>::infinity());
}

bool SeenControls::contains(const SeenControl& thing) const {
    // Also matches by look, so `thing` may stem from an earlier frame and its control may be gone.
    return std::ranges::any_of(m_controls, [&](const SeenControl& sight) { return sight.isUnmoved(thing); });
}

}  // namespace engine
