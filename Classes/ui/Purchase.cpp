// Offers for real money.
#include "Classes/ui/Purchase.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Screen.h"

bool mayPayFor(const OneStoreItem& offer) {
    if (!isMonthCard(offer) || g_monthBuyLastDay == 0)
        return true;
    ShowLightweightNotification(LocalizedText("store_have_buy_month"));
    return false;
}

bool payFor(const OneStoreItem& offer) {
    const auto& products = rechargeState().g_ZephItemIdentifier;
    const auto product = products.find(static_cast<int>(offer.itemId));
    if (product == products.end())
        return false;
    JNIProxy::PurchaseInThirdPartyPlatform(formatText("%s,,%s,,%s,,%d,,%.2f", "", product->second, offer.name,
                                                      loginState().CurrentServerId, offer.price));
    return true;
}
