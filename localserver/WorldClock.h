// The world's time, which all features of the server use instead of the machine's clock.
//
// It follows the machine's clock. But if that clock is put days ahead or back while the server runs, the
// world's time goes on as before. If the clock was put ahead while the server was off or the machine slept,
// the world's time goes ahead too, since the server can't know how long that was. The world's time never goes
// back by more than half a day at once: features have to expect steps back of some hours, but not of days.
#pragma once

#include <algorithm>
#include <cstdint>

// Seconds since 1970.
std::int64_t worldSeconds();

struct WorldClock {
    std::int64_t now = 0, steady = 0;  // world's time and steady clock at the server's last start or request
    // The world's time minus the machine's, in seconds. Whole days, so that the time of day stays right.
    std::int64_t shift = 0;
    static constexpr const char* kName = "world clock";
    static bool fields(auto& io, auto& record) { return io(record.now, record.steady, record.shift); }

    void start() { advance(true); }    // called when the server has loaded the world
    void follow() { advance(false); }  // called before each request

private:
    void advance(bool isStart);
};

// Returns the seconds until `end`. If they exceed `longest`, the clock was set back: moves `end` closer.
inline int secondsLeft(std::int64_t& end, int longest) {
    end = std::min(end, worldSeconds() + longest);
    return static_cast<int>(std::max<std::int64_t>(0, end - worldSeconds()));
}
