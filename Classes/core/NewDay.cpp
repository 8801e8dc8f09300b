// Who asks again, and when.
#include "Classes/core/NewDay.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "Classes/core/LoginData.h"
#include "Classes/core/PlayerState.h"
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
constexpr int kQuarter = 15 * 60, kLate = 5;
constexpr int kSpread = 120;  // seconds: all players at once would be too much for the server

std::int64_t& lastAsked() {
    return state<std::int64_t, struct LastAsked>();
}

// Whether the day may have changed since, if it changes so many seconds late.
bool mayBeOver(int late) {
    return (lastAsked() - late) / kQuarter != (serverNow() - late) / kQuarter;
}

void askAnew() {
    askForToday();
    tellRenewal();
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
    lastAsked() = serverNow();
    const std::vector<Ask> all = questions();
    for (const Ask& question : all)
        if (std::ranges::count(questions(), question) > 0)  // one page may have led another away
            (*question)();
}

void lookForNewDay() {
    const int ownMoment = g_my_player_info.playerId % kSpread;
    if (mayBeOver(kLate) && (serverNow() - kLate) % kQuarter >= ownMoment)
        askAnew();
}

void showToday() {
    if (mayBeOver(0) || mayBeOver(kLate))
        askAnew();
}
