// The server's time, which decides when a day ends, when a round begins and how long something takes. The
// device's own clock may be set to anything.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/clock.h"
#include "share/include/Numbers.h"

// Seconds since 1970 by the server's clock; by the device's clock until the server has sent its time.
std::int64_t serverNow();
// Takes over the time in a server's message, unless it is 0 or within a second of `serverNow()`.
void takeServerTime(std::int64_t now);

// A number of seconds received from the server, counted down.
class TimeLeft {
public:
    TimeLeft() = default;
    explicit TimeLeft(std::uint32_t seconds) : m_end(engine::steadySeconds() + seconds) {}
    int seconds() const { return toInt(std::max(0.0, std::ceil(m_end - engine::steadySeconds()))); }

private:
    double m_end = 0;
};
