// The list of all states, and how each is reset.
#include "Classes/core/state/State.h"

#include <vector>

#include "Classes/core/state/Stay.h"

namespace {

struct Resets {
    detail::Reset whole, account;
};

std::vector<Resets>& resets() {
    // Created at the first call, because states register from initializers of globals in other
    // files, which may run before this file's own globals would exist.
    static std::vector<Resets> all;
    return all;
}

std::vector<std::function<void()> (*)()>& places() {
    static std::vector<std::function<void()> (*)()> all;
    return all;
}

std::vector<void (*)()>& stays() {
    static std::vector<void (*)()> all;
    return all;
}

}  // namespace

void detail::rememberReset(Reset whole, Reset account) {
    resets().push_back({whole, account});
}

bool keepWithPlaces(std::function<void()> (*keep)()) {
    places().push_back(keep);
    return true;
}

std::function<void()> keepPlaces() {
    std::vector<std::function<void()>> kept;
    // Each `keep` copies its values now. The returned function owns the copies, so it can restore
    // them more than once.
    for (const auto keep : places())
        kept.push_back(keep());
    return [kept = std::move(kept)] {
        for (const auto& giveBack : kept)
            giveBack();
    };
}

bool detail::forgetWithStay(void (*forget)()) {
    stays().push_back(forget);
    return true;
}

void beginStay() {
    for (const auto forget : stays())
        forget();
}

void forgetAccountStates() {
    // A reset must not be the first use of another state: that would register it and grow the list
    // during this loop.
    for (const Resets& one : resets())
        one.account();
}

void resetStates() {
    for (const Resets& one : resets())
        one.whole();
}
