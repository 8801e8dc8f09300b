// Sets the clock of tests to soon after noon in the middle of a month. So tests meet no midnight, no month's
// end and no daylight saving change, nor a full quarter of an hour, when the game checks for a new day.
#pragma once

#include "engine/base/clock.h"

inline std::int64_t noon() {
    // A Tuesday.
    return engine::momentOf({.tm_min = 5, .tm_hour = 12, .tm_mday = 11, .tm_mon = 5, .tm_year = 130});
}

// Must be the first of a fixture's bases (after `InZone`, if any), so that all its members see this time.
struct BeginsAtNoon {
    explicit BeginsAtNoon(std::int64_t moment = noon()) { engine::holdClock(1000, moment); }
    ~BeginsAtNoon() { engine::releaseClock(); }
};
