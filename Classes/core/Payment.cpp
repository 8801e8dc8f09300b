// Payments and their end.
#include "Classes/core/Payment.h"

#include <algorithm>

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

// Kept on the device for each player, which may end the game while the platform's window is open: how his
// last payment stands, how many are still to come, his VIP points before them, which rise with what he pays,
// and the days of his month card.
const char *const kStage = "Stage", *const kOpenCount = "Open", *const kPoints = "VipPoints",
                  *const kCardDays = "CardDays";
enum Stage {
    kNone,
    kOpen,
    kLate,  // the player knows it
    kSeen,  // it has come, and he has been told before the server said so
    kRest,  // it has come, but not the one before it
    kEnded
};

std::string keyOf(const char* what) {
    return formatText("payment%s_%d_%d", what, loginState().CurrentServerId, g_my_player_info.playerId);
}
int kept(const char* what) {
    return engine::settings().getInteger(keyOf(what));
}
void keep(const char* what, int value) {
    engine::settings().setInteger(keyOf(what), value);
}

Stage stage() {
    return static_cast<Stage>(kept(kStage));
}
void setStage(Stage stage) {
    keep(kStage, stage);
    engine::settings().flush();
}

void keepWhatHeOwns() {
    keep(kPoints, g_my_player_info.vipExp);
    keep(kCardDays, g_monthBuyLastDay);
}

// What he has paid for shows in what he owns.
bool hasCome() {
    return g_my_player_info.vipExp > kept(kPoints) || (kept(kCardDays) == 0 && g_monthBuyLastDay != 0);
}

// One of them. The game may be ended between any two of these: then it's told at the next start, or not at
// all, and never as late.
void book(Stage last) {
    const int left = std::max(0, kept(kOpenCount) - 1);
    setStage(left > 0 ? kRest : last);
    keep(kOpenCount, left);
    keepWhatHeOwns();
}

// What is said on the title would go with it.
void sayInGame(std::function<void()> say) {
    static const char owner = 0;
    if (!g_lander.isLeadingIn())
        return say();
    engine::director().timers().start(&owner, "say", {.interval = 0.5f, .realTime = true},
                                      [say = std::move(say)](float) {
                                          if (g_lander.isLeadingIn())
                                              return;
                                          engine::director().timers().stop(&owner, "say");
                                          say();
                                      });
}

// Wherever he is by now.
void tellSuccess() {
    constexpr int kOverTasks = 20'000;  // whose list may open on the same page
    sayInGame([] {
        ShowAlertView({.text = LocalizedText("PurchaseSuccess"),
                       .z = kOverTasks,
                       .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
    });
}

}  // namespace

// Whoever pays although a rest is late has given it up: the platform tells nobody that he has left its
// window.
void beginPayment() {
    const bool isOneMore = stage() != kRest && isPaymentOpen();
    keepWhatHeOwns();  // before it's open: what he had already is no payment
    keep(kOpenCount, isOneMore ? kept(kOpenCount) + 1 : 1);
    setStage(kOpen);
}

void endPayment() {
    if (stage() == kSeen)
        return setStage(kEnded);
    book(kEnded);
    tellSuccess();
}

bool tellPayment() {
    if (kept(kOpenCount) == 0 || !hasCome())
        return false;
    book(kSeen);
    tellSuccess();
    return true;
}

void lookForPayment() {
    if (!tellPayment() && stage() == kOpen) {
        setStage(kLate);
        sayInGame([] { ShowLightweightNotification(LocalizedText("payment_late")); });
    }
}

void gainUnpaidPoints(int points) {
    keep(kPoints, toInt(std::int64_t{kept(kPoints)} + points));
}

bool isPaymentOpen() {
    return kept(kOpenCount) > (hasCome() ? 1 : 0);
}

bool hasPaid() {
    return stage() >= kSeen || (stage() != kNone && hasCome());
}

void forgetPayment() {
    keep(kOpenCount, 0);
    setStage(kNone);
}
