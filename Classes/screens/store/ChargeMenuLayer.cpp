// The page where gems and the month card are bought for real money.
#include "Classes/screens/store/ChargeMenuLayer.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Purchase.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/VIPConfig.h"

namespace {

// Lists what can be bought for real money and turns a touch on a row into an order. `init` copies
// the shared offers into `m_offers`; the rows and the touch handler both find an offer there by
// its row index, so the copy and the number of rows have to change together. Server replies arrive
// in the observer methods, which redraw the list, the VIP numbers or the gift badge. Several of
// them ask for the first recharge status again, and the reply to that only redraws, so the chain
// ends there.
const Rect kList{15, 238, 600, 424};
constexpr Size kRow{580, 127};
constexpr int kGiftTasks = 1;

struct Offers : RowList {
    using RowList::RowList;
    bool costsSomething() const override { return true; }
};

void fill(ListRow& row, const OneStoreItem& offer) {
    row.setText("name", offer.name);
    row.setText("price", priceOf(offer));
    const auto& status = rechargeState().g_firstRechargeRecord;
    // Without a record of the first recharge no row claims to be doubled. With one, a `flag2` of
    // zero marks the rows other than the month card's.
    const bool isDoubled = !isMonthCard(offer) && status && !status->flag2;
    row.setShown("doubleSign", isDoubled);
    if (!isMonthCard(offer))
        return row.setText("addon",
                           descriptionOf(offer) + (isDoubled ? "\n" + LocalizedText("doubled_once") : ""));
    // The row shows one day less than the stored number: 30 is shown as 29, and 1 as 0. A stored 0
    // means that no card is active, so the offer's description appears instead.
    const bool isActive = g_monthBuyLastDay != 0;
    row.setText("addon", isActive ? formatText(LocalizedText("month_card_days"), g_monthBuyLastDay - 1)
                                  : descriptionOf(offer) + "\n" + LocalizedText("no_purchase_monthly"));
}

}  // namespace

void ChargeMenuLayer::bind(Bindings& file) {
    file.member("giveGiftButton", m_giveGiftButton);
    file.member("vipNow", m_vipNow);
    file.member("vipNext", m_vipNext);
    file.member("needGem", m_needGem);
    file.member("text1", m_text1);
    file.member("text2", m_text2);
    file.member("text3", m_text3);
    file.member("highest", m_highest);
    file.button("OnBackButtonClicked", leadBack());
    file.button("goToChargeMenuLayer", leadTo(SCENE_GIFTS));
}

bool ChargeMenuLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "recharge_ccbi");
    showVip();
    RechargeState& offers = rechargeState();
    // The shared list outlives this page, so the products are requested only while it is empty.
    if (offers.g_storeItemList.empty())
        GetZephProductList(offers.g_storeItemList, offers.g_ZephItemIdentifier);
    m_offers = offers.g_storeItemList;
    m_list = create<Offers>(kList, kRow);
    m_list->rows<ListRow>(
        [this](ListRow& row, int index) { fill(row, m_offers[static_cast<std::size_t>(index)]); },
        "recharge_item_ccbi", ListRow::Buttons{{"onCheckBoxButtonClicked", {}}});
    m_list->touched = [this](int index) {
        const OneStoreItem& offer = m_offers[static_cast<std::size_t>(index)];
        // The offer is captured by value: a new list may replace `m_offers` while the player is
        // still being asked, and a reference into the old one would dangle.
        askToPay(offer, [this, offer] { buy(offer); });
    };
    addChild(m_list, -1);
    hearReplies(*this);
    m_list->show(static_cast<int>(m_offers.size()));
    m_gifts = create<CountBadge>();
    // Needs the button's position, so the designer file must be loaded before.
    m_gifts->setPosition(m_giveGiftButton->position() + Point{30, 20});
    addChild(m_gifts, 1000);
    countGifts();
    return true;
}

void ChargeMenuLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getFirstRecharge);
    if (g_monthBuyLastDay == 0)
        ask(*this, e_command::getMonthCard, AckMonthlyAwardLastDay());
}

// With level 3, 250 experience and 400 needed for level 4, this writes "3", "4" and "150". At the
// highest level `next` is held at that level, so `GetExpNeed` isn't asked for one beyond it, and
// the labels about the next level give way to `m_highest`.
void ChargeMenuLayer::showVip() {
    const VIPConfig& vip = *VIPConfig::GetInstance();
    const int experience = g_my_player_info.vipExp, now = vip.GetLevel(experience);
    const int next = std::min(now + 1, vip.GetMaxVipLevel());
    write(m_vipNow, formatText("%d", now));
    write(m_vipNext, formatText("%d", next));
    write(m_needGem, formatText("%d", static_cast<long long>(vip.GetExpNeed(next)) - experience));
    for (const auto& part : {m_needGem, m_vipNext, m_text1, m_text2, m_text3})
        part->setVisible(now < vip.GetMaxVipLevel());
    m_highest->setVisible(now >= vip.GetMaxVipLevel());
}

void ChargeMenuLayer::countGifts() {
    int finished = 0;
    // The number comes back through the first argument.
    isTaskHasCompleteWithEnterance(finished, kGiftTasks);
    m_gifts->setCount(finished);
}

void ChargeMenuLayer::buy(const OneStoreItem& offer) {
    // Comes before the request because the order's options carry its result.
    const bool isPaid = payFor(offer);
    // Only the order is sent here. The payment's result arrives later, as `OnOrderPaySuccess`.
    requestOnce(
        *this, e_command::orderStoreItem,
        ReqStoreItemOrder{.itemId = offer.itemId, .clientVersion = JNIProxy::getVersion()},
        {.isThere = [] { return true; }, .show = [this](const Gained&) { showVip(); }, .isPaid = isPaid},
        [this] { showVip(); });
}

void ChargeMenuLayer::OnStoreItemOrderCallBack(StoreItemOrder& order) {
    ask(*this, e_command::getFirstRecharge);
    // The platform's purchase needs the server's order, so it starts here and not in `buy`.
    PurchaseInThirdPartyPlatform(order);
}

void ChargeMenuLayer::OnOrderPaySuccess(OrderPaySuccess&) {
    showVip();
    ask(*this, e_command::getFirstRecharge);
}

void ChargeMenuLayer::OnCheckStoreItemListCallBack(StoreItems&) {
    m_offers = rechargeState().g_storeItemList;
    // Passes the new number of rows, as the new list may be shorter or longer than the old one.
    m_list->refresh(static_cast<int>(m_offers.size()));
}

void ChargeMenuLayer::OnMonthBuyStatusCallback(AckMonthlyAwardLastDay&) {
    ask(*this, e_command::getFirstRecharge);
    // The month card's row reads `g_monthBuyLastDay` only when it is filled, so the rows must be
    // filled again.
    m_list->refresh();
}

void ChargeMenuLayer::OnFirstRechargeStatusCallback(AckDoubleRechargeStatus&) {
    m_list->refresh();
    countGifts();  // a purchase may have finished a gift task
}
