// The event page of the month card.
#include "Classes/screens/events/ActivityMonthCardLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Purchase.h"
#include "Classes/ui/Screen.h"

namespace {

// Remembers whether a payment is under way, so that the player can't pay twice.
void setPaying(bool isPaying) {
    JNIProxy::setPayResult(isPaying ? "1" : "");
}
bool isPaying() {
    return JNIProxy::getPayResult() == "1";
}

}  // namespace

void ActivityMonthCardLayer::bind(Bindings& file) {
    file.member("buyBtn", m_buyBtn);
    file.member("status", m_status);
    file.member("descript", m_descript);
    file.member("text", m_text);
    file.button("buyCallback", [this] { buyCallback(); });
}

bool ActivityMonthCardLayer::init() {
    loadDesignerFile(*this, "act_on_cards_ccbi");
    RechargeState& offers = rechargeState();
    if (offers.g_storeItemList.empty())
        GetZephProductList(offers.g_storeItemList, offers.g_ZephItemIdentifier);
    const auto card = std::ranges::find_if(offers.g_storeItemList, isMonthCard);
    if (card != offers.g_storeItemList.end()) {
        write(m_text, descriptionOf(*card));
        m_buyBtn->setTitle(formatText(LocalizedText("month_card_price"), priceOf(*card)));
    }
    m_withoutCard = {m_descript->text(), m_status->text(), m_status->color()};
    hearReplies(*this);
    show();
    return true;
}

void ActivityMonthCardLayer::onEnter() {
    Layer::onEnter();
    setPaying(false);
    if (g_monthBuyLastDay == 0)
        ask(*this, e_command::getMonthCard, AckMonthlyAwardLastDay());
}

// `g_monthBuyLastDay` is 1 on the card's last day and 0 without a card.
void ActivityMonthCardLayer::show() {
    const bool hasCard = g_monthBuyLastDay != 0;
    write(m_descript,
          hasCard ? formatText(LocalizedText("month_card_day"), g_monthBuyLastDay - 1) : m_withoutCard.days);
    write(m_status, hasCard ? LocalizedText("vip_gift_already_buy") : m_withoutCard.status);
    m_status->setColor(hasCard ? colours::good : m_withoutCard.colour);
    m_buyBtn->setEnabled(!hasCard);
}

// Opens the platform's payment window. The platform, not the client, reports the purchase to the server.
void ActivityMonthCardLayer::buyCallback() {
    const auto& offers = rechargeState().g_storeItemList;
    const auto card = std::ranges::find_if(offers, isMonthCard);
    if (card == offers.end())
        return;
    if (isPaying()) {
        // The answer resets `isPaying`, in case the payment was cancelled.
        ask(*this, e_command::getMonthCard, AckMonthlyAwardLastDay());
        return ShowLightweightNotification("you are in purchasing, please wait!");
    }
    askToPay(*card, [offer = *card] {
        if (payFor(offer))
            setPaying(true);
    });
}

void ActivityMonthCardLayer::OnMonthBuyStatusCallback(AckMonthlyAwardLastDay&) {
    setPaying(false);
    show();
}

void ActivityMonthCardLayer::OnOrderPaySuccess(OrderPaySuccess&) {
    setPaying(false);
}
