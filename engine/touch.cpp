// Turns the window's raw events into touches and hands them to those who may have them.
#include "engine/touch.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/clock.h"
#include "engine/control_button.h"
#include "engine/director.h"

namespace engine {
namespace {

constexpr float kDeadZone = 10;       // points, a millimetre on a phone: a thumb rolls that far as it taps
constexpr double kRested = 0.05;      // seconds; a finger that stood still before it lifts throws nothing
constexpr double kRemembered = 0.08;  // seconds of its way that tell how fast it was
constexpr float kSamePlace = 40;      // points between two taps of one finger
constexpr int kInVain = INT_MIN;      // a claim that leaves lists no tap
constexpr double kNotYet = std::numeric_limits<double>::infinity(), kLongAgo = -1000;

bool isSamePlace(Point a, Point b) {
    return (a - b).length() < kSamePlace;
}

// Collects the handlers of a tree in the order in which they are drawn, without the covered ones or, for a
// touch at a point, those behind a clip.
struct Reach {
    const Point* point;
    std::vector<Ref<Node>> found;
    bool isSealed = false;  // by what covers all

    void collect(const Node& node) {
        const bool isModal = node.isModal();
        if (isModal) {
            found.clear();
            isSealed = false;
        }
        if (node.listensToTouches() && !isSealed)
            found.push_back(const_cast<Node*>(&node));
        if (!point || !node.clips() || node.clip().contains(node.fromWorld(*point)))
            for (const Ref<Node>& child : node.children())
                collect(*child);
        isSealed = isSealed || (isModal && node.coversAll());
    }
};

// The modal node that lies over everything else at a point.
Node* coverAt(Node& node, Point point) {
    Node* cover = node.isModal() ? &node : nullptr;
    if (node.clips() && !node.clip().contains(node.fromWorld(point)))
        return cover;
    for (const Ref<Node>& child : node.children())
        if (Node* const upper = coverAt(*child, point))
            cover = upper;
    return cover;
}

// The next scene is there already, and comes with the end of this frame.
bool isLeaving(const Node* scene) {
    return scene && scene != director().runningScene();
}

bool contains(const Node& outer, const Node* inner) {
    while (inner && inner != &outer)
        inner = inner->parent();
    return inner != nullptr;
}

// By itself, or as a row of what does.
bool costsSomething(const Node* node) {
    while (node && !node->costsSomething())
        node = node->parent();
    return node != nullptr;
}

}  // namespace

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

const Node* TouchDispatcher::takerOf(int finger) const {
    for (const Finger& known : m_fingers)
        if (known.touch->finger() == finger)
            for (const Ref<Node>& claimer : known.claimers)
                if (claimer && claimer->swallowsTouches())
                    return claimer;
    return nullptr;
}

std::vector<Ref<Node>> TouchDispatcher::askInOrder(Point point) const {
    std::vector<Ref<Node>> order;
    const Node* scene = director().sceneOnStage();
    for (Node* handler : m_handlers)  // those outside the scene, oldest first for now
        if (!scene || !contains(*scene, handler))
            order.push_back(handler);
    if (scene) {
        Reach reach{&point, {}};
        reach.collect(*scene);
        order.insert(order.end(), reach.found.begin(), reach.found.end());
    }
    const Size window = director().designSize();
    if (!Rect(Point{}, window).contains(point))
        std::erase_if(order, [&](const Ref<Node>& handler) { return handler->contentSize() != window; });
    std::reverse(order.begin(), order.end());
    std::stable_sort(order.begin(), order.end(), [](const Ref<Node>& a, const Ref<Node>& b) {
        return a->touchNumber() < b->touchNumber();
    });
    // A box comes after its buttons and lists, whatever their numbers.
    for (std::size_t i = order.size(); i-- > 0;)
        if (const Ref<Node> box = order[i]; box->isModal())
            std::stable_partition(
                order.begin() + static_cast<std::ptrdiff_t>(i), order.end(),
                [&](const Ref<Node>& other) { return other != box && contains(*box, other.get()); });
    return order;
}

// --- rest

void TouchDispatcher::somethingComes(Arrival arrival) {
    somethingChanges();
    if (arrival == Arrival::unnoticed)
        return;
    m_shownAt = kNotYet;
    m_isUnasked = arrival == Arrival::unasked;
}

void TouchDispatcher::somethingChanges() {
    if (!m_taps.empty())
        m_taps.back().shownAt = kNotYet;
}

void TouchDispatcher::pictureShown(double now) {
    m_shownAt = std::min(m_shownAt, now);
    for (Tap& tap : m_taps)
        tap.shownAt = std::min(tap.shownAt, now);
}

const TouchDispatcher::Tap* TouchDispatcher::tapRestingAt(Point point, double now) const {
    const auto found = std::ranges::find_if(m_taps, [&](const Tap& tap) {
        return isSamePlace(point, tap.place) && now < tap.shownAt + kSecondTap;
    });
    return found == m_taps.end() ? nullptr : &*found;
}

// To something that costs. Who has only missed it is served.
bool TouchDispatcher::onlyTapsOn(const Finger& finger, const Node& handler) const {
    return std::ranges::any_of(m_taps, [&](const Tap& tap) {
        const Node* const taker = tap.taker.get();
        const bool isSame = taker && (taker->isList() ? taker == &handler : contains(*taker, &handler));
        return isSamePlace(finger.touch->start(), tap.place) && finger.way.front().at < tap.at + kTapsOn &&
               !isSame;
    });
}

void TouchDispatcher::remember(const Tap& tap) {
    std::erase_if(m_taps, [&](const Tap& other) {
        return isSamePlace(tap.place, other.place) ||
               (tap.at >= other.shownAt + kSecondTap && tap.at >= other.at + kTapsOn);
    });
    m_taps.push_back(tap);
}

// It changes nothing there, but he goes on tapping.
void TouchDispatcher::rememberInVain(Point place, Node* cover, double now) {
    const auto before =
        std::ranges::find_if(m_taps, [&](const Tap& tap) { return isSamePlace(place, tap.place); });
    if (before != m_taps.end())
        before->at = now;
    else
        m_taps.insert(m_taps.begin(), {place, cover, false, kLongAgo, now});
}

// --- fingers

void TouchDispatcher::fingerDown(int finger, Point point, double now) {
    Node* const scene = director().sceneOnStage();
    if (find(finger))
        return;
    const bool isBlind = m_deaf || isLeaving(scene) || now < m_shownAt + (m_isUnasked ? kSecondTap : 0);
    const Tap* const first = tapRestingAt(point, now);
    const bool isSecond = first != nullptr, isQuick = first && first->isQuick;
    if (isBlind || isSecond)
        remember({point, first ? first->taker : nullptr, isQuick, kNotYet, now});
    if (isBlind)
        return;
    Node* const cover = scene ? coverAt(*scene, point) : nullptr;
    m_fingers.push_back({create<Touch>(finger, point), {}, {{now, point}}, cover, isSecond});
    m_began.push_back(m_fingers.back().touch);
    if (!isSecond || isQuick)
        offer(m_fingers.back());
}

// Handlers may cause further touches.
struct TouchDispatcher::Telling {
    Telling(TouchDispatcher& teller, const Touch* touch)
        : touches(teller), before(std::exchange(teller.m_told, touch)) {}
    ~Telling() { touches.m_told = before; }
    TouchDispatcher& touches;
    const Touch* const before;
};

void TouchDispatcher::offer(Finger& down) {
    const Ref<Touch> touch = down.touch;
    const Telling telling(*this, touch);
    std::vector<Node*> swallowers;
    for (const Ref<Node>& handler : askInOrder(touch->point())) {
        // Those asked before may have removed it, or moved the whole game on.
        Finger* finger = find(touch->finger());
        if (!finger || finger->touch != touch)
            return;
        if (!handler->listensToTouches() || !handler->isOnStage() || !handler->wantsTouches() ||
            (finger->isSecond && !handler->takesQuickTaps()))
            continue;
        const bool hidden = std::any_of(swallowers.begin(), swallowers.end(), [&](const Node* claimer) {
            return handler->swallowsTouches() || !contains(*handler, claimer) ||
                   (handler->touchNumber() != claimer->touchNumber() && !handler->isList());
        });
        if (hidden || !handler->touchBegan(*touch))
            continue;
        if (handler->swallowsTouches()) {
            swallowers.push_back(handler);
            touch->m_lowestClaim = std::min(touch->m_lowestClaim, handler->touchNumber());
        }
        finger = find(touch->finger());
        const bool goesOn = finger && finger->touch == touch;
        if (goesOn)
            finger->isSecond = false;
        const bool isInVain = goesOn && costsSomething(handler) && onlyTapsOn(*finger, *handler);
        if (isInVain)
            touch->m_lowestClaim = kInVain;
        const bool hearsMore =
            goesOn && handler->listensToTouches() && handler->isOnStage() && (!isInVain || handler->isList());
        if (goesOn)
            finger->claimers.push_back(hearsMore ? handler : nullptr);
        if (!hearsMore)
            handler->touchCancelled(*touch);
        if (!goesOn)
            return;
    }
}

void TouchDispatcher::deliver(int number, void (Node::*call)(Touch&)) {
    const Finger* finger = find(number);
    if (!finger)
        return;
    const Ref<Touch> touch = finger->touch;
    const Telling telling(*this, touch);
    for (std::size_t i = 0;; ++i) {
        finger = find(number);  // handlers may end everything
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
    Reach reach{nullptr, {}};
    if (!isLeaving(scene))
        reach.collect(*scene);
    std::vector<Ref<Node>> covered;
    for (Ref<Node>& claimer : finger.claimers)
        if (claimer && contains(*scene, claimer) &&
            std::find(reach.found.begin(), reach.found.end(), claimer) == reach.found.end())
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
    if (recent - way.begin() > 1)  // the last place before stays, to measure from
        way.erase(way.begin(), recent - 1);
}

// Over the last moments: a single movement says little, since it may be cut short by the frame or by the
// finger's lifting.
Point TouchDispatcher::speedOf(const Finger& finger, double now) {
    const auto& way = finger.way;
    const Finger::Place last = way.back();
    if (!finger.touch->m_moved || now - last.at >= kRested)
        return {};
    Finger::Place first = way.front();
    const double from = last.at - kRemembered;
    if (first.at < from) {  // on the way to the second place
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

// Reports the way since the last report as one move.
void TouchDispatcher::report(Finger& finger) {
    Touch& touch = *finger.touch;
    const Point latest = finger.way.back().point;
    Point from = touch.m_point;
    if (!touch.m_moved) {
        const Point way = latest - touch.m_start;
        const float far = std::max(std::fabs(way.x), std::fabs(way.y));
        if (far <= (finger.isSecond ? Touch::kRoll : kDeadZone))
            return;
        touch.m_moved = true;
        from = touch.m_start + way * (kDeadZone / far);  // what follows the finger sets out without a jump
        if (std::exchange(finger.isSecond, false)) {
            const Ref<Touch> held(&touch);
            offer(finger);
            if (const Finger* const still = find(touch.finger()); !still || still->touch != held)
                return;
        }
    }
    if (latest != from)
        move(touch.finger(), from, latest);
}

// The thumb has left the dead zone, and yet presses what it came down on.
bool TouchDispatcher::onlyRolls(const Finger& finger) {
    const auto isPressed = [](const Ref<Node>& claimer) {
        const auto* const button = dynamic_cast<const ControlButton*>(claimer.get());
        return button && button->isPressed();
    };
    const auto isDragged = [](const Ref<Node>& claimer) {
        return !claimer || claimer->isList() || dynamic_cast<const ControlButton*>(claimer.get());
    };
    return finger.touch->isNearStart() && !finger.claimers.empty() &&
           (std::ranges::any_of(finger.claimers, isPressed) ||
            std::ranges::none_of(finger.claimers, isDragged));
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
    touch->m_previous = touch->m_point;
    touch->m_speed = speedOf(*finger, now);
    const Ref<Node> cover = finger->cover.get();
    const auto& claimers = finger->claimers;
    const bool isTap = !touch->m_moved || onlyRolls(*finger);
    // A cover that is only in the way, such as a wait, has not been pressed.
    const bool isInTheWay = isTap && cover && (claimers.empty() || claimers.front() == cover);
    if (!claimers.empty() && isTap && !isInTheWay) {  // a swipe is no tap
        const bool acts = std::ranges::any_of(
            finger->claimers, [](const Ref<Node>& claimer) { return !claimer || !claimer->isList(); });
        const auto taker = std::ranges::find_if(finger->claimers, [](const Ref<Node>& claimer) {
            return claimer && (claimer->swallowsTouches() || claimer->isList());
        });
        Node* const node =
            taker == finger->claimers.end() || touch->m_lowestClaim == kInVain ? nullptr : taker->get();
        remember({touch->start(), node, node && node->takesQuickTaps(), acts ? kNotYet : kLongAgo, now});
    }
    deliver(number, &Node::touchEnded);
    if (isInTheWay && cover->isOnStage() && cover->isModal())
        rememberInVain(touch->start(), cover, now);
    else if (isInTheWay)
        remember({touch->start(), nullptr, false, kNotYet, now});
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
    while (!m_fingers.empty()) {
        const Ref<Touch> touch = m_fingers.front().touch;
        deliver(touch->finger(), &Node::touchCancelled);
        m_ended.push_back(touch);
        std::erase_if(m_fingers, [&](const Finger& known) { return known.touch == touch; });
    }
}

void TouchDispatcher::beginScene(Arrival arrival) {
    for (const Finger& finger : m_fingers)  // whoever acts on a finger that comes down
        remember({finger.touch->start(), nullptr, false, kNotYet, steadySeconds()});
    m_fingers.clear();
    somethingComes(arrival);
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
