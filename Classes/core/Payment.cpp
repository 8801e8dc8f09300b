// Payments and their end.
#include "Classes/core/Payment.h"

#include "Classes/core/Lander.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/StoreState.h"
#include "engine/director.h"
#include "engine/settings.h"
#include "share/include/LocaleConfig.h"

namespace {

// Kept on the device, which may end the game while the platform's window is open: whose payment it is, how
// it stands, his VIP points before it, which rise with what he pays, and the days of his month card.
const std::string kPlayer = "paymentPlayer", kStage = "paymentStage", kPoints = "paymentVipPoints",
                  kCardDays = "paymentCardDays";
enum Stage { kNone, kOpen, kLate, kSeen, kEnded };  // late: the player knows it; seen: and has been told

Stage stage() {
    const engine::Settings& kept = engine::settings();
    return kept.getInteger(kPlayer) == g_my_player_info.playerId ? static_cast<Stage>(kept.getInteger(kStage))
                                                                 : kNone;
}

// What he has paid for shows in what he owns.
bool hasCome() {
    const engine::Settings& kept = engine::settings();
    return g_my_player_info.vipExp > kept.getInteger(kPoints) ||
           (kept.getInteger(kCardDays) == 0 && g_monthBuyLastDay != 0);
}

void setStage(Stage stage) {
    engine::settings().setInteger(kPlayer, g_my_player_info.playerId);
    engine::settings().setInteger(kStage, stage);
    engine::settings().flush();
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

void beginPayment() {
    engine::settings().setInteger(kPoints, g_my_player_info.vipExp);
    engine::settings().setInteger(kCardDays, g_monthBuyLastDay);
    setStage(kOpen);
}

void endPayment() {
    const bool isTold = stage() == kSeen;
    setStage(kEnded);
    if (!isTold)
        tellSuccess();
}

void lookForPayment() {
    const Stage now = stage();
    if (now != kOpen && now != kLate)
        return;
    const bool isThere = hasCome();
    setStage(isThere ? kSeen : kLate);
    if (isThere)
        tellSuccess();
    else if (now == kOpen)
        sayInGame([] { ShowLightweightNotification(LocalizedText("payment_late")); });
}

bool isPaymentOpen() {
    return (stage() == kOpen || stage() == kLate) && !hasCome();
}

bool hasPaid() {
    return stage() != kNone && !isPaymentOpen();
}

void forgetPayment() {
    setStage(kNone);
}
