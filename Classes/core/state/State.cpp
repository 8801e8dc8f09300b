// The states that exist, and how each is reset.
#include "Classes/core/state/State.h"

#include <vector>

namespace {

struct Resets {
    detail::Reset whole, account;
};

std::vector<Resets>& resets() {
    static std::vector<Resets> all;
    return all;
}

}  // namespace

void detail::rememberReset(Reset whole, Reset account) {
    resets().push_back({whole, account});
}

void forgetAccountStates() {
    for (const Resets& one : resets())
        one.account();
}

void resetStates() {
    for (const Resets& one : resets())
        one.whole();
}
