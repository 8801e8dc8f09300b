// Tells the taps that a player means from those that hit what he can't have seen yet.
//
// - A control takes no taps in its first 0.2 s within reach, nor for 0.35 s if it has come under a thumb that
//   was already tapping there. The latter doesn't apply to a button such as "back" that was just pressed
//   there on the page before.
// - A control that pays at once, or does what the player would have to undo (`costsSomething`), ignores a
//   series of taps that began there before it came, until the player pauses for 0.8 s or presses another
//   button. If it was the last that he pressed, and something has only covered it, as a search's doors do, it
//   takes taps again 1.7 s after its return, even without a pause.
// - After the answer to an order, no button that pays takes taps for 0.2 s. The one that has ordered also
//   ignores quick taps, each within 0.35 s of the one before, until 1.7 s after the series' first answer: a
//   burst of taps orders once, and whoever taps on orders again and again.
// - Two taps at one place within 0.12 s count as one, since a thumb may tremble.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/node.h"

namespace engine {

class QuickTaps {
public:
    // A tap within so many seconds of another one may be the second half of a double tap.
    static constexpr double kSecondTap = 0.35;

    // Call for each tap, also for one that presses nothing, as while the page waits for an answer. Returns
    // false if it only repeats the one before, by a trembling thumb.
    bool noteTap(Point place, double now);
    // Call when the tap that began there has turned out to be a swipe.
    void forget(Point place);
    // Whether the latest tap is meant for this control.
    bool isMeantFor(const Node& control) const;
    void pressed(Node& control);
    // Call when the answer to the order that the pressed control has sent changes the page.
    void orderAnswered();
    // Call when a frame is on the display, with the controls that the player can see and press in it.
    void pictureShown(const Node* scene, const std::vector<Node*>& controls, double now);
    // All controls count as new: the player may have looked at a phone call.
    void lookedAway() { ++m_pictures; }

private:
    // Taps at one place, each soon after the one before.
    struct Series {
        Point place;  // moves slowly towards each tap, so that one tap far aside matters little
        double began, latest;
    };
    std::vector<Series> m_series;
    double m_seriesBegan = 0, m_tappedAt = 0;  // when the latest tap's series began, and when it came
    bool m_isQuick = false;                    // the latest tap came within `kSecondTap` of the one before

    std::uint64_t m_pictures = 1;  // numbers the pictures that the player has seen
    const Node* m_page = nullptr;  // the scene in the latest picture

    Weak<Node> m_pressed;  // the control pressed last
    std::size_t m_pressedLook = 0;
    Point m_pressedPlace;
    bool m_hasOrdered = false;                 // it has ordered something, and the answer is there
    double m_answered = 0, m_firstAnswer = 0;  // when the player saw the latest answer, and the series' first
};

}  // namespace engine
