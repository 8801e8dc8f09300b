// Computes the server's present time from the time in its messages and the steady clock.
#include "Classes/core/ServerClock.h"

#include <cstdlib>

#include "Classes/core/state/State.h"

namespace {

constexpr std::int64_t kTolerance = 1;  // seconds of tolerance: messages take time to arrive

struct ServerWord {
    double ahead = 0;  // server time minus steady clock; 0: nothing received yet
};

double& ahead() {
    return state<ServerWord>().ahead;
}

}  // namespace

std::int64_t serverNow() {
    return ahead() == 0 ? engine::wallSeconds()
                        : static_cast<std::int64_t>(std::floor(engine::steadySeconds() + ahead()));
}

// A difference within the tolerance changes nothing, so that countdowns don't jump.
void takeServerTime(std::int64_t now) {
    if (now > 0 && (ahead() == 0 || std::abs(now - serverNow()) > kTolerance))
        ahead() = static_cast<double>(now) - engine::steadySeconds();
}
