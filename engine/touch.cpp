// Turns the window's raw events into touches and offers them to the nodes.
#include "engine/touch.h"

#include <algorithm>
#include <cmath>

#include "engine/director.h"

namespace engine {
namespace {

// Follows each finger from its press to its lifting and tells the nodes that claim it. fingerDown
// offers a touch to the handlers in the order of handlersAt, and those that accept become its
// claimers. fingerMove only records places; deliverMoves turns them into one move per frame, then
// informs the general listeners and empties their lists. fingerUp and cancelAll end a touch.
// Handlers can cancel touches or change the nodes during a call, so the code looks fingers up
// again after calling them.
constexpr float kDeadZone = 10;       // points, a millimetre on a phone; lists and refused taps use `kRoll`
constexpr double kRested = 0.05;      // seconds without movement, after which the finger's speed is 0
constexpr double kRemembered = 0.08;  // seconds over which the finger's speed is measured

// Looks only below the node: a modal node that listens just to block touches doesn't count as a
// control itself.
bool holdsControls(const Node& node) {
    return std::ranges::any_of(node.children(), [](const Ref<Node>& child) {
        return child->listensToTouches() || holdsControls(*child);
    });
}

// Collects the listening nodes of a tree in drawing order, without covered nodes. With `point`, also without
// nodes that are cropped there. With `inSight`, also the nodes under a modal node without controls, such as a
// spinner: it takes the touches, but the player sees what it covers.
struct Reach {
    std::vector<Node*>& found;
    const Point* point = nullptr;
    bool inSight = false;
    bool isSealed = false;  // a node that covers all was found: only modal nodes may follow

    // Visits a node before its children, so later entries are drawn above earlier ones. A modal
    // node discards what was found so far, its own ancestors included.
    void collect(Node& node) {
        const bool isCover = node.isModal() && (!inSight || holdsControls(node));
        if (isCover) {
            found.clear();
            isSealed = false;
        }
        if (node.listensToTouches() && (!isSealed || node.isModal()))
            found.push_back(&node);
        // Cropping applies to the children only; the node itself has been added already.
        if (!point || !node.clips() || node.clip().contains(node.fromWorld(*point)))
            for (const Ref<Node>& child : node.children())
                collect(*child);
        // Set after the children, so that the covering node's own buttons are still collected.
        isSealed = isSealed || (isCover && node.coversAll());
    }
};

bool contains(const Node& outer, const Node* inner) {
    while (inner && inner != &outer)
        inner = inner->parent();
    // A node counts as containing itself; a null inner gives false.
    return inner != nullptr;
}

}  // namespace

void TouchDispatcher::remove(const Node* handler) {
    for (Finger& finger : m_fingers)
        for (Ref<Node>& claimer : finger.claimers)
            if (claimer.get() == handler)
                claimer = nullptr;
}

TouchDispatcher::Finger* TouchDispatcher::find(int finger) {
    for (Finger& known : m_fingers)
        if (known.touch->finger() == finger)
            return &known;
    return nullptr;
}

const Node* TouchDispatcher::claimerOf(int finger) const {
    for (const Finger& known : m_fingers)
        if (known.touch->finger() == finger)
            for (const Ref<Node>& claimer : known.claimers)
                if (claimer && claimer->swallowsTouches())
                    return claimer;
    return nullptr;
}

// Returns the handlers in the order in which they are asked. The references keep them alive while
// earlier handlers change the scene.
std::vector<Ref<Node>> TouchDispatcher::handlersAt(Point point) const {
    std::vector<Node*> reached;
    if (Node* const scene = director().sceneOnStage())
        Reach{reached, &point}.collect(*scene);
    std::vector<Ref<Node>> order(reached.begin(), reached.end());
    const Size window = director().designSize();
    // Beside the design area, only handlers exactly as large as that area are asked.
    if (!Rect(Point{}, window).contains(point))
        std::erase_if(order, [&](const Ref<Node>& handler) { return handler->contentSize() != window; });
    // Topmost first, then by touch number; the stable sort keeps the drawing order among equals.
    // Drawn as C (-1), A (0), B (0), the order becomes C, B, A.
    std::reverse(order.begin(), order.end());
    std::stable_sort(order.begin(), order.end(), [](const Ref<Node>& a, const Ref<Node>& b) {
        return a->touchNumber() < b->touchNumber();
    });
    // A modal node is asked after its own buttons and lists, whatever their numbers.
    for (std::size_t i = order.size(); i-- > 0;)
        if (const Ref<Node> box = order[i]; box->isModal())
            std::stable_partition(
                order.begin() + static_cast<std::ptrdiff_t>(i), order.end(),
                [&](const Ref<Node>& other) { return other != box && contains(*box, other.get()); });
    return order;
}

void TouchDispatcher::pictureShown(double now) {
    m_inSight.clear();
    Node* const scene = director().sceneOnStage();
    if (scene)
        Reach{.found = m_inSight, .inSight = true}.collect(*scene);
    // Rebuilt from the scene on each call, because these are plain pointers that don't keep the
    // nodes alive.
    std::erase_if(m_inSight, [](const Node* control) { return !control->wantsTouches(); });
    m_taps.pictureShown(scene, m_inSight, now);
}

// --- fingers

void TouchDispatcher::fingerDown(int finger, Point point, double now) {
    if (find(finger))
        return;
    // Noted before the checks below, so m_taps also hears of touches that are then ignored.
    const bool isTap = m_taps.noteTap(point, now);
    if (m_ignoresTouches || director().isChangingScene())
        return;
    // A press that isn't accepted as a tap is tracked all the same, marked as refused. report
    // offers it to the nodes once it has moved far enough.
    m_fingers.push_back({create<Touch>(finger, point), {}, {{now, point}}, !isTap});
    m_began.push_back(m_fingers.back().touch);
    if (isTap)
        offer(m_fingers.back());
}

// Sets what `current()` returns, and restores it at the end: a handler may cause another touch to be handled.
struct TouchDispatcher::Handling {
    Handling(TouchDispatcher& dispatcher, const Touch* touch)
        : touches(dispatcher), before(std::exchange(dispatcher.m_current, touch)) {}
    ~Handling() { touches.m_current = before; }
    TouchDispatcher& touches;
    const Touch* const before;
};

// Runs when a finger goes down and again when a refused touch starts to move. The argument may
// dangle after the first handler's call, so the touch is held here and the finger is found by
// number each time.
void TouchDispatcher::offer(Finger& down) {
    const Ref<Touch> touch = down.touch;
    const Handling handling(*this, touch);
    const bool isTap = !touch->m_moved;
    std::vector<Node*> swallowers;
    for (const Ref<Node>& handler : handlersAt(touch->point())) {
        // A handler that was asked earlier may have cancelled the touch.
        Finger* finger = find(touch->finger());
        // The number alone isn't enough, as it may belong to a newer touch by now.
        if (!finger || finger->touch != touch)
            break;
        if (!handler->listensToTouches() || !handler->isOnStage() || !handler->wantsTouches() ||
            std::ranges::find(finger->claimers, handler) != finger->claimers.end())
            continue;
        // Once a node has swallowed the touch, others that swallow get nothing. A node that
        // doesn't swallow still hears it if it contains the swallower and has the same number or
        // is a list. So a list can scroll although the finger went down on its button.
        const bool hidden = std::any_of(swallowers.begin(), swallowers.end(), [&](const Node* claimer) {
            return handler->swallowsTouches() || !contains(*handler, claimer) ||
                   (handler->touchNumber() != claimer->touchNumber() && !handler->isList());
        });
        if (hidden)
            continue;
        // A handler that the tap is not meant for doesn't get it. If it was hit, the touch becomes
        // refused, and a swallowing node or a list also ends the search, so that nothing behind it
        // is pressed instead.
        if (isTap && !m_taps.isMeantFor(*handler)) {
            if (!handler->isHit(*touch))
                continue;
            finger->isRefused = true;
            if (handler->swallowsTouches() || handler->isList())
                break;
            continue;
        }
        if (!handler->touchBegan(*touch))
            continue;
        if (handler->swallowsTouches()) {
            swallowers.push_back(handler);
            touch->m_lowestClaim = std::min(touch->m_lowestClaim, handler->touchNumber());
        }
        // touchBegan may have cancelled the touch or moved the fingers in memory, so the old
        // pointer can't be used.
        finger = find(touch->finger());
        const bool goesOn = finger && finger->touch == touch;
        const bool hearsMore = goesOn && handler->listensToTouches() && handler->isOnStage();
        if (goesOn)
            finger->claimers.push_back(hearsMore ? handler : nullptr);
        // The handler accepted the touch but will hear no more of it, so it is told at once and
        // isn't left in a pressed state.
        if (!hearsMore)
            handler->touchCancelled(*touch);
    }
}

void TouchDispatcher::deliver(int number, void (Node::*call)(Touch&)) {
    const Finger* finger = find(number);
    if (!finger)
        return;
    const Ref<Touch> touch = finger->touch;
    const Handling handling(*this, touch);
    // An index and a new lookup in each round, because a handler may change m_fingers or cancel
    // this touch.
    for (std::size_t i = 0;; ++i) {
        finger = find(number);  // handlers may cancel the touch
        if (!finger || finger->touch != touch || i >= finger->claimers.size())
            return;
        // The copied reference keeps the handler alive during its call, even if remove clears the
        // entry.
        if (const Ref<Node> handler = finger->claimers[i])
            (handler->*call)(*touch);
    }
}

// Takes the touch from claimers that can no longer be reached, for example under a new modal node.
// During a change of scenes, nothing counts as reached. No point is given, so a finger that has
// left a cropped area keeps its claimers.
void TouchDispatcher::cancelCovered(Finger& finger) {
    std::vector<Node*> reached;
    if (Node* const scene = director().sceneOnStage(); scene && !director().isChangingScene())
        Reach{reached}.collect(*scene);
    std::vector<Ref<Node>> covered;
    // Clears the entries before the first call, since a handler may change m_fingers and make the
    // argument invalid.
    for (Ref<Node>& claimer : finger.claimers)
        if (claimer && std::ranges::find(reached, claimer.get()) == reached.end())
            covered.push_back(std::exchange(claimer, nullptr));
    const Ref<Touch> touch = finger.touch;
    for (const Ref<Node>& claimer : covered)
        claimer->touchCancelled(*touch);
}

void TouchDispatcher::fingerMove(int number, Point point, double now) {
    Finger* const finger = find(number);
    // The way is never empty: it starts with the place of the press, and trimming keeps the latest
    // place.
    if (!finger || finger->way.back().point == point)
        return;
    auto& way = finger->way;
    way.push_back({now, point});
    const auto recent = std::find_if(
        way.begin(), way.end(), [now](const Finger::Place& place) { return place.at > now - kRemembered; });
    // With places at 0, 0.03, 0.06, 0.10 and 0.15 s, those after 0.07 are recent. 0.06 stays as
    // the older place, and the first two go.
    if (recent - way.begin() > 1)  // keeps one older place to measure from
        way.erase(way.begin(), recent - 1);
}

// Measures over `kRemembered` seconds: a single movement may be cut short by the end of a frame or by the
// finger's lifting.
Point TouchDispatcher::speedOf(const Finger& finger, double now) {
    const auto& way = finger.way;
    const Finger::Place last = way.back();
    if (!finger.touch->m_moved || now - last.at >= kRested)
        return {};
    Finger::Place first = way.front();
    const double from = last.at - kRemembered;
    if (first.at < from) {  // interpolate between the first two places
        // With 0.08 s ending at 0.15, the start is 0.07. Between x 10 at 0.06 and x 50 at 0.10,
        // part is 0.25 and x is 20. If the finger ends at x 100, its speed is 80 / 0.08 = 1000
        // points a second.
        const float part = static_cast<float>((from - first.at) / (way[1].at - first.at));
        first = {from, first.point + (way[1].point - first.point) * part};
    }
    const double seconds = last.at - first.at;
    // A single place, or places with the same time, give no interval to divide by.
    return seconds > 0 ? (last.point - first.point) * static_cast<float>(1 / seconds) : Point{};
}

// The finger has to be down: the result of find is used unchecked.
void TouchDispatcher::move(int number, Point previous, Point point) {
    Touch& touch = *find(number)->touch;
    touch.m_previous = previous;
    touch.m_point = point;
    if (std::find(m_moved.begin(), m_moved.end(), &touch) == m_moved.end())
        m_moved.push_back(&touch);
    deliver(number, &Node::touchMoved);
}

// Reports the way since the last frame as one move.
void TouchDispatcher::report(Finger& finger) {
    Touch& touch = *finger.touch;
    const Point latest = finger.way.back().point;
    Point from = touch.m_point;
    if (!touch.m_moved) {
        const Point way = latest - touch.m_start;
        const float far = std::max(std::fabs(way.x), std::fabs(way.y));
        const bool mayScroll = std::ranges::any_of(
            finger.claimers, [](const Ref<Node>& claimer) { return claimer && claimer->isList(); });
        // The larger of the two axis distances has to exceed this zone before the touch counts as
        // moved.
        const float zone = finger.isRefused || mayScroll ? Touch::kRoll : kDeadZone;
        if (far <= zone)
            return;
        touch.m_moved = true;
        // Started at x 100 and now at 125 with a zone of 10, the first move goes from 110 to 125.
        from = touch.m_start + way * (zone / far);  // so that a dragged node starts without a jump
        // The nodes that refused the tap are asked again, now for a moving touch, and before the
        // move is delivered so that new claimers receive it.
        if (std::exchange(finger.isRefused, false)) {
            const Ref<Touch> held(&touch);
            offer(finger);
            if (const Finger* const still = find(touch.finger()); !still || still->touch != held)
                return;
        }
    }
    if (latest != from)
        move(touch.finger(), from, latest);
}

void TouchDispatcher::fingerUp(int number, Point point, double now) {
    // The last place is recorded and reported first, so claimers get the remaining way before the
    // end. Claimers that this move has covered are then cancelled and don't hear touchEnded.
    fingerMove(number, point, now);
    if (Finger* finger = find(number))
        report(*finger);
    if (Finger* finger = find(number))
        cancelCovered(*finger);
    const Finger* finger = find(number);
    if (!finger)
        return;
    const Ref<Touch> touch = finger->touch;
    // What this finger has pressed acts now: if it orders something, the next answer is meant for it.
    const auto pressed = std::ranges::find_if(finger->claimers, [](const Ref<Node>& claimer) {
        return claimer && (claimer->swallowsTouches() || claimer->isList());
    });
    if (pressed != finger->claimers.end() && !(*pressed)->isModal())
        m_taps.pressed(**pressed);
    // The last move has been delivered, so the end itself carries no movement.
    touch->m_previous = touch->m_point;
    touch->m_speed = speedOf(*finger, now);
    deliver(number, &Node::touchEnded);
    if (!touch->isNearStart())
        m_taps.forget(touch->start());
    m_ended.push_back(touch);
    // Erased by touch, since the handlers may have changed the list and the pointer from before is
    // no longer reliable.
    std::erase_if(m_fingers, [&](const Finger& known) { return known.touch == touch; });
}

void TouchDispatcher::deliverMoves() {
    for (std::size_t i = 0; i < m_fingers.size(); ++i)
        report(m_fingers[i]);
    if (!m_listeners.empty() && !(m_began.empty() && m_moved.empty() && m_ended.empty())) {
        // A copy, because a listener may add or remove listeners during its call.
        const std::vector<Listener> listeners = m_listeners;
        for (const Listener& listener : listeners)
            if (listener.owner && listener.owner->isOnStage())
                listener.call(m_began, m_moved, m_ended);
    }
    // Emptied even without listeners, or the lists would grow and hold on to old touches.
    m_began.clear();
    m_moved.clear();
    m_ended.clear();
}

void TouchDispatcher::cancelAll() {
    m_taps.lookedAway();
    // Takes the first finger each time, as handlers may change the list. The touch is removed
    // after its claimers were told and stays in m_ended for the listeners.
    while (!m_fingers.empty()) {
        const Ref<Touch> touch = m_fingers.front().touch;
        deliver(touch->finger(), &Node::touchCancelled);
        m_ended.push_back(touch);
        std::erase_if(m_fingers, [&](const Finger& known) { return known.touch == touch; });
    }
}

void TouchDispatcher::listenToAll(Node* owner, AllTouches listener) {
    // An owner has one listener at most; a new one replaces it.
    stopListeningToAll(owner);
    m_listeners.push_back({owner, std::move(listener)});
}

void TouchDispatcher::stopListeningToAll(Node* owner) {
    // Also clears out entries whose owner has become null.
    std::erase_if(m_listeners,
                  [&](const Listener& known) { return !known.owner || known.owner.get() == owner; });
}

}  // namespace engine
