// The time, from a clock that tests can stop.
#pragma once

#include <cstdint>
#include <ctime>

namespace engine {

// Monotonic seconds since an unknown start. They also count while the device sleeps.
double steadySeconds();

// Seconds since 1970.
std::int64_t wallSeconds();

// The local calendar time of `seconds` since 1970.
std::tm localTime(std::int64_t seconds);
inline std::tm localTime() {
    return localTime(wallSeconds());
}

// Seconds since 1970 at a local calendar time. Days and hours may be out of range: 32 January is 1 February.
std::int64_t momentOf(std::tm local);

// The moment when local clocks show `hour`, `daysLater` days after the day of `seconds`. Adding 24 hours
// isn't the same: some days have 23 or 25.
std::int64_t atHour(std::int64_t seconds, int hour, int daysLater = 0);

// Stops `steadySeconds` and `wallSeconds` until `releaseClock`. Meanwhile only `advanceClock` moves them.
void holdClock(double steady, std::int64_t wall);
void advanceClock(double seconds);
void releaseClock();
bool isClockHeld();

}  // namespace engine
