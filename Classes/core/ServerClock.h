// The server's clock: whether a day is over, when a round begins and how long a thing still takes don't
// depend on how the device's own clock is set.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/clock.h"
#include "share/include/Numbers.h"

// Seconds since 1970, going on from the server's last word. Before that, the device's.
std::int64_t serverNow();
// As a message tells it; 0 is no word.
void takeServerTime(std::int64_t now);

// What the server gives in seconds runs down by itself.
class TimeLeft {
public:
    TimeLeft() = default;
    explicit TimeLeft(std::uint32_t seconds) : m_end(engine::steadySeconds() + seconds) {}
    int seconds() const { return toInt(std::max(0.0, std::ceil(m_end - engine::steadySeconds()))); }

private:
    double m_end = 0;
};
