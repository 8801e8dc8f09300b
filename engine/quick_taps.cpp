// Remembers what the player has seen and tapped, and judges his next tap by it.
#include "engine/quick_taps.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace engine {
namespace {

// In seconds: two deliberate taps are further apart than `kTremble`; a player needs `kNotice` to notice
// something new; a pause of `kSeries` ends a series of taps; who taps on for longer than `kBurst` means it.
constexpr double kTremble = 0.12, kNotice = 0.2, kSeries = 0.8, kBurst = 1.7;
constexpr double kForever = std::numeric_limits<double>::infinity(), kNotYet = kForever, kNever = -kForever;
// In points: a thumb that taps on at one place scatters by less than `kScatter`.
constexpr float kSamePlace = 40, kScatter = 60;

bool areNear(Point a, Point b, float distance) {
    return (a - b).length() < distance;
}

// Whether a tap on the node, or on a node that contains it, pays at once.
bool costsSomething(const Node* node) {
    while (node && !node->costsSomething())
        node = node->parent();
    return node != nullptr;
}

}  // namespace

bool QuickTaps::noteTap(Point place, double now) {
    std::erase_if(m_series, [now](const Series& series) { return now >= series.latest + kSeries; });
    auto series = std::ranges::find_if(
        m_series, [place](const Series& known) { return areNear(place, known.place, kScatter); });
    if (series == m_series.end())
        series = m_series.insert(series, {place, now, kNever});
    if (now < series->latest + kTremble)
        return false;
    m_seriesBegan = series->began;
    m_isQuick = now < m_tappedAt + kSecondTap;
    *series = {series->place * 0.9f + place * 0.1f, series->began, m_tappedAt = now};
    return true;
}

void QuickTaps::forget(Point place) {
    std::erase_if(m_series, [place](const Series& known) { return areNear(place, known.place, kScatter); });
}

// A list whose rows have changed is newer than the buttons in it.
bool QuickTaps::isMeantFor(const Node& control) const {
    auto [picture, place, since, placed] = control.m_sight;
    for (const Node* holder = control.parent(); holder; holder = holder->parent())
        if (holder->isList()) {
            since = std::max(since, holder->m_sight.since);
            placed = std::max(placed, holder->m_sight.since);
        }
    const bool wasPressed = m_pressed.get() == &control, hasOrdered = wasPressed && m_hasOrdered;
    const bool costs = costsSomething(&control);
    const bool isBack = wasPressed && placed == control.m_sight.placed;  // no list around it has changed
    if (hasOrdered || costs)
        since = std::max(since, m_answered);
    if (picture != m_pictures || m_tappedAt < since + kNotice)
        return false;
    const double wait = !costs ? kSecondTap : isBack ? kBurst : kForever;
    if (placed > m_seriesBegan && m_tappedAt < placed + wait)
        return false;
    return !hasOrdered || !m_isQuick || m_tappedAt >= m_firstAnswer + kBurst;
}

void QuickTaps::pressed(Node& control) {
    m_pressed = &control;
    m_pressedLook = control.look();
    m_pressedPlace = control.m_sight.place;
    m_hasOrdered = false;
    if (m_pressedLook != 0)  // a button: the thumb has left all other places
        std::erase_if(m_series, [this](const Series& known) { return known.latest != m_tappedAt; });
}

void QuickTaps::orderAnswered() {
    m_answered = kNotYet;
    m_hasOrdered = true;
}

void QuickTaps::pictureShown(const Node* scene, const std::vector<Node*>& controls, double now) {
    if (m_answered == kNotYet) {
        m_answered = now;
        if (m_seriesBegan > m_firstAnswer)
            m_firstAnswer = now;
    }
    const std::uint64_t before = m_pictures++;
    const bool isNextPage = std::exchange(m_page, scene) != scene;
    for (Node* const control : controls) {
        Node::Sight& sight = control->m_sight;
        const Point place = control->toWorld(Rect(Point{}, control->contentSize()).centre());
        const bool isNew = std::exchange(sight.picture, m_pictures) != before;
        if (isNew)
            sight.since = now;
        if (isNew || !areNear(place, sight.place, kSamePlace)) {
            const bool isPressed = isNextPage && m_pressedLook != 0 && control->look() == m_pressedLook &&
                                   areNear(place, m_pressedPlace, kSamePlace) && !costsSomething(control);
            sight.placed = isPressed ? kNever : now;
            sight.place = place;
        }
    }
}

}  // namespace engine
