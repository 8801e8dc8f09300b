// The world's time, which all features of the server use instead of the machine's clock.
//
// It follows that clock, but when the clock is set by days while the server runs, the world's time goes on as
// before, until the clock is set again, to the world's time or later. If the clock was set ahead while the
// server was off, the server can't notice it, and the world's time follows the clock. The world's time never
// goes back by more than half a day, so features only have to expect steps back of some hours.
#pragma once

#include <algorithm>
#include <cstdint>

// Seconds since 1970.
std::int64_t worldSeconds();

struct WorldClock {
    std::int64_t now = 0, steady = 0;  // the world's time and the steady clock at the last start or request
    // The world's time minus the machine's, in seconds. Whole days, so that the time of day stays right.
    std::int64_t shift = 0;
    static constexpr const char* kName = "world clock";
    static bool fields(auto& io, auto& record) { return io(record.now, record.steady, record.shift); }

    void start() { advance(true); }    // called when the server has loaded the world
    void follow() { advance(false); }  // called before each request

private:
    void advance(bool isStart);
};

// The seconds until `end`. Limits them to `longest`, since the clock may have been set back by some hours.
inline int secondsLeft(std::int64_t& end, int longest) {
    end = std::min(end, worldSeconds() + longest);
    return static_cast<int>(std::max<std::int64_t>(0, end - worldSeconds()));
}
