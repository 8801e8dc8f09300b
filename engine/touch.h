// Touches, and the rules by which nodes get them.
//
// Handlers (nodes that listen to touches) are asked by number, lower first. Among equal numbers the one later
// in the tree comes first: a child before its parent, a cover before what it covers. Controls and lists are
// not asked while hidden or not `isTouchEnabled`, nor is anything inside a clipping node when the touch
// begins outside of its clip. Outside of the design area only handlers that fill it are asked ("tap
// anywhere"). A handler claims a touch by returning true from `touchBegan`. If it swallows touches, no later
// handler is asked, even if the claimer has left the stage meanwhile. Excepted are handlers that contain the
// claimer, don't swallow touches, and are lists or have the claimer's number.
//
// Whatever the numbers, no handler that is drawn under a modal node is asked. If the modal node `coversAll`,
// handlers drawn after its subtree aren't asked either, unless they are modal or inside a modal node. Numbers
// order the handlers that are left, but a modal node comes after its own subtree.
// A handler that is covered when the finger lifts gets `touchCancelled`. A new scene forgets held touches.
//
// A quick tap may hit what the player can't have seen yet: `quick_taps.h` has the rules by which it is
// refused. They don't apply to drags: a refused touch is offered again once the finger has moved `kRoll`.
#pragma once

#include <climits>
#include <functional>
#include <vector>

#include "engine/node.h"
#include "engine/quick_taps.h"

namespace engine {

// One finger from down to up. A `Touch` may be kept, and read after the finger has lifted.
class Touch : public Object {
public:
    Touch(int finger, Point start) : m_finger(finger), m_start(start), m_previous(start), m_point(start) {}

    int finger() const { return m_finger; }
    // The finger's places, in window points or in a node's space.
    Point start() const { return m_start; }
    Point previous() const { return m_previous; }
    Point point() const { return m_point; }
    Point start(const Node& space) const { return space.fromWorld(m_start); }
    Point previous(const Node& space) const { return space.fromWorld(m_previous); }
    Point point(const Node& space) const { return space.fromWorld(m_point); }
    Point step() const { return m_point - m_previous; }
    // The finger's speed when it lifted, in points a second; 0 for a tap or a finger at rest.
    Point speed() const { return m_speed; }
    // True once the finger has left the dead zone around its start: 10 points, or `kRoll` on a list and after
    // a refused tap. Moves are reported from there on.
    bool hasMoved() const { return m_moved; }
    // How far, in points, a thumb may roll and still press the button that it came down on.
    static constexpr float kRoll = 24;
    bool isNearStart() const { return (m_point - m_start).length() <= kRoll; }
    // Whether a swallowing handler with a lower number has claimed this touch: lists then report no tap.
    bool wasTakenBelow(int number) const { return m_lowestClaim < number; }

private:
    friend class TouchDispatcher;
    int m_finger;
    Point m_start, m_previous, m_point, m_speed;
    bool m_moved = false;
    int m_lowestClaim = INT_MAX;
};

// Turns the window's raw events into touches. Moves are collected until the frame, so that a finger reports
// one move a frame.
class TouchDispatcher {
public:
    // --- raw events, in window points, with the steady time at which they came
    void fingerDown(int finger, Point point, double now);
    void fingerMove(int finger, Point point, double now);
    void fingerUp(int finger, Point point, double now);
    // Cancels all touches, as when the window loses the focus. Afterwards all controls count as new.
    void cancelAll();
    // Forgets all touches: the new scene gets only touches that begin in it.
    void beginScene() { m_fingers.clear(); }
    // While set, new touches are ignored, as during transitions.
    void setIgnoresTouches(bool ignores) { m_ignoresTouches = ignores; }
    // Call when an order's answer changes the page: a burst of taps then orders once.
    void somethingChanges() { m_taps.orderAnswered(); }
    // Call when a frame is on the display: the player can see its controls from then on.
    void pictureShown(double now);
    // The touch that is being handled; null: none.
    const Touch* current() const { return m_current; }
    // The handlers at `point`, in the order in which they are asked; some may decline (`wantsTouches`).
    std::vector<Ref<Node>> handlersAt(Point point) const;
    // For tests: the first swallowing handler that has claimed a finger's touch; null: none.
    const Node* claimerOf(int finger) const;

    // Reports all moves since the last frame, and calls the listeners of `listenToAll`.
    void deliverMoves();

    // Called by a node that stops listening or leaves the stage: its touches end.
    void remove(const Node* handler);

    // Calls `listener` in each frame that has touches. It gets all of them, and hides none from the handlers.
    using Touches = std::vector<Ref<Touch>>;
    using AllTouches = std::function<void(const Touches& began, const Touches& moved, const Touches& ended)>;
    void listenToAll(Node* owner, AllTouches listener);
    void stopListeningToAll(Node* owner);

private:
    // One finger on the glass, from down to up.
    struct Finger {
        struct Place {
            double at;
            Point point;
        };
        Ref<Touch> touch;
        std::vector<Ref<Node>> claimers;  // null in place of a handler that gets no more calls
        std::vector<Place> way;           // the finger's latest places, as the system has reported them
        bool isRefused = false;           // a refused tap is offered again once it is a drag
    };
    struct Handling;
    struct Listener {
        Weak<Node> owner;
        AllTouches call;
    };
    Finger* find(int finger);
    void offer(Finger& finger);
    void move(int finger, Point previous, Point point);
    void report(Finger& finger);
    static Point speedOf(const Finger& finger, double now);
    void deliver(int finger, void (Node::*call)(Touch&));
    void cancelCovered(Finger& finger);

    std::vector<Finger> m_fingers;
    std::vector<Listener> m_listeners;
    Touches m_began, m_moved, m_ended;

    QuickTaps m_taps;
    std::vector<Node*> m_inSight;  // used by `pictureShown` alone, and kept to save allocations
    bool m_ignoresTouches = false;
    const Touch* m_current = nullptr;
};

}  // namespace engine
