// The world's time, which all features of the server use instead of the machine's clock.
//
// It follows that clock, but when the clock is set by days while the server runs, the world's time goes on as
// before. So features needn't expect a wrong clock: no day, season or month is skipped or comes twice. At its
// start the server can't tell a clock that was set ahead from a long time off, so the world's time follows
// the clock then; but it never goes back by more than half a day.
#pragma once

#include <algorithm>
#include <cstdint>

// Seconds since 1970.
std::int64_t worldSeconds();

struct WorldClock {
    std::int64_t now = 0, steady = 0;  // the world's time and the steady clock at the latest request
    // The world's time minus the machine's, in seconds. Whole days, so that evenings stay evenings.
    std::int64_t shift = 0;
    static constexpr const char* kName = "world clock";
    static bool fields(auto& io, auto& record) { return io(record.now, record.steady, record.shift); }

    void start() { advance(true); }    // called when the server has loaded the world
    void follow() { advance(false); }  // called before each request

private:
    void advance(bool isStart);
};

// The seconds until a wait ends. If the clock was set back by some hours, the wait is shortened to `longest`.
inline int secondsLeft(std::int64_t& end, int longest) {
    end = std::min(end, worldSeconds() + longest);
    return static_cast<int>(std::max<std::int64_t>(0, end - worldSeconds()));
}
