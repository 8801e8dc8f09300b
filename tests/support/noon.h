// Tests begin soon after noon in the middle of a month. Wherever and whenever they run, no midnight, no
// month's end and no change of the clocks is near, nor a quarter of an hour, when the game asks what is new.
#pragma once

#include "engine/base/clock.h"

inline std::int64_t noon() {
    return engine::momentOf(
        {.tm_min = 5, .tm_hour = 12, .tm_mday = 11, .tm_mon = 5, .tm_year = 130});  // a Tuesday
}

// The first base of a fixture, so that all its members begin then too.
struct BeginsAtNoon {
    explicit BeginsAtNoon(std::int64_t moment = noon()) { engine::holdClock(1000, moment); }
    ~BeginsAtNoon() { engine::releaseClock(); }
};
