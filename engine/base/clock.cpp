// Time, real or held still.
#include "engine/base/clock.h"

#include <chrono>
#include <mutex>

namespace engine {
namespace {

struct HeldClock {
    std::mutex lock;
    bool held = false;
    double steady = 0;
    double wall = 0;
};
HeldClock heldClock;

}  // namespace

double steadySeconds() {
    std::lock_guard guard(heldClock.lock);
    if (heldClock.held)
        return heldClock.steady;
    using namespace std::chrono;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}

std::int64_t wallSeconds() {
    std::lock_guard guard(heldClock.lock);
    if (heldClock.held)
        return static_cast<std::int64_t>(heldClock.wall);
    return std::time(nullptr);
}

std::tm localTime(std::int64_t seconds) {
    const std::time_t time = seconds;
    std::tm result{};
    localtime_r(&time, &result);
    return result;
}

void holdClock(double steady, std::int64_t wall) {
    std::lock_guard guard(heldClock.lock);
    heldClock.held = true;
    heldClock.steady = steady;
    heldClock.wall = static_cast<double>(wall);
}

void advanceClock(double seconds) {
    std::lock_guard guard(heldClock.lock);
    heldClock.steady += seconds;
    heldClock.wall += seconds;
}

void releaseClock() {
    std::lock_guard guard(heldClock.lock);
    heldClock.held = false;
}

bool isClockHeld() {
    std::lock_guard guard(heldClock.lock);
    return heldClock.held;
}

}  // namespace engine
