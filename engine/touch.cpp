// Turns the window's raw events into touches and offers them to the nodes.
#include "engine/touch.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/control_button.h"
#include "engine/director.h"
#include "engine/seen_controls.h"

namespace engine {
namespace {

constexpr float kDeadZone = 10;       // points, a millimetre on a phone; lists and refused taps use `kRoll`
constexpr double kRested = 0.05;      // seconds without movement, after which the finger's speed is 0
constexpr double kRemembered = 0.08;  // seconds over which the finger's speed is measured
// All in seconds. `kTremble`: two deliberate taps are further apart. `kGlance`: a player needs this time to
// notice a new control. `kTapsOn`: a longer pause ends a series of taps. `kImpatient`: for so long after an
// order, quick taps at its place don't count. `kBurst`: the longest pause between two quick taps.
constexpr double kTremble = 0.12, kGlance = 0.2, kTapsOn = 0.8, kImpatient = 0.65, kBurst = 0.4;
constexpr double kNotYet = std::numeric_limits<double>::infinity(), kNever = -1000;

bool takesAll(const Node& node) {
    return node.isModal();
}

bool holdsControls(const Node& node) {
    return std::ranges::any_of(node.children(), [](const Ref<Node>& child) {
        return child->listensToTouches() || holdsControls(*child);
    });
}

// A modal node without controls, such as a spinner, takes the touches, but the player sees what it covers.
bool hidesAll(const Node& node) {
    return node.isModal() && holdsControls(node);
}

// Collects the listening nodes of a tree in drawing order, without covered nodes. With `point`, also without
// nodes that are cropped there.
struct Reach {
    std::vector<Node*>& found;
    bool (*covers)(const Node&) = takesAll;
    const Point* point = nullptr;
    bool isSealed = false;  // a node that covers all was found: only modal nodes may follow

    void collect(const Node& node) {
        const bool isCover = covers(node);
        if (isCover) {
            found.clear();
            isSealed = false;
        }
        if (node.listensToTouches() && (!isSealed || node.isModal()))
            found.push_back(const_cast<Node*>(&node));
        if (!point || !node.clips() || node.clip().contains(node.fromWorld(*point)))
            for (const Ref<Node>& child : node.children())
                collect(*child);
        isSealed = isSealed || (isCover && node.coversAll());
    }
};

bool contains(const Node& outer, const Node* inner) {
    while (inner && inner != &outer)
        inner = inner->parent();
    return inner != nullptr;
}

bool liesAt(const Node& handler, const Touch& touch) {
    const auto* const button = dynamic_cast<const ControlButton*>(&handler);
    return button ? button->isHit(touch)
                  : Rect(Point{}, handler.contentSize()).contains(touch.point(handler));
}

// Whether a tap on the node, or on a node that contains it, pays at once.
bool costsSomething(const Node* node) {
    while (node && !node->costsSomething())
        node = node->parent();
    return node != nullptr;
}

}  // namespace

// The controls that the player sees, and his latest taps.
struct TouchDispatcher::Taps {
    struct Tap {
        Point place;
        double began, at;  // when this tap's series began, and when this tap came
        std::optional<SeenControl> pressed;
        double pressedAt;
        double goneAt;  // when the first frame without `pressed`, or with its order's answer, was shown
        bool hasOrdered = false;  // an order that `pressed` sent was answered
        Rect button{};            // where `pressed` lies, if it is a button
        // Whether this tap has pressed `pressed`, not an earlier tap at the same place.
        bool isPress() const { return pressedAt == at; }
        // Whether `point` counts as this tap's place. If the tap has ordered something, the whole button
        // counts, since a hasty thumb wanders.
        bool isAt(Point point) const {
            return isSamePlace(point, place) || (hasOrdered && button.contains(point));
        }
        // For how many seconds after `goneAt` taps on `control` don't count.
        double restFor(const SeenControl& control) const;
    };
    const Tap* tapAt(Point place) const;
    bool trembles(Point place, double now) const;
    bool isMeant(Node& handler, Point place, double now) const;
    void remember(Point place, const std::optional<SeenControl>& pressed, double now);

    SeenControls seen;
    std::vector<Node*> inSight;  // the controls of the latest frame
    std::uint64_t changes = 0;   // `Node::changes()` at the latest frame; 0: check the controls again
    std::vector<Tap> latest;     // the last tap at each place
    double pressedAt = kNever;   // the time of the press that `somethingChanges` refers to
};

TouchDispatcher::TouchDispatcher() : m_taps(std::make_unique<Taps>()) {}
TouchDispatcher::~TouchDispatcher() = default;

void TouchDispatcher::add(Node* handler) {
    std::erase(m_handlers, handler);
    m_handlers.push_back(handler);
}

void TouchDispatcher::remove(Node* handler) {
    std::erase(m_handlers, handler);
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

std::vector<Ref<Node>> TouchDispatcher::handlersAt(Point point) const {
    std::vector<Ref<Node>> order;
    const Node* scene = director().sceneOnStage();
    for (Node* handler : m_handlers)  // handlers outside of the scene come last: the order is reversed below
        if (!scene || !contains(*scene, handler))
            order.push_back(handler);
    if (scene) {
        std::vector<Node*> reached;
        Reach{reached, takesAll, &point}.collect(*scene);
        order.insert(order.end(), reached.begin(), reached.end());
    }
    const Size window = director().designSize();
    if (!Rect(Point{}, window).contains(point))
        std::erase_if(order, [&](const Ref<Node>& handler) { return handler->contentSize() != window; });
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

// --- quick taps

const TouchDispatcher::Taps::Tap* TouchDispatcher::Taps::tapAt(Point place) const {
    const Tap* found = nullptr;  // of several taps there, the one with the latest press
    for (const Tap& tap : latest)
        if (tap.isAt(place) && (!found || tap.pressedAt > found->pressedAt))
            found = &tap;
    return found;
}

bool TouchDispatcher::Taps::trembles(Point place, double now) const {
    const Tap* const tap = tapAt(place);
    return tap && now < tap->at + kTremble;
}

bool TouchDispatcher::Taps::isMeant(Node& handler, Point place, double now) const {
    const SeenControl sight = seen.find(handler);
    const Tap* const tap = tapAt(place);
    const bool wasFirst = tap && tap->began < sight.placed;
    if (wasFirst && now < tap->at + kTapsOn && costsSomething(&handler))
        return false;
    const bool isImpatient = tap && tap->hasOrdered && now < tap->pressedAt + kImpatient;
    if (isImpatient && now < tap->at + kBurst)
        return false;
    const double restsFrom = !tap ? kNever : wasFirst ? std::max(tap->goneAt, sight.placed) : tap->goneAt;
    return now >= sight.since + kGlance && now >= restsFrom + (tap ? tap->restFor(sight) : 0);
}

// The longer an answer takes, the likelier the player begins his next tap before he has seen the answer. So
// the button that has ordered rests for longer.
double TouchDispatcher::Taps::Tap::restFor(const SeenControl& control) const {
    const bool ordersAgain = hasOrdered && pressed && control.isUnmoved(*pressed);
    return ordersAgain ? std::clamp(goneAt - pressedAt, kGlance, kSecondTap) : kSecondTap;
}

// A tap that has pressed nothing takes over what the tap before it, at the same place, has pressed.
void TouchDispatcher::Taps::remember(Point place, const std::optional<SeenControl>& pressed, double now) {
    Tap tap{place, now, now, pressed, pressed ? now : kNever, kNever};
    if (pressed) {
        pressedAt = now;
        if (const auto* const button = dynamic_cast<const ControlButton*>(pressed->control.get()))
            tap.button = button->toWorld().apply({Point{}, button->contentSize()});
    }
    if (const Tap* const before = tapAt(place)) {
        if (now < before->at + kTapsOn)
            tap.began = before->began;
        if (!pressed) {
            tap.pressed = before->pressed;
            tap.pressedAt = before->pressedAt;
            tap.goneAt = before->goneAt;
            tap.hasOrdered = before->hasOrdered;
            tap.button = before->button;
        }
    }
    std::erase_if(latest, [&](const Tap& other) {
        return other.isAt(place) || (other.pressedAt != pressedAt &&
                                     now >= std::max(other.at + kTapsOn, other.goneAt + kSecondTap));
    });
    latest.push_back(std::move(tap));
    changes = 0;  // the next frame checks the controls again: `Node::changes` misses some changes
}

void TouchDispatcher::pictureShown(double now) {
    Taps& taps = *m_taps;
    if (std::exchange(taps.changes, Node::changes()) != Node::changes()) {
        taps.inSight.clear();
        if (const Node* const scene = director().sceneOnStage())
            Reach{taps.inSight, hidesAll}.collect(*scene);
        std::erase_if(taps.inSight, [](const Node* control) { return !control->wantsTouches(); });
        taps.seen.update(taps.inSight, now);
    }
    for (Taps::Tap& tap : taps.latest)
        if (tap.goneAt == kNotYet ||
            (tap.goneAt == kNever && tap.pressed && !taps.seen.contains(*tap.pressed)))
            tap.goneAt = now;
}

void TouchDispatcher::somethingChanges() {
    const auto press = std::ranges::find(m_taps->latest, m_taps->pressedAt, &Taps::Tap::pressedAt);
    if (press == m_taps->latest.end())
        return;
    press->goneAt = kNotYet;
    press->hasOrdered = true;
}

// --- fingers

void TouchDispatcher::fingerDown(int finger, Point point, double now) {
    if (find(finger))
        return;
    if (m_ignoresTouches || director().isChangingScene())
        return m_taps->remember(point, {}, now);
    const bool trembles = m_taps->trembles(point, now);
    m_fingers.push_back({create<Touch>(finger, point), {}, {{now, point}}, trembles});
    m_began.push_back(m_fingers.back().touch);
    if (!trembles)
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

void TouchDispatcher::offer(Finger& down) {
    const Ref<Touch> touch = down.touch;
    const Handling handling(*this, touch);
    const bool isTap = !touch->m_moved;
    const double now = down.way.front().at;
    std::optional<SeenControl> pressed;
    std::vector<Node*> swallowers;
    for (const Ref<Node>& handler : handlersAt(touch->point())) {
        // A handler that was asked earlier may have cancelled the touch.
        Finger* finger = find(touch->finger());
        if (!finger || finger->touch != touch)
            break;
        if (!handler->listensToTouches() || !handler->isOnStage() || !handler->wantsTouches() ||
            std::ranges::find(finger->claimers, handler) != finger->claimers.end())
            continue;
        const bool hidden = std::any_of(swallowers.begin(), swallowers.end(), [&](const Node* claimer) {
            return handler->swallowsTouches() || !contains(*handler, claimer) ||
                   (handler->touchNumber() != claimer->touchNumber() && !handler->isList());
        });
        if (hidden)
            continue;
        if (isTap && !m_taps->isMeant(*handler, touch->start(), now)) {
            if (!liesAt(*handler, *touch))
                continue;
            finger->isRefused = true;
            if (handler->swallowsTouches() || handler->isList())
                break;
            continue;
        }
        const SeenControl sight = m_taps->seen.find(*handler);
        if (!handler->touchBegan(*touch))
            continue;
        if (!pressed && (handler->swallowsTouches() || handler->isList()) &&
            (!takesAll(*handler) || hidesAll(*handler)))
            pressed = sight;
        if (handler->swallowsTouches()) {
            swallowers.push_back(handler);
            touch->m_lowestClaim = std::min(touch->m_lowestClaim, handler->touchNumber());
        }
        finger = find(touch->finger());
        const bool goesOn = finger && finger->touch == touch;
        const bool hearsMore = goesOn && handler->listensToTouches() && handler->isOnStage();
        if (goesOn)
            finger->claimers.push_back(hearsMore ? handler : nullptr);
        if (!hearsMore)
            handler->touchCancelled(*touch);
    }
    if (isTap)
        m_taps->remember(touch->start(), pressed, now);
}

void TouchDispatcher::deliver(int number, void (Node::*call)(Touch&)) {
    const Finger* finger = find(number);
    if (!finger)
        return;
    const Ref<Touch> touch = finger->touch;
    const Handling handling(*this, touch);
    for (std::size_t i = 0;; ++i) {
        finger = find(number);  // handlers may cancel the touch
        if (!finger || finger->touch != touch || i >= finger->claimers.size())
            return;
        if (const Ref<Node> handler = finger->claimers[i])
            (handler->*call)(*touch);
    }
}

void TouchDispatcher::cancelCovered(Finger& finger) {
    const Node* const scene = director().sceneOnStage();
    if (!scene)
        return;
    std::vector<Node*> reached;
    if (!director().isChangingScene())
        Reach{reached}.collect(*scene);
    std::vector<Ref<Node>> covered;
    for (Ref<Node>& claimer : finger.claimers)
        if (claimer && contains(*scene, claimer) &&
            std::ranges::find(reached, claimer.get()) == reached.end())
            covered.push_back(std::exchange(claimer, nullptr));
    const Ref<Touch> touch = finger.touch;
    for (const Ref<Node>& claimer : covered)
        claimer->touchCancelled(*touch);
}

void TouchDispatcher::fingerMove(int number, Point point, double now) {
    Finger* const finger = find(number);
    if (!finger || finger->way.back().point == point)
        return;
    auto& way = finger->way;
    way.push_back({now, point});
    const auto recent = std::find_if(
        way.begin(), way.end(), [now](const Finger::Place& place) { return place.at > now - kRemembered; });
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
        const float part = static_cast<float>((from - first.at) / (way[1].at - first.at));
        first = {from, first.point + (way[1].point - first.point) * part};
    }
    const double seconds = last.at - first.at;
    return seconds > 0 ? (last.point - first.point) * static_cast<float>(1 / seconds) : Point{};
}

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
        const float zone = finger.isRefused || mayScroll ? Touch::kRoll : kDeadZone;
        if (far <= zone)
            return;
        touch.m_moved = true;
        from = touch.m_start + way * (zone / far);  // so that a dragged node starts without a jump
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
    fingerMove(number, point, now);
    if (Finger* finger = find(number))
        report(*finger);
    if (Finger* finger = find(number))
        cancelCovered(*finger);
    const Finger* finger = find(number);
    if (!finger)
        return;
    const Ref<Touch> touch = finger->touch;
    // What this finger has pressed acts now: `somethingChanges` refers to it, even if another finger has
    // pressed something later.
    const Taps::Tap* const tap = m_taps->tapAt(touch->start());
    if (tap && tap->isPress() && claimerOf(number))
        m_taps->pressedAt = tap->pressedAt;
    touch->m_previous = touch->m_point;
    touch->m_speed = speedOf(*finger, now);
    deliver(number, &Node::touchEnded);
    // Forgets a tap that has turned out to be a swipe. A swipe over a spinner changes nothing: the
    // earlier tap still awaits its answer.
    const Node* const claimer = claimerOf(number);
    const bool isOnWait = claimer && takesAll(*claimer) && !hidesAll(*claimer);
    if (!touch->isNearStart() && !isOnWait)
        std::erase_if(m_taps->latest,
                      [&](const Taps::Tap& tap) { return isSamePlace(touch->start(), tap.place); });
    m_ended.push_back(touch);
    std::erase_if(m_fingers, [&](const Finger& known) { return known.touch == touch; });
}

void TouchDispatcher::deliverMoves() {
    for (std::size_t i = 0; i < m_fingers.size(); ++i)
        report(m_fingers[i]);
    if (!m_listeners.empty() && !(m_began.empty() && m_moved.empty() && m_ended.empty())) {
        const std::vector<Listener> listeners = m_listeners;
        for (const Listener& listener : listeners)
            if (listener.owner && listener.owner->isOnStage())
                listener.call(m_began, m_moved, m_ended);
    }
    m_began.clear();
    m_moved.clear();
    m_ended.clear();
}

void TouchDispatcher::cancelAll() {
    m_taps->seen = {};  // the player may have looked at something else, such as a phone call
    m_taps->changes = 0;
    while (!m_fingers.empty()) {
        const Ref<Touch> touch = m_fingers.front().touch;
        deliver(touch->finger(), &Node::touchCancelled);
        m_ended.push_back(touch);
        std::erase_if(m_fingers, [&](const Finger& known) { return known.touch == touch; });
    }
}

void TouchDispatcher::listenToAll(Node* owner, AllTouches listener) {
    stopListeningToAll(owner);
    m_listeners.push_back({owner, std::move(listener)});
}

void TouchDispatcher::stopListeningToAll(Node* owner) {
    std::erase_if(m_listeners,
                  [&](const Listener& known) { return !known.owner || known.owner.get() == owner; });
}

}  // namespace engine
