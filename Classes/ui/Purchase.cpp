// Offers for real money.
#include "Classes/ui/Purchase.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/Payment.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Screen.h"

std::string priceOf(const OneStoreItem& offer) {
    const std::string price = JNIProxy::formatPrice(offer.price);
    return price.empty() ? formatText("%.2f", offer.price) : price;
}

// The text comes from the server, so it isn't used as a format: only the first "%d" is replaced, by the month
// card's days.
std::string descriptionOf(const OneStoreItem& offer) {
    constexpr const char* kMonthDays = "30";
    std::string text = offer.description;
    if (const std::size_t place = text.find("%d"); isMonthCard(offer) && place != std::string::npos)
        text.replace(place, 2, kMonthDays);
    return text;
}

void askToPay(const OneStoreItem& offer, std::function<void()> pay) {
    if (isMonthCard(offer) && g_monthBuyLastDay != 0)
        return ShowLightweightNotification(LocalizedText("store_have_buy_month"));
    if (showArrivedPayment())  // an earlier payment has arrived: only shows its success
        return;
    if (!isPaymentOpen())
        return pay();
    const auto payAgain = [pay = std::move(pay)] {
        if (isPaymentOpen())  // the earlier payment may have arrived while the box was open
            pay();
    };
    ShowAlertView(LocalizedText("payment_again"), {{LocalizedText("alertview_confirm"), payAgain},
                                                   {LocalizedText("alertview_cancel"), nullptr}});
}

bool payFor(const OneStoreItem& offer) {
    const auto& products = rechargeState().g_ZephItemIdentifier;
    const auto product = products.find(static_cast<int>(offer.itemId));
    if (product == products.end()) {
        if (!isPaymentOpen())
            forgetPayment();
        return false;
    }
    beginPayment();
    JNIProxy::PurchaseInThirdPartyPlatform(formatText("%s,,%s,,%s,,%d,,%.2f", "", product->second, offer.name,
                                                      loginState().CurrentServerId, offer.price));
    return true;
}
