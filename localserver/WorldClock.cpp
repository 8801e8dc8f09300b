// Notices when the machine's clock was set, and corrects the world's time for it.
#include "localserver/WorldClock.h"

#include <atomic>
#include <cstdlib>

#include "engine/base/clock.h"

namespace {

constexpr std::int64_t kDay = 86'400;

std::atomic<std::int64_t> currentShift = 0;  // `shift` of the world that was loaded or got a request last

std::int64_t nearestDays(std::int64_t seconds) {
    return (seconds + (seconds < 0 ? -kDay : kDay) / 2) / kDay * kDay;
}

// Returns the shift after the server was off for an unknown time. A machine's clock that is at most half a
// day behind `last`, the world's last time, is followed. If it is further behind, the world's time goes on
// after `last`: the old shift stays if it is enough for that, and at most a day more, so that a night off
// still counts.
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
    // The steady clock begins anew with the machine.
    if (isStart && (ticks < steady || std::abs(error) > kCorrection))
        shift = shiftAfterRest(now, wall, shift);
    else if (nearestDays(error) != 0)
        shift = shift != 0 && wall >= awaited ? 0 : shift + nearestDays(error);
    now = wall + shift;
    steady = ticks;
    currentShift = shift;
}
