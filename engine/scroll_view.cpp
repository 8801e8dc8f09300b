// Dragging, throwing and springing back.
#include "engine/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/touch.h"

namespace engine {
namespace {

constexpr float kSlack = 0.2f;     // part of the view by which the content may be pulled past its end
constexpr float kSlowing = 0.95f;  // part of its speed that a glide keeps in 1/60 s
constexpr float kSlowest = 60;     // points a second; a slower glide ends
constexpr float kFlying = 150;     // points a second; rows of a slower list can be tapped
constexpr float kTurned = 3;       // points to move back until a drag counts as turned round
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
    return {
        m_direction == ScrollDirection::vertical
            ? 0
            : std::min(0.0f, m_view.width - size.width * m_content->scaleX()),
        m_direction == ScrollDirection::horizontal ? 0 : m_view.height - size.height * m_content->scaleY()};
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

void ScrollView::shiftContent(Point shift) {
    m_slideFrom = m_slideFrom + shift;
    m_slideTo = withinBounds(m_slideTo + shift);
    m_content->setPosition(withinBounds(offset() + shift));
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

bool ScrollView::isFlying() const {
    const bool rolls = m_motion == Motion::slide && m_slideSeconds > kSpringSeconds;
    const Point speed = m_motion == Motion::glide ? m_speed
                        : rolls                   ? (m_slideTo - m_slideFrom) * (1 / m_slideSeconds)
                                                  : Point{};
    return std::max(std::fabs(speed.x), std::fabs(speed.y)) > kFlying;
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
    if (m_touch)  // a finger holds the content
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
    if (seconds <= 0)
        return;
    const Point before = offset(), next = alongDirection(before + m_speed * seconds, slack());
    m_speed = (next - before) * (std::pow(kSlowing, seconds * 60) / seconds);
    if (std::max(std::fabs(m_speed.x), std::fabs(m_speed.y)) <= kSlowest) {
        stopMotion();
        m_content->setPosition(next);
        springBack();
    }
    moveContent(next);
}

// Limits an offset to the bounds, or to `slack` past them. Content smaller than the view rests at one
// place only. In the direction that doesn't scroll, the content stays where the game has put it.
Point ScrollView::alongDirection(Point offset, Size slack) const {
    const Point smallest = smallestOffset(), now = this->offset();
    const Point largest{std::max(smallest.x, largestOffset().x), std::max(smallest.y, largestOffset().y)};
    return {m_direction == ScrollDirection::vertical
                ? now.x
                : std::max(std::min(offset.x, largest.x + slack.width), smallest.x - slack.width),
            m_direction == ScrollDirection::horizontal
                ? now.y
                : std::max(std::min(offset.y, largest.y + slack.height), smallest.y - slack.height)};
}

// Slides back if the content is past its bounds.
void ScrollView::springBack() {
    if (const Point home = alongDirection(offset(), {}); home != offset())
        setOffset(home, kSpringSeconds);
}

// How far the content may be pulled past its ends.
Size ScrollView::slack() const {
    return m_bounces ? m_view * kSlack : Size{};
}

// --- touches

void ScrollView::setTouchEnabled(bool enabled) {
    if (m_touchable == enabled)
        return;
    m_touchable = enabled;
    if (enabled)
        return;
    const bool pulled = m_moved || m_motion == Motion::glide;
    m_secondTouch = m_touch = nullptr;
    m_moved = false;
    if (m_motion == Motion::glide)
        stopMotion();
    if (pulled)
        springBack();
}

void ScrollView::stopTouches() {
    m_secondTouch = m_touch = nullptr;  // `touchEnded` won't come any more
    m_moved = false;
    Layer::stopTouches();
}

bool ScrollView::touchBegan(Touch& touch) {
    if (!Rect(Point{}, m_view).contains(touch.point(*this)))
        return false;
    if (m_touch) {  // a thumb rests on the list while another finger taps or drags
        m_secondTouch = m_moved ? nullptr : &touch;
        return !m_moved;
    }
    m_touch = &touch;
    m_moved = false;
    m_mayPick = !isFlying();
    m_furthestX = offset().x;
    return true;
}

void ScrollView::touchMoved(Touch& touch) {
    if (m_secondTouch == &touch)
        m_touch = &touch;
    if (m_touch != &touch)
        return;
    m_secondTouch = nullptr;
    if (!std::exchange(m_moved, true))
        m_notFollowed = touch.previous(*this).x - touch.start(*this).x;
    stopMotion();
    const Point next = alongDirection(offset() + touch.point(*this) - touch.previous(*this), slack());
    const float onward = m_towardsLargerX ? next.x - m_furthestX : m_furthestX - next.x;
    if (onward <= -kTurned)
        m_towardsLargerX = !m_towardsLargerX;
    if (onward > 0 || onward <= -kTurned)
        m_furthestX = next.x;
    moveContent(next);
}

void ScrollView::touchEnded(Touch& touch) {
    release(touch);
}

void ScrollView::touchCancelled(Touch& touch) {
    release(touch);
}

void ScrollView::release(const Touch& touch) {
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    if (!m_moved) {
        // The touch may have stopped a glide past the end.
        if (m_motion == Motion::glide) {
            stopMotion();
            springBack();
        }
        return;
    }
    m_moved = false;
    if (m_page > 0) {
        const float reach = m_bounces ? 0.5f : 0.8f, x = offset().x + m_notFollowed;
        const float page = m_towardsLargerX ? std::trunc((x + reach * m_page) / m_page - 1)
                                            : std::trunc((x - reach * m_page) / m_page);
        setOffset(withinBounds({page * m_page, offset().y}), kSpringSeconds);
        return;
    }
    m_speed = fromWorld(touch.point() + touch.speed()) - touch.point(*this);
    startMotion(Motion::glide);
}

void ScrollView::onExit() {
    m_secondTouch = m_touch = nullptr;
    m_moved = false;
    Layer::onExit();
}

void ScrollView::cleanup() {
    m_motion = Motion::none;  // the base's `cleanup` ends the timer "scroll"
    Layer::cleanup();
}

}  // namespace engine
