// Buys an offer for real money.
#include "Classes/ui/Purchase.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Screen.h"

void buyForMoney(Node& screen, const OneStoreItem& offer, std::function<void()> refresh) {
    if (isMonthCard(offer) && g_monthBuyLastDay != 0)
        return ShowLightweightNotification(LocalizedText("store_have_buy_month"));
    const auto& products = rechargeState().g_ZephItemIdentifier;
    if (const auto product = products.find(static_cast<int>(offer.itemId)); product != products.end())
        JNIProxy::PurchaseInThirdPartyPlatform(formatText("%s,,%s,,%s,,%d,,%.2f", "", product->second,
                                                          offer.name, loginState().CurrentServerId,
                                                          offer.price));
    requestOnce(screen, e_command::orderStoreItem,
                ReqStoreItemOrder{.itemId = offer.itemId, .clientVersion = JNIProxy::getVersion()},
                std::move(refresh));
}
