// The time, from the system's clock or from a clock that tests have stopped.
#include "engine/base/clock.h"

#include <mutex>

namespace engine {
namespace {

// Answers with the system's time or, while held, with stored values that move only when told to.
// One lock guards the flag and both values, so a thread can't read them half changed. The calendar
// functions work only on the seconds passed to them.
struct HeldClock {
    std::mutex lock;
    bool held = false;
    double steady = 0;
    // A double, so that fractions add up: after two advances of 0.5 `wallSeconds` is one higher,
    // while the first alone doesn't show.
    double wall = 0;
};
HeldClock heldClock;

}  // namespace

double steadySeconds() {
    std::lock_guard guard(heldClock.lock);
    if (heldClock.held)
        return heldClock.steady;
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);  // also counts while the device sleeps
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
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

std::int64_t momentOf(std::tm local) {
    // Lets `mktime` find out whether summer time applies on that date. `atHour` passes the flag of
    // another day, which could put the result an hour off.
    local.tm_isdst = -1;
    return std::mktime(&local);
}

std::int64_t atHour(std::int64_t seconds, int hour, int daysLater) {
    std::tm time = localTime(seconds);
    time.tm_mday += daysLater;
    time.tm_hour = hour;
    time.tm_min = time.tm_sec = 0;
    return momentOf(time);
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
