// Starts, steps and stops all timers.
#include "engine/timers.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace engine {
namespace {

// Keeps timers by owner and name and calls those that are due once a frame. start, stop and
// setPaused may be used from within a timer's call, so nothing is added to or removed from
// m_timers while step goes through it: new timers wait in m_started, stopped ones only lose their
// owner, and sweep settles both afterwards.
constexpr double kFrame = 1.0 / 60 + 1e-6;  // seconds; up to this interval, a timer is called every frame
constexpr double kNearly = 1e-5;  // seconds that a call may come early: frame times don't add up exactly

}  // namespace

void Timers::start(const void* owner, std::string_view name, const TimerPlan& plan,
                   std::function<void(float)> call, bool paused) {
    // A timer with the same owner and name is replaced, not doubled.
    stop(owner, name);
    Timer timer;
    timer.owner = owner;
    timer.name = name;
    timer.plan = plan;
    timer.call = std::move(call);
    timer.paused = paused;
    timer.since = steadySeconds();
    timer.wait = plan.delay > 0 ? plan.delay : plan.interval;
    // Repeats come on top of the first call: 2 means three calls, a negative number means no end.
    timer.callsLeft = plan.repeats < 0 ? -1 : plan.repeats + 1;
    m_started.push_back(std::move(timer));
    m_changed = true;
    if (!m_stepping)
        sweep();
}

void Timers::stop(const void* owner, std::string_view name) {
    for (auto* list : {&m_timers, &m_started})
        for (Timer& timer : *list)
            if (timer.owner == owner && timer.name == name) {
                // Only marked, since the timer may be stopping itself: erasing it would destroy
                // the function that is running.
                timer.owner = nullptr;
                m_changed = true;
            }
}

void Timers::stopAll(const void* owner) {
    for (auto* list : {&m_timers, &m_started})
        for (Timer& timer : *list)
            if (timer.owner == owner) {
                timer.owner = nullptr;
                m_changed = true;
            }
}

void Timers::setPaused(const void* owner, bool paused) {
    // A timer already in the wanted state is left alone, or its start time would move.
    for (auto* list : {&m_timers, &m_started})
        for (Timer& timer : *list)
            if (timer.owner == owner && timer.paused != paused) {
                timer.paused = paused;
                timer.since = steadySeconds();
            }
}

// Removes stopped timers and adds started ones. Call it only while nothing iterates over `m_timers`.
void Timers::sweep() {
    if (!m_changed)
        return;
    m_changed = false;
    std::erase_if(m_timers, [](const Timer& timer) { return !timer.owner; });
    for (Timer& timer : m_started)
        if (timer.owner)
            m_timers.push_back(std::move(timer));
    m_started.clear();
}

void Timers::step(double gameSeconds, double realSeconds, double now, float scale) {
    m_stepping = true;
    for (Timer& timer : m_timers) {
        if (!timer.owner || timer.paused || timer.since >= now)
            continue;
        double seconds = timer.plan.realTime ? realSeconds : gameSeconds;
        if (timer.since >= 0) {  // the first frame counts only from the timer's start or resumption
            // Started 0.004 s before the frame's end at a scale of 2, a game timer counts at most
            // 0.008 s of this frame.
            seconds = std::min(seconds, (now - timer.since) * (timer.plan.realTime ? 1 : scale));
            timer.since = -1;
        }
        timer.waited += seconds;
        timer.sinceCall += seconds;
        if (timer.wait > kFrame && timer.waited + kNearly < timer.wait)
            continue;
        // The surplus counts towards the next call, which keeps the average rate: 0.11 s waited of
        // 0.1 leaves 0.01. A call that came slightly early leaves a small negative rest. After a
        // long frame, the backlog is worked off with one call a frame.
        timer.waited = timer.wait > kFrame ? timer.waited - timer.wait : 0;
        timer.wait = timer.plan.interval;
        const auto told = static_cast<float>(std::exchange(timer.sinceCall, 0));
        // -1 never gets to the countdown, so such a timer runs until it is stopped.
        const bool last = timer.callsLeft > 0 && --timer.callsLeft == 0;
        if (last) {
            timer.owner = nullptr;
            m_changed = true;
        }
        timer.call(told);
    }
    m_stepping = false;
    sweep();
}

}  // namespace engine
