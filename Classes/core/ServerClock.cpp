// The server's last word, and the steady clock since.
#include "Classes/core/ServerClock.h"

#include <cstdlib>

#include "Classes/core/state/State.h"

namespace {

constexpr std::int64_t kOnTheWay = 1;  // seconds: messages are rounded, and take their time

struct ServerWord {
    double ahead = 0;  // of the steady clock; 0: no word yet
};

double& ahead() {
    return state<ServerWord>().ahead;
}

}  // namespace

std::int64_t serverNow() {
    return ahead() == 0 ? engine::wallSeconds()
                        : static_cast<std::int64_t>(std::floor(engine::steadySeconds() + ahead()));
}

// A word that differs by no more than its way changes nothing, so that no countdown stumbles.
void takeServerTime(std::int64_t now) {
    if (now > 0 && (ahead() == 0 || std::abs(now - serverNow()) > kOnTheWay))
        ahead() = static_cast<double>(now) - engine::steadySeconds();
}
