// Dragging, throwing and springing back.
#include "engine/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/touch.h"

namespace engine {
namespace {

constexpr float kSlack = 0.2f;     // of the view that the content may be pulled past its end
constexpr float kSlowing = 0.95f;  // a glide's step from frame to frame
constexpr float kSlowest = 1;      // points a frame; below, a glide is over
constexpr float kSpringSeconds = 0.15f;

}  // namespace

ScrollView::ScrollView(Size view, Node* content) : m_content(content), m_view(view) {
    if (!m_content) {
        m_content = create<Node>();
        m_content->setContentSize(view);
    }
    m_content->setAnchor({0, 0});
    m_content->setRespectsAnchor(true);
    setContentSize(view);
    setClip(Rect(Point{}, view));
    Layer::addChild(m_content, 0, -1);
    listenToTouches(0, false);
}

void ScrollView::setViewSize(Size size) {
    m_view = size;
    setContentSize(size);
    if (clips())
        setClip(Rect(Point{}, size));
}

void ScrollView::setClips(bool clips) {
    if (clips)
        setClip(Rect(Point{}, m_view));
    else
        removeClip();
}

void ScrollView::setScrollSize(Size size) {
    m_content->setContentSize(size);
}

void ScrollView::addChild(Node* child, int z, int tag) {
    if (child == m_content.get())
        Layer::addChild(child, z, tag);
    else
        m_content->addChild(child, z, tag);
}

// --- offset

Point ScrollView::smallestOffset() const {
    const Size size = m_content->contentSize();
    return {m_view.width - size.width * m_content->scaleX(),
            m_view.height - size.height * m_content->scaleY()};
}

Point ScrollView::withinBounds(Point offset) const {
    const Point smallest = smallestOffset(), largest = largestOffset();
    return {std::max(std::min(offset.x, largest.x), smallest.x),
            std::max(std::min(offset.y, largest.y), smallest.y)};
}

void ScrollView::moveContent(Point offset) {
    m_content->setPosition(offset);
    scrolled();
}

void ScrollView::scrolled() {
    if (onScrolled)
        onScrolled(*this);
}

void ScrollView::setOffset(Point offset) {
    stopMotion();
    moveContent(m_bounces ? offset : withinBounds(offset));
}

void ScrollView::setOffset(Point offset, float seconds) {
    m_slideFrom = this->offset();
    m_slideTo = m_bounces ? offset : withinBounds(offset);
    m_slideSeconds = std::max(seconds, 0.001f);
    m_slideElapsed = 0;
    startMotion(Motion::slide);
}

void ScrollView::startMotion(Motion motion) {
    m_motion = motion;
    startTimer("scroll", {}, [this](float seconds) { step(seconds); });
}

void ScrollView::stopMotion() {
    if (m_motion != Motion::none)
        stopTimer("scroll");
    m_motion = Motion::none;
}

void ScrollView::step(float seconds) {
    if (m_touch)  // a finger holds it
        return;
    if (m_motion == Motion::slide) {
        m_slideElapsed += seconds;
        const float part = m_slideElapsed / m_slideSeconds;
        if (part < 1 - 1e-4f) {
            moveContent(m_slideFrom + (m_slideTo - m_slideFrom) * part);
            return;
        }
        stopMotion();
        moveContent(m_slideTo);
        return;
    }
    const Point before = offset(), limit = slack();
    const Point smallest = smallestOffset() - limit, largest = largestOffset() + limit;
    const Point next{std::max(std::min(before.x + m_distance.x, largest.x), smallest.x),
                     std::max(std::min(before.y + m_distance.y, largest.y), smallest.y)};
    m_distance = (next - before) * kSlowing;
    if (std::max(std::fabs(m_distance.x), std::fabs(m_distance.y)) <= kSlowest) {
        stopMotion();
        const Point home = withinBounds(next);
        if (home != next)
            setOffset(home, kSpringSeconds);
    }
    moveContent(next);
}

// How far the content may be pulled past its ends.
Point ScrollView::slack() const {
    if (!m_bounces)
        return {};
    return {m_direction == ScrollDirection::vertical ? 0 : m_view.width * kSlack,
            m_direction == ScrollDirection::horizontal ? 0 : m_view.height * kSlack};
}

// --- touches

void ScrollView::setTouchEnabled(bool enabled) {
    if (m_touchable == enabled)
        return;
    m_touchable = enabled;
    if (enabled)
        return;
    m_touch = nullptr;
    m_moved = false;
    if (m_motion == Motion::glide)
        stopMotion();
}

bool ScrollView::touchBegan(Touch& touch) {
    if (m_touch || !Rect(Point{}, m_view).contains(touch.point(*this)))
        return false;
    m_touch = &touch;
    m_moved = false;
    m_stopped = m_motion == Motion::glide;
    m_distance = {};
    return true;
}

void ScrollView::touchMoved(Touch& touch) {
    if (m_touch != &touch)
        return;
    m_moved = true;
    stopMotion();
    Point step = touch.point(*this) - touch.previous(*this);
    if (m_direction == ScrollDirection::horizontal)
        step.y = 0;
    if (m_direction == ScrollDirection::vertical)
        step.x = 0;
    const Point before = offset(), limit = slack();
    const Point smallest = smallestOffset() - limit, largest = largestOffset() + limit;
    // Along the direction of the drag only: the other axis stays where the game has put it.
    Point next = before;
    if (m_direction != ScrollDirection::vertical)
        next.x = std::max(std::min(before.x + step.x, largest.x), smallest.x);
    if (m_direction != ScrollDirection::horizontal)
        next.y = std::max(std::min(before.y + step.y, largest.y), smallest.y);
    m_distance = next - before;
    moveContent(next);
}

void ScrollView::touchEnded(Touch& touch) {
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    release();
}

void ScrollView::touchCancelled(Touch& touch) {
    touchEnded(touch);
}

void ScrollView::release() {
    if (!m_moved) {
        // A touch that stopped a glide past the end lets the content home.
        if (m_stopped) {
            stopMotion();
            if (const Point home = withinBounds(offset()); home != offset())
                setOffset(home, kSpringSeconds);
        }
        return;
    }
    m_moved = false;
    if (m_page > 0) {
        const float reach = m_bounces ? 0.5f : 0.8f, x = offset().x;
        const float page = m_distance.x > 0 ? std::trunc((x + reach * m_page) / m_page - 1)
                                            : std::trunc((x - reach * m_page) / m_page);
        setOffset(withinBounds({page * m_page, offset().y}), kSpringSeconds);
        return;
    }
    startMotion(Motion::glide);
}

void ScrollView::onExit() {
    m_touch = nullptr;
    m_moved = false;
    Layer::onExit();
}

}  // namespace engine
