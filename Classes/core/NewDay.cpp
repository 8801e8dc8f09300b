// Who asks again, and when.
#include "Classes/core/NewDay.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "Classes/core/LoginData.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/State.h"

namespace {

using Ask = std::shared_ptr<const std::function<void()>>;

// Of the pages that are on the stage.
std::vector<Ask>& questions() {
    static std::vector<Ask> kept;
    return kept;
}

// Nobody tells where the server's midnight is, but in every zone it falls on a quarter of an hour. Its clock
// may be some seconds behind what it has told.
std::int64_t quarter() {
    constexpr int kQuarter = 15 * 60, kLate = 5;
    return (serverNow() - kLate) / kQuarter;
}

std::int64_t& lastAsked() {
    return state<std::int64_t, struct LastAsked>();
}

}  // namespace

void hearRenewal(engine::Node& page, std::function<void()> ask) {
    page.followStage(
        [question = std::make_shared<const std::function<void()>>(std::move(ask))](bool onStage) {
            if (onStage)
                questions().push_back(question);
            else
                std::erase(questions(), question);
        });
}

void tellRenewal() {
    lastAsked() = quarter();
    const std::vector<Ask> all = questions();
    for (const Ask& question : all)
        if (std::ranges::count(questions(), question) > 0)  // one page may have led another away
            (*question)();
}

void lookForNewDay() {
    if (lastAsked() == quarter())
        return;
    askForToday();
    tellRenewal();
}
