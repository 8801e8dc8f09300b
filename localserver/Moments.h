// Mends saved moments when the server's clock is set.
//
// A step back means that the clock was ahead before or is behind from now on; the server can't tell which.
// So a moment too far in the future becomes the latest that could be set now, and its old value is kept. If a
// step forward makes up for the step back later, the clock was only behind, and the old values return.
#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "engine/base/clock.h"
#include "localserver/OwnStates.h"

// Seconds. Clocks are corrected all the time: such a step begins no day or month twice.
constexpr int kCorrection = 60;

// What the server's clock showed at the latest request.
struct ServerClock {
    std::int64_t wall = 0, steady = 0;
    std::int64_t wentBackFrom = 0;  // 0: was never set back, or has passed that time since
    bool isLoaded = false;          // the machine may have restarted since, and the steady clock with it
    static ServerClock now() {
        return {.wall = engine::wallSeconds(), .steady = static_cast<std::int64_t>(engine::steadySeconds())};
    }
    void forgetUnknown() { isLoaded = true; }  // called after loading
    static constexpr const char* kName = "server clock";
    static bool fields(auto& io, auto& record) {
        return io(record.wall, record.steady, record.wentBackFrom, record.isLoaded);
    }
};

class Moments {
public:
    struct Kept {  // old values, by state and the order in which it names them
        std::map<std::string, std::int64_t> moments;
        static constexpr const char* kName = "kept moments";
        static bool fields(auto& io, auto& record) { return io(record.moments); }
    };

    Moments(std::int64_t last, std::int64_t present, bool isRight)
        : before(last), now(present), isPutRight(isRight) {}

    const std::int64_t before, now;  // what the clock showed, and what it shows
    const bool isPutRight;           // the clock was behind and is right again
    // Whether the clock was set forward past this moment.
    bool haveSkipped(std::int64_t moment) const { return before < moment && moment <= now; }

    // Limits the moment to `farthest`. Once the clock is right again, restores its old value.
    void bringNear(std::integral auto& moment, std::int64_t farthest) {
        auto& kept = m_owner->of<Kept>().moments;
        const std::string name = m_state + " " + std::to_string(m_next++);
        const auto place = kept.find(name);
        const auto set = [&moment](std::int64_t value) {
            moment = static_cast<std::decay_t<decltype(moment)>>(value);
        };
        if (isPutRight) {
            if (place != kept.end())
                set(std::max<std::int64_t>(moment, place->second));
        } else if (moment > farthest) {
            if (place == kept.end())
                kept[name] = moment;
            set(farthest);
        }
    }

    // Names the state whose moments come next.
    void open(OwnStates& owner, const char* state) {
        m_owner = &owner;
        m_state = state;
        m_next = 0;
    }

private:
    OwnStates* m_owner = nullptr;
    std::string m_state;
    int m_next = 0;
};

// Mends the dates of a list whose newest entry comes first: what was written while the clock was behind gets
// the date of the entry before.
void putInOrder(auto& entries, auto dateOf) {
    for (std::size_t i = entries.size(); i-- > 1;) {
        auto& date = std::invoke(dateOf, entries[i - 1]);
        date = std::max(date, std::invoke(dateOf, entries[i]));
    }
}
