// The tree of nodes: children, life on stage, transforms, drawing, timers and touches.
#include "engine/node.h"

#include <algorithm>
#include <numbers>
#include <string>
#include <utility>

#include "engine/base/log.h"
#include "engine/canvas.h"
#include "engine/director.h"

namespace engine {
namespace {

// Shared by all nodes and raised with each `addChild`. It settles the order among children of
// equal z, which `std::sort` alone may shuffle.
std::uint64_t nextArrival = 0;

}  // namespace

Node::Node() = default;

Node::~Node() {
    // Children that are still referenced elsewhere outlive this node and must not keep a dangling
    // parent pointer.
    for (const Ref<Node>& child : m_children)
        child->m_parent = nullptr;
    if (m_hasActions)
        stopAllActions();
    if (m_hasTimers)
        stopAllTimers();
}

// --- tree

void Node::addChild(Node* child, int z, int tag) {
    if (!report(child != nullptr, "child != nullptr"))
        return;
    // Walks up to the root, since adding an ancestor or the node itself would close a loop that
    // `visit` and `toWorld` never leave.
    for (const Node* node = this; node; node = node->m_parent)
        if (!report(node != child, "a node is not added below itself"))
            return;
    // The old parent may own the last reference, which `removeFromParent` drops. Passing false
    // there keeps actions and timers through the move.
    const Ref<Node> held(child);
    child->removeFromParent(false);
    child->m_parent = this;
    child->m_z = z;
    child->m_tag = tag;
    child->m_arrival = nextArrival++;
    // The newcomer has the highest arrival number, so the list stays sorted unless its z is lower
    // than the last one's: after z 0 and 2, adding 2 keeps the order, adding 1 calls for a sort.
    m_sorted = m_sorted && (m_children.empty() || m_children.back()->m_z <= z);
    m_children.push_back(held);
    if (m_onStage)
        child->enterStage();
}

// The child leaves the stage and is cleaned up while still linked, so its callbacks can reach the
// parent. `held` keeps it alive after the list lets go of it.
void Node::detach(Node& child, bool withCleanup) {
    const Ref<Node> held(&child);
    child.exitStage();
    if (child.m_parent == this && withCleanup)
        child.cleanup();
    if (child.m_parent != this)  // already removed by its own `onExit` or `cleanup`
        return;
    child.m_parent = nullptr;
    std::erase_if(m_children, [&](const Ref<Node>& other) { return other.get() == &child; });
}

void Node::removeFromParent(bool withCleanup) {
    if (m_parent)
        m_parent->detach(*this, withCleanup);
}

void Node::removeChild(Node* child, bool withCleanup) {
    if (child && child->m_parent == this)
        detach(*child, withCleanup);
}

void Node::removeChildByTag(int tag, bool withCleanup) {
    removeChild(childByTag(tag), withCleanup);
}

void Node::removeAllChildren(bool withCleanup) {
    // Works on a copy because each removal changes `m_children`. `removeChild` skips those that a
    // callback has already moved elsewhere.
    const std::vector<Ref<Node>> leaving = m_children;
    for (const Ref<Node>& child : leaving)
        removeChild(child, withCleanup);
}

// Sorts only when asked for, by z and then by arrival. The result refers to the live list, so
// loops that run callbacks copy it first.
const std::vector<Ref<Node>>& Node::children() const {
    if (!m_sorted) {
        std::sort(m_children.begin(), m_children.end(), [](const Ref<Node>& a, const Ref<Node>& b) {
            return a->m_z != b->m_z ? a->m_z < b->m_z : a->m_arrival < b->m_arrival;
        });
        m_sorted = true;
    }
    return m_children;
}

Node* Node::childByTag(int tag) const {
    // Looks at direct children only. If several share the tag, the first in drawing order wins.
    for (const Ref<Node>& child : children())
        if (child->m_tag == tag)
            return child;
    return nullptr;
}

void Node::setZ(int z) {
    if (m_z == z)
        return;
    m_z = z;
    // The arrival number stays, so a node returning to its former z also returns to its former
    // place among equals.
    if (m_parent)
        m_parent->m_sorted = false;
}

// --- life

void Node::enterStage() {
    if (m_onStage)
        return;
    const Ref<Node> held(this);
    m_onStage = true;
    for (std::size_t i = 0; i < m_stageFollowers.size(); ++i)
        m_stageFollowers[i](true);
    onEnter();
}

void Node::followStage(std::function<void(bool onStage)> follow) {
    // A follower that comes while the node is on stage has missed the entry, so it is told at
    // once.
    if (m_onStage)
        follow(true);
    m_stageFollowers.push_back(std::move(follow));
}

void Node::exitStage() {
    // `m_leaving` stops a second exit when a follower or `onExit` removes this node: the nested
    // `detach` then goes straight on to unlinking it.
    if (!m_onStage || m_leaving)
        return;
    const Ref<Node> held(this);
    m_leaving = true;
    for (std::size_t i = 0; i < m_stageFollowers.size(); ++i)
        m_stageFollowers[i](false);
    onExit();
    m_leaving = false;
    m_onStage = false;
}

void Node::onEnter() {
    resume();
    const std::vector<Ref<Node>> entering = children();
    // A child that enters may remove its siblings or take this node off the stage, so both are
    // checked again before each step.
    for (const Ref<Node>& child : entering)
        if (child->m_parent == this && m_onStage)
            child->enterStage();
}

void Node::onExit() {
    // Cleared first, so that a child added during the exit isn't sent on stage by `addChild`.
    m_onStage = false;
    pause();
    if (m_listens)
        director().touches().remove(this);
    const std::vector<Ref<Node>> leaving = children();
    for (const Ref<Node>& child : leaving)
        if (child->m_parent == this)
            child->exitStage();
}

void Node::cleanup() {
    stopAllActions();
    stopAllTimers();
    const std::vector<Ref<Node>> leaving = m_children;
    for (const Ref<Node>& child : leaving)
        if (child->m_parent == this)
            child->cleanup();
}

// --- place

void Node::moved() {
    m_transformKnown = false;
}

void Node::setPosition(Point position) {
    if (m_position == position)
        return;
    m_position = position;
    moved();
}

void Node::setAnchor(Point anchor) {
    m_anchor = anchor;
    moved();
}

void Node::setRespectsAnchor(bool respects) {
    m_respectsAnchor = respects;
    moved();
}

void Node::setScale(float x, float y) {
    if (m_scaleX == x && m_scaleY == y)
        return;
    m_scaleX = x;
    m_scaleY = y;
    moved();
}

void Node::setRotation(float degrees) {
    m_rotation = degrees;
    moved();
}

void Node::setContentSize(Size size) {
    m_contentSize = size;
    moved();
}

void Node::setVisible(bool visible) {
    m_visible = visible;
}

bool Node::isVisibleWithAncestors() const {
    for (const Node* node = this; node; node = node->m_parent)
        if (!node->m_visible)
            return false;
    return true;
}

Rect Node::boundingBox() const {
    // In the parent's coordinates, and for the node's own content only; children that stick out
    // don't count.
    return toParent().apply(Rect(Point{}, contentSize()));
}

Point Node::anchorInPoints() const {
    const Size size = contentSize();
    return {m_anchor.x * size.width, m_anchor.y * size.height};
}

const Transform& Node::toParent() const {
    const Size size = contentSize();
    // The size is compared as well because a subclass may compute `contentSize()`, as `TextLabel`
    // does, and change it without calling `moved`.
    if (m_transformKnown && size == m_transformSize)
        return m_toParent;
    m_transformSize = size;
    // The minus makes positive degrees turn clockwise with y pointing up: at 90, the point (1, 0)
    // lands on (0, -1).
    const float angle = -m_rotation * std::numbers::pi_v<float> / 180;
    const float cosine = m_rotation == 0 ? 1 : std::cos(angle);
    const float sine = m_rotation == 0 ? 0 : std::sin(angle);
    Transform& t = m_toParent;
    t.a = cosine * m_scaleX;
    t.b = sine * m_scaleX;
    t.c = -sine * m_scaleY;
    t.d = cosine * m_scaleY;
    // Scaling and rotation leave the pivot in place. With size 100, anchor 0.5, position 200 and
    // scale 2, `tx` is 200 - 2 * 50 = 100, so the content spans 100 to 300. If the anchor isn't
    // respected, the pivot moves to 250 and `tx` is 150.
    const Point pivot{m_anchor.x * size.width, m_anchor.y * size.height};
    const Point corner = m_respectsAnchor ? m_position : m_position + pivot;
    t.tx = corner.x - (t.a * pivot.x + t.c * pivot.y);
    t.ty = corner.y - (t.b * pivot.x + t.d * pivot.y);
    m_transformKnown = true;
    return t;
}

Transform Node::toWorld() const {
    Transform result = toParent();
    // Each ancestor is multiplied from the left, so the node's own transform applies first and the
    // root's last.
    for (const Node* node = m_parent; node; node = node->m_parent)
        result = node->toParent() * result;
    return result;
}

void Node::setClip(const Rect& rect) {
    m_clip = rect;
    m_clips = true;
}

void Node::visit(Canvas& canvas) {
    if (!m_visible)
        return;
    const Transform before = canvas.transform();
    canvas.setTransform(before * toParent());
    // Remembered, so that push and pop stay paired even if `draw` or a child calls `setClip`
    // meanwhile.
    const bool clipped = m_clips;
    if (clipped)
        canvas.pushClip(m_clip);
    const auto& list = children();
    std::size_t next = 0;
    // Children with negative z lie beneath the node's own drawing, the others above: z -1, 0, 2
    // gives -1, the node, 0, 2.
    for (; next < list.size() && list[next]->m_z < 0; ++next)
        list[next]->visit(canvas);
    draw(canvas);
    for (; next < list.size(); ++next)
        list[next]->visit(canvas);
    if (clipped)
        canvas.popClip();
    canvas.setTransform(before);
}

// --- timers

void Node::startTimer(std::string_view name, const TimerPlan& plan, std::function<void(float)> call) {
    TimerPlan own = plan;
    // A node set to real time imposes it on all its timers; otherwise the plan decides.
    own.realTime = plan.realTime || m_realTime;
    m_hasTimers = true;
    // Passes on `m_paused`, so a timer started while the node is paused waits for `resume`.
    director().timers().start(this, name, own, std::move(call), m_paused);
}

void Node::stopTimer(std::string_view name) {
    if (m_hasTimers)
        director().timers().stop(this, name);
}

void Node::stopAllTimers() {
    if (m_hasTimers)
        director().timers().stopAll(this);
    m_hasTimers = false;
}

void Node::startUpdates() {
    // The raw `this` holds because the destructor stops the node's timers.
    startTimer("update", {}, [this](float seconds) { update(seconds); });
}

void Node::stopUpdates() {
    stopTimer("update");
}

void Node::after(float seconds, std::function<void()> call) {
    // The counter gives each call a name of its own, "after 0", "after 1", so several can be
    // pending at once.
    startTimer("after " + std::to_string(m_calls++), {.interval = seconds, .repeats = 0},
               [call = std::move(call)](float) { call(); });
}

void Node::pause() {
    m_paused = true;
    if (m_hasTimers)
        director().timers().setPaused(this, true);
}

void Node::resume() {
    m_paused = false;
    if (m_hasTimers)
        director().timers().setPaused(this, false);
}

// --- touches

void Node::listenToTouches(int number, bool swallows) {
    m_listens = true;
    m_touchNumber = number;
    m_swallows = swallows;
}

void Node::stopTouches() {
    m_listens = false;
    director().touches().remove(this);
}

bool Node::isHit(const Touch& touch) const {
    // The touch is converted to the node's own coordinates, so scale and rotation are taken into
    // account.
    return Rect(Point{}, contentSize()).contains(touch.point(*this));
}

void Node::setTouchNumber(int number) {
    m_touchNumber = number;
}

Layer::Layer() {
    // At scale 1 the lower left corner lies at the position, yet scaling works around the centre:
    // a width of 960 at scale 0.5 spans 240 to 720.
    setContentSize(director().designSize());
    setAnchor({0.5f, 0.5f});
    setRespectsAnchor(false);
}

}  // namespace engine
