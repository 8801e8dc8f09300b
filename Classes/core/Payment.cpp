// Payments with real money.
#include "Classes/core/Payment.h"

#include <sstream>

#include "Classes/core/Lander.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/StoreState.h"
#include "engine/base/text_format.h"
#include "engine/director.h"
#include "engine/settings.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

namespace {

// A player's last payment, with his VIP points and the days of his month card before it. The payment has
// arrived when the points have risen, or when a month card has begun.
struct Payment {
    enum Stage {
        none,
        open,
        late,  // open, and the player has been told that it is late
        ended
    } stage = none;
    int points = g_my_player_info.vipExp, cardDays = g_monthBuyLastDay;

    bool hasArrived() const {
        return g_my_player_info.vipExp > points || (cardDays == 0 && g_monthBuyLastDay != 0);
    }
    bool isPending() const { return stage == open || stage == late; }
};

// Payments are stored on the device, since the player may end the game while the platform's window is open.
std::string keyOfPlayer() {
    return formatText("payment_%d_%d", loginState().CurrentServerId, g_my_player_info.playerId);
}

Payment lastPayment() {
    Payment payment;
    int stage = Payment::none;
    std::istringstream kept(engine::settings().getText(keyOfPlayer()));
    if (kept >> stage >> payment.points >> payment.cardDays)
        payment.stage = static_cast<Payment::Stage>(stage);
    return payment;
}

void keep(const Payment& payment) {
    engine::settings().setText(keyOfPlayer(),
                               formatText("%d %d %d", payment.stage, payment.points, payment.cardDays));
    engine::settings().flush();
}

// Waits until the player is in the game, since a message on the title screen would vanish with it.
void showInGame(std::function<void()> say) {
    static const char owner = 0;
    if (!g_lander.hasDelegate())
        return say();
    engine::director().timers().start(&owner, "say", {.interval = 0.5f, .realTime = true},
                                      [say = std::move(say)](float) {
                                          if (g_lander.hasDelegate())
                                              return;
                                          engine::director().timers().stop(&owner, "say");
                                          say();
                                      });
}

void showSuccess() {
    keep({.stage = Payment::ended});
    constexpr int kOverTasks = 20'000;  // the task list may open on the same page
    showInGame([] {
        ShowAlertView({.text = LocalizedText("PurchaseSuccess"),
                       .z = kOverTasks,
                       .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
    });
}

}  // namespace

// Replaces an earlier payment, even if it hasn't arrived: the player may have closed the platform's window
// without paying, and the platform doesn't report that.
void beginPayment() {
    keep({.stage = Payment::open});
}

void endPayment() {
    const Payment payment = lastPayment();
    if (payment.stage != Payment::ended || payment.hasArrived())  // otherwise the success has been shown
        showSuccess();
}

bool showArrivedPayment() {
    const Payment payment = lastPayment();
    if (!payment.isPending() || !payment.hasArrived())
        return false;
    showSuccess();
    return true;
}

void lookForPayment() {
    Payment payment = lastPayment();
    if (showArrivedPayment() || payment.stage != Payment::open)
        return;
    payment.stage = Payment::late;
    keep(payment);
    showInGame([] {
        if (isPaymentOpen())  // the payment may have arrived while the home page was opening
            ShowLightweightNotification(LocalizedText("payment_late"));
    });
}

void gainUnpaidPoints(int points) {
    Payment payment = lastPayment();
    payment.points = toInt(std::int64_t{payment.points} + points);
    keep(payment);
}

bool isPaymentOpen() {
    const Payment payment = lastPayment();
    return payment.isPending() && !payment.hasArrived();
}

bool hasPaid() {
    return lastPayment().stage != Payment::none && !isPaymentOpen();
}

void forgetPayment() {
    keep({});
}
