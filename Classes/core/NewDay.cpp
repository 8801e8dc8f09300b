// Decides when the client requests again what a new day may have changed.
#include "Classes/core/NewDay.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "Classes/core/LoginData.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/State.h"
#include "Classes/net/SocketClient.h"

namespace {

using Ask = std::shared_ptr<const std::function<void()>>;

// The callbacks that the pages on the stage have passed to `hearRenewal`.
std::vector<Ask>& questions() {
    static std::vector<Ask> kept;
    return kept;
}

// The time of the server's midnight is unknown, but in every time zone it falls on a quarter of an hour.
// `serverNow()` may be up to `kLate` seconds ahead of the server's clock: when the server's day begins, it
// may already show that many seconds past the quarter.
constexpr int kQuarter = 15 * 60, kLate = 5;
constexpr int kBehind = 10;   // seconds that `serverNow()` may be behind when a request reaches the server
constexpr int kSpread = 120;  // seconds over which all clients' requests are spread, to spare the server

std::int64_t& lastAsked() {
    return state<std::int64_t, struct LastAsked>();
}

// Ticket of the newest open question at the end of `renewPages`; 0: no question was open.
int& lastQuestion() {
    return state<int, struct LastQuestion>();
}

// Whether the day may have changed since `lastAsked()`, if it changes `late` seconds after the quarter.
bool mayBeOver(int late) {
    return (lastAsked() - late) / kQuarter != (serverNow() - late) / kQuarter;
}

void askAnew() {
    askForToday();
    renewPages();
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

void renewPages() {
    lastAsked() = serverNow();
    const std::vector<Ask> all = questions();
    for (const Ask& question : all)
        if (std::ranges::count(questions(), question) > 0)  // an earlier callback may have closed this page
            (*question)();
    const std::vector<Question>& open = SocketClient::GetInstance()->questions().all();
    lastQuestion() = open.empty() ? 0 : open.back().ticket;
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

void makeSureOfToday() {
    if (!awaitsToday() && serverNow() % kQuarter >= kQuarter - kBehind)
        askAnew();
}

// Each reconnect requests the new day's values again, so they are still to come while the connection is lost.
bool awaitsToday() {
    const SocketClient& server = *SocketClient::GetInstance();
    return !server.isConnectToServer() || server.questions().has(e_command::login) ||
           server.isAwaited(lastQuestion());
}
