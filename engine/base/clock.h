// Time. Everything that needs to know the time asks here, so that tests can hold it still.
#pragma once

#include <cstdint>
#include <ctime>

namespace engine {

// Seconds that only ever grow, from an unknown start, also while the device sleeps.
double steadySeconds();

// Seconds since 1970.
std::int64_t wallSeconds();

// The local calendar time of `seconds` since 1970.
std::tm localTime(std::int64_t seconds);
inline std::tm localTime() {
    return localTime(wallSeconds());
}

// The moment of a local calendar time. What is too much for a month or a day goes on into the next.
std::int64_t momentOf(std::tm local);

// When the clocks here show that hour, on the day of `seconds` or so many days later. Days are of 23, 24 and
// 25 hours.
std::int64_t atHour(std::int64_t seconds, int hour, int daysLater = 0);

// Takes the clock out of the system's hands: both times stand still until `advanceClock`.
void holdClock(double steady, std::int64_t wall);
void advanceClock(double seconds);
void releaseClock();
bool isClockHeld();

}  // namespace engine
