// Keeps the world's time right when the machine's clock is put days ahead or back.
#include "localserver/WorldClock.h"

#include <atomic>
#include <cstdlib>

#include "engine/base/clock.h"

namespace {

constexpr std::int64_t kDay = 86'400;

std::atomic<std::int64_t> currentShift = 0;  // the `shift` of the world that last started or got a request

std::int64_t nearestDays(std::int64_t seconds) {
    return (seconds + (seconds < 0 ? -kDay : kDay) / 2) / kDay * kDay;
}

// Returns the shift for a start after the server was off. `last` is the world's time before that, `wall` the
// machine's clock now. If that clock is at most half a day behind `last`, it is trusted: the shift is 0.
// Otherwise the clock was put back: the old shift stays, but is raised to `least`, so that the world's time
// doesn't go back, or lowered to a day more than `least`.
std::int64_t shiftAfterRest(std::int64_t last, std::int64_t wall, std::int64_t shift) {
    const std::int64_t least = (last - wall + kDay - 1) / kDay * kDay;
    return last - wall <= kDay / 2 ? 0 : std::clamp(shift, least, least + kDay);
}

}  // namespace

std::int64_t worldSeconds() {
    return engine::wallSeconds() + currentShift;
}

void WorldClock::advance(bool isStart) {
    constexpr std::int64_t kCorrection = 60;  // clocks are corrected by some seconds all the time
    const auto ticks = static_cast<std::int64_t>(engine::steadySeconds());
    const std::int64_t wall = engine::wallSeconds(), awaited = now + ticks - steady;
    const std::int64_t error = awaited - wall - shift;
    // In a virtual machine the steady clock stands still while the host sleeps. Such an error is hardly ever
    // whole days, as it is when the player has changed the date.
    const bool hasSlept =
        shift == 0 && error < 0 && error > -3 * kDay && std::abs(error - nearestDays(error)) > kCorrection;
    // When the machine restarts, the steady clock begins anew: it can't tell how long the server was off.
    if (isStart && (ticks < steady || std::abs(error) > kCorrection))
        shift = shiftAfterRest(now, wall, shift);
    else if (!hasSlept)
        shift += nearestDays(error);
    now = wall + shift;
    steady = ticks;
    currentShift = shift;
}
