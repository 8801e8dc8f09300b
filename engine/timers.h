// All timers. Nodes use `Node::startTimer`. Other code uses this class, with an address of its own as owner,
// and stops its timers before that address becomes invalid.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"

namespace engine {

class Timers {
public:
    void start(const void* owner, std::string_view name, const TimerPlan& plan,
               std::function<void(float)> call, bool paused = false);
    void stop(const void* owner, std::string_view name);
    void stopAll(const void* owner);
    void setPaused(const void* owner, bool paused);

    // Advances by one frame that ends at `now`: `gameSeconds` come scaled, and limited if the frame was long.
    void step(double gameSeconds, double realSeconds, double now, float scale);

private:
    struct Timer {
        const void* owner = nullptr;  // null: stopped; the next `sweep` removes the timer
        std::string name;
        TimerPlan plan;
        std::function<void(float)> call;
        bool paused = false;
        double since = -1;  // when the timer was started, paused or resumed; -1 once it has run for a frame
        double waited = 0;  // seconds of `wait` that have passed
        double wait = 0;    // seconds between the latest call, or the start, and the next call
        double sinceCall = 0;  // seconds since the latest call: the next call's argument
        int callsLeft = -1;
    };
    void sweep();

    std::vector<Timer> m_timers;
    std::vector<Timer> m_started;  // timers started during a step; added after it
    bool m_stepping = false, m_changed = false;
};

}  // namespace engine
