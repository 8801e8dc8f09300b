// Touches and who gets them.
//
// Handlers are asked by number, lower first. Among equal numbers the one later in the tree comes first: a
// child before its parent, a cover before what it covers; handlers outside the running scene come last,
// newest first. Hidden or switched-off controls, menus and lists are not asked, nor is anything
// below a clipping node when the touch begins outside its clip. Beside the design area only those are asked
// that fill it ("tap anywhere"). A claim by a swallowing handler hides the touch from all later ones, also
// when the handler has left meanwhile, except non-swallowing handlers that contain the claimer and have the
// same number or are lists.
//
// What lies on top is decided by the drawing order and by modal nodes alone: nothing that one is drawn over
// is asked, and while one covers all, nothing is but itself, what it holds, and modal nodes drawn later.
// Numbers only rank those that are left, and a modal node comes after what it holds.
//
// Who is covered while a finger is down, or leaves with his scene, hears of a cancelled touch.
//
// Nobody presses what he can't have seen: a control takes taps 0.2 s after the first picture that shows it,
// and 0.35 s after it has come to where he has just tapped. What looks the same at the same place is the same
// to him, also on the next page (`sight.h`): it takes one tap after the other, however quick. Only two within
// 0.12 s are one, by a thumb that trembles.
//
// Whoever taps on and on to get further pays for nothing. A button that costs something takes no tap as long
// as he goes on, without a pause of 0.8 s, at a place where he has begun before it came.
//
// A drag is no tap: it is served as soon as it has gone further than a thumb rolls.
#pragma once

#include <climits>
#include <functional>
#include <memory>
#include <vector>

#include "engine/node.h"

namespace engine {

// One finger from begin to end. It can be held and read later.
class Touch : public Object {
public:
    Touch(int finger, Point start) : m_finger(finger), m_start(start), m_previous(start), m_point(start) {}

    int finger() const { return m_finger; }
    // Window points, and the same in a node's space.
    Point start() const { return m_start; }
    Point previous() const { return m_previous; }
    Point point() const { return m_point; }
    Point start(const Node& space) const { return space.fromWorld(m_start); }
    Point previous(const Node& space) const { return space.fromWorld(m_previous); }
    Point point(const Node& space) const { return space.fromWorld(m_point); }
    Point step() const { return m_point - m_previous; }
    // How fast the finger was when it lifted, in points a second; nothing when it had come to rest before.
    Point speed() const { return m_speed; }
    // True once it has left the dead zone around its start, 10 points or, on a list, a thumb's roll: it is no
    // tap any more. Its moves are told from there on.
    bool hasMoved() const { return m_moved; }
    // A thumb may roll further, and still press the button that it came down on.
    static constexpr float kRoll = 24;
    bool isNearStart() const { return (m_point - m_start).length() <= kRoll; }
    // Whether a control with a lower number has taken this touch: a list then scrolls but reports no tap.
    bool wasTakenBelow(int number) const { return m_lowestClaim < number; }

private:
    friend class TouchDispatcher;
    int m_finger;
    Point m_start, m_previous, m_point, m_speed;
    bool m_moved = false;
    int m_lowestClaim = INT_MAX;
};

// Turns the window's raw events into touches. Moves wait for the frame, so that a finger reports one move a
// frame.
class TouchDispatcher {
public:
    TouchDispatcher();
    ~TouchDispatcher();
    // Seconds in which nobody stops a thumb that taps.
    static constexpr double kSecondTap = 0.35;

    // --- raw events, in window points, with the steady time at which they came
    void fingerDown(int finger, Point point, double now);
    void fingerMove(int finger, Point point, double now);
    void fingerUp(int finger, Point point, double now);
    // Background, lost focus: every touch is cancelled.
    void cancelAll();
    // A scene swap: touches still held belong to nobody.
    void beginScene() { m_fingers.clear(); }
    // Touches that begin now are dropped (transitions).
    void setDeaf(bool deaf) { m_deaf = deaf; }
    // What the latest tap has asked for happens only now, though nothing looks different: its place rests.
    void somethingChanges();
    // A picture of all that has happened so far is on the display.
    void pictureShown(double now);
    // Whose doing it is, what happens just now; null: no touch's.
    const Touch* told() const { return m_told; }
    // Whom a touch at a point would be offered, first to last.
    std::vector<Ref<Node>> askInOrder(Point point) const;
    // Who has taken the touch of a finger that is down from all others; null when nobody has.
    const Node* takerOf(int finger) const;

    // Delivers what came since the last frame.
    void deliverMoves();

    // --- handlers (called by Node)
    void add(Node* handler);
    void remove(Node* handler);

    // An all-touches listener gets the touches of a frame as lists and hides nothing.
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
        std::vector<Ref<Node>> claimers;  // null: has left meanwhile
        std::vector<Place> way;           // where the system has seen it lately
        bool isRefused = false;           // waits until it turns out to be a drag
    };
    struct Taps;
    struct Telling;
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

    std::vector<Node*> m_handlers;  // in order of registering
    std::vector<Finger> m_fingers;
    std::vector<Listener> m_listeners;
    Touches m_began, m_moved, m_ended;
    const std::unique_ptr<Taps> m_taps;
    bool m_deaf = false;
    const Touch* m_told = nullptr;  // to those who may have it
};

}  // namespace engine
