// Runs the frames with their timers, actions and scene changes. Converts between pixels and points.
#include "engine/director.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/transition.h"

namespace engine {
namespace {

// Both `frame` functions end in `runFrame`, which does a frame's steps in a fixed order, and the
// nodes' action functions work on the list that these steps walk through. Requests only leave
// marks for a later step: `replace` fills `m_next`, `end` sets `m_ending`, and stopping an action
// flags its record. So timers and actions can make such requests while they run. The rest converts
// between the display's pixels and design points.
constexpr double kLongestFrame = 0.1;
// The first frame after a scene change or a pause counts as so many seconds, however long it took.
constexpr double kFreshFrame = 1.0 / 60;
// A scene may ask for another one while it enters. After 8 swaps in a frame the request stays in
// `m_next` until the next frame, so scenes that keep replacing each other can't hang the game.
constexpr int kSwapsInARow = 8;

std::unique_ptr<Director>& theDirector() {
    static auto* instance = new std::unique_ptr<Director>(std::make_unique<Director>());
    return *instance;
}

}  // namespace

Director& director() {
    return *theDirector();
}

// Dropped objects are destroyed while `director()` still returns the old director. References to
// the old one are invalid afterwards. The queue is opened again because `endNow` closed it.
void resetDirector() {
    director().endNow();
    destroyDropped();
    theDirector() = std::make_unique<Director>();
    openMainQueue();
}

// --- scenes

void Director::replace(Ref<Scene> scene, Ref<Transition> transition) {
    if (!report(scene != nullptr, "scene != nullptr"))
        return;
    m_next = std::move(scene);
    m_nextTransition = std::move(transition);
}

void Director::swapScenes() {
    for (int swaps = 0; m_next && swaps < kSwapsInARow; ++swaps) {
        const Ref<Scene> leaving = std::exchange(m_stage, nullptr);
        const Ref<Scene> coming = std::exchange(m_next, nullptr);
        // Without an old scene there is nothing to leave, so no transition runs. `begin` gets the
        // old scene before it exits and is cleaned up.
        m_transition = leaving ? std::exchange(m_nextTransition, nullptr) : nullptr;
        if (m_transition)
            m_transition->begin(*leaving);
        m_touches.beginScene();
        m_touches.setIgnoresTouches(m_transition != nullptr);
        if (leaving) {
            // While the old scene exits, `runningScene` already returns the new one.
            m_stage = coming;
            leaving->exitStage();
            leaving->cleanup();
        }
        m_stage = coming;
        coming->enterStage();
        m_freshScene = true;
    }
}

void Director::endNow() {
    m_next = nullptr;
    if (const Ref<Scene> leaving = std::exchange(m_stage, nullptr)) {
        leaving->exitStage();
        leaving->cleanup();
    }
    // `exitStage` may have asked for another scene, which must not come on stage any more.
    m_next = nullptr;
    m_transition = m_nextTransition = nullptr;
    closeMainQueue();
    m_ended = true;
}

// --- frames

void Director::startAnimation() {
    if (!m_animating)
        m_freshStart = true;
    m_animating = true;
}

void Director::stopAnimation() {
    m_animating = false;
}

void Director::frame(double seconds) {
    if (!isClockHeld())
        holdClock(steadySeconds(), wallSeconds());
    advanceClock(seconds);
    runFrame();
}

void Director::frame() {
    runFrame();
}

void Director::runFrame() {
    if (m_ended)
        return;
    const double now = steadySeconds();
    const double passed = m_lastFrame < 0 ? kFreshFrame : now - m_lastFrame;
    m_lastFrame = now;
    if (m_pollInput)
        m_pollInput();
    m_touches.deliverMoves();
    runPostedWork();
    if (m_animating) {
        const double real = std::exchange(m_freshStart, false) ? kFreshFrame : passed;
        // Real time isn't capped, but game time is. After 0.25 s with a time scale of 2, `real` is
        // 0.25, `frame` 0.1 and `game` 0.2. In a fresh scene `frame` is 1/60 whatever `real` is.
        const double frame = std::exchange(m_freshScene, false) ? kFreshFrame : std::min(real, kLongestFrame);
        const double game = frame * m_timeScale;
        m_timers.step(game, real, now, m_timeScale);
        stepActions(game, real, now - m_shownAt);
        if (m_transition && !m_transition->step(static_cast<float>(frame))) {
            m_transition = nullptr;
            m_touches.setIgnoresTouches(false);
        }
    }
    if (m_animating) {
        swapScenes();  // a stopped game opens no page: its music would be heard in the background
        // This follows the swap, so that actions started in `enterStage` take their first step
        // before the scene is drawn.
        beginNewActions();
        if (m_drawer)
            m_drawer(m_stage, m_transition);
        m_shownAt = steadySeconds();
        m_touches.pictureShown(m_shownAt);
    }
    if (m_ending)
        endNow();
    destroyDropped();
}

// --- actions

Action* Director::startAction(Node* node, const Ref<Action>& action) {
    std::unique_ptr<Running> running;
    if (m_spareActions.empty()) {
        running = std::make_unique<Running>();
    } else {
        running = std::move(m_spareActions.back());
        m_spareActions.pop_back();
    }
    running->run = {.node = node};
    running->action = Action::own(action);
    running->asked = action;
    running->action->restart();
    running->hasBegun = false;
    running->isNew = true;
    // Records are held by pointer, so a `Running&` in the loops stays valid when a step starts
    // actions and the list grows.
    m_actions.push_back(std::move(running));
    return m_actions.back()->action;
}

template <class Matches>
void Director::stopActions(Matches matches) {
    // The records are only flagged, as this may be called from within a loop over the list.
    // `stepActions` removes them after its own loop.
    for (const auto& running : m_actions)
        if (!running->run.stopped && matches(*running))
            running->run.stopped = true;
}

void Director::stepActions(double gameSeconds, double realSeconds, double sinceShown) {
    const std::size_t count = m_actions.size();  // actions added during the loop begin in `beginNewActions`
    for (std::size_t i = 0; i < count; ++i) {
        Running& running = *m_actions[i];
        if (running.run.stopped || !running.hasBegun || running.run.node->isPaused())
            continue;
        const bool inRealTime = running.run.node->usesRealTime();
        double seconds = inRealTime ? realSeconds : gameSeconds;
        // With a time scale of 2, 0.05 s of game time and a picture shown 0.01 s ago, a new action
        // gets 0.02 s.
        if (std::exchange(running.isNew, false))  // a new action's time begins when its first step is drawn
            seconds = std::min(seconds, sinceShown * (inRealTime ? 1 : m_timeScale));
        if (running.action->step(running.run, seconds) >= 0)
            running.run.stopped = true;
    }
    // Closes the gaps and keeps the order: of A, B and C with B stopped, C moves to place 1 and
    // two records remain. B's record gives up its actions and waits for reuse.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < m_actions.size(); ++i) {
        if (m_actions[i]->run.stopped) {
            m_actions[i]->action = m_actions[i]->asked = nullptr;
            m_spareActions.push_back(std::move(m_actions[i]));
        } else if (kept++ != i) {
            m_actions[kept - 1] = std::move(m_actions[i]);
        }
    }
    m_actions.resize(kept);
}

void Director::beginNewActions() {
    // The size is read anew each time, so an action started by another's first step begins in this
    // frame, too. Actions of paused nodes wait.
    for (std::size_t i = 0; i < m_actions.size(); ++i) {
        Running& running = *m_actions[i];
        if (running.hasBegun || running.run.stopped || running.run.node->isPaused())
            continue;
        running.hasBegun = true;
        running.run.isFirstStep = true;
        if (running.action->step(running.run, 0) >= 0)
            running.run.stopped = true;
        running.run.isFirstStep = false;
    }
}

Action* Node::runAction(Action* action) {
    if (!report(action != nullptr, "action != nullptr"))
        return nullptr;
    m_hasActions = true;
    return director().startAction(this, action);
}

Action* Node::actionByTag(int tag) const {
    for (const auto& running : director().m_actions)
        if (running->run.node == this && !running->run.stopped && running->action->tag == tag)
            return running->action;
    return nullptr;
}

void Node::stopAction(Action* action) {
    // Callers may hold the action they passed or the one `runAction` returned; either will do.
    director().stopActions([&](const auto& running) {
        return running.run.node == this && (running.action == action || running.asked == action);
    });
}

void Node::stopActionByTag(int tag) {
    director().stopActions(
        [&](const auto& running) { return running.run.node == this && running.action->tag == tag; });
}

void Node::stopAllActions() {
    if (m_hasActions)
        director().stopActions([&](const auto& running) { return running.run.node == this; });
    m_hasActions = false;
}

int Node::runningActions() const {
    int count = 0;
    for (const auto& running : director().m_actions)
        count += running->run.node == this && !running->run.stopped;
    return count;
}

// --- the window

void Director::setFrameSize(Size pixels) {
    m_frameSize = pixels;
}

void Director::setDesignSize(Size points) {
    m_designSize = points;
}

float Director::pixelsPerPoint() const {
    // The smaller ratio lets the whole design window fit. A display of 1280 x 1704 pixels and a
    // window of 640 x 1136 points give 2 and 1.5, so the scale is 1.5 and 160 pixels stay free on
    // the left and right.
    return std::min(m_frameSize.width / m_designSize.width, m_frameSize.height / m_designSize.height);
}

Point Director::fromFrame(Point pixels) const {
    const float scale = pixelsPerPoint();
    // In that example pixel (160, 0) gives x = (160 - 640) / 1.5 + 320 = 0 and y = (852 - 0) / 1.5
    // + 568 = 1136, the window's upper left corner.
    return {(pixels.x - m_frameSize.width / 2) / scale + m_designSize.width / 2,
            (m_frameSize.height / 2 - pixels.y) / scale + m_designSize.height / 2};
}

Point Director::toFrame(Point points) const {
    const float scale = pixelsPerPoint();
    return {(points.x - m_designSize.width / 2) * scale + m_frameSize.width / 2,
            m_frameSize.height / 2 - (points.y - m_designSize.height / 2) * scale};
}

}  // namespace engine
