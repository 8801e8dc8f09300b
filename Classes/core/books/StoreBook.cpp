// The book for what the player draws and buys, in the game and for real money.
#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/Gifts.h"
#include "Classes/core/Payment.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/ItemMessages.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

namespace {

// The replies carry the new total and not a difference, so the old count is overwritten. The cast
// is needed because the messages count gems unsigned while the player's record is signed.
void takeGems(std::uint32_t gems) {
    g_my_player_info.gems = static_cast<std::int32_t>(gems);
}

// Stays silent unless `isAnswer()` holds, so a handler can call it without checking that itself.
void showSuccess(const char* text, int power = 0) {
    if (isAnswer())
        ShowLightweightNotification(LocalizedText(text) + gainedPowerText(power));
}

// The kind of draw is read from the shared draw state and not from the reply, so `m_lotterType`
// must still name the draw being answered. Only the two free kinds have a free turn to end. The
// lists are passed by value, which leaves the reply whole for `applyReward`.
void takeDraw(const LotteryResponse& reply) {
    DrawState& draw = drawState();
    draw.take(reply.cards, reply.items, reply.equips);
    if (draw.m_lotterType == DRAW_FREE_FRIEND)
        storeState().endFriendDraw();
    else if (draw.m_lotterType == DRAW_FREE_GEM)
        storeState().endGemDraw();
}

// Turns the server's store messages into changes of the shared state. Handlers that can be refused
// check for it first and return before they write anything, so the state here stays as it was.
// What counts as success differs by message: a flag, a result of 0, or a result equal to a value
// that the reply itself carries.
class StoreBook : public IEventObserver {
public:
    // --- draws
    void OnLotterResultCallback(LotteryResponse& reply) override {
        if (!reply.success)
            return refuse();
        takeDraw(reply);
        applyReward(reply);
        setItemCounts(reply.itemCounts1);
        setItemCounts(reply.itemCounts2);
        // These totals are written after `applyReward`, so the server's numbers stand whatever the
        // reward did to the same fields.
        g_my_player_info.gems = reply.player.gems;
        g_my_player_info.friendPoints = reply.player.friendPoints;
        g_my_player_info.gold = reply.player.gold;
    }
    void OnReqTenLotteryRewardCallback(TokenFreeLottery10TimesReward& reply) override { takeGift(reply); }
    void OnFreeLotterFriendCallback(FriendFreeLotteryInfo& reply) override { storeState().take(reply); }
    void OnFreeLotterGemCallback(TokenFreeLotteryInfo& reply) override { storeState().take(reply); }
    void OnChangeLotteryPoolCallback(ChangeMyLotteryPoolResult& reply) override {
        if (reply.result != 0)
            return refuse(reply.result);
        g_lotteryPool = reply.pool;
        takeGems(reply.gems);
    }

    // --- bag room and power
    void OnBuyBagResultCallback(BuyBagResult& reply) override {
        if (!reply.success)
            return refuse();
        g_my_player_info.cardBagSize = static_cast<std::int32_t>(reply.cardBagSize);
        takeGems(reply.gems);
        showSuccess("buy_bag_success");
    }
    void OnBuyEquipBagResultCallback(AckEquipBuyBag& reply) override {
        // `bought` is the value that `result` has on success; any other result is passed on as the
        // reason for the refusal.
        if (reply.result != reply.bought)
            return refuse(reply.result);
        g_my_player_info.equipBagSize = static_cast<std::int32_t>(reply.equipBagSize);
        takeGems(reply.gems);
        showSuccess("buy_bag_success");
    }
    void OnBuyPowerResultCallback(BuyPowerResult& reply) override {
        if (!reply.success)
            return refuse();
        // Has the same condition as the toast below, whereas the gems and power are taken over in
        // either case.
        if (isAnswer())
            ++g_powerBuyCount.boughtToday;
        takeGems(reply.gems);
        // Must be read before the new power is stored, or the gain shown would be 0.
        const int before = currentPower();
        // Caps the power at the configured limit. With a limit of 100, a reply of 120 and 90
        // before, 100 is stored and the toast gets a gain of 10.
        g_my_player_info.power =
            std::min(static_cast<int>(reply.power), InitialPlayerConfig::GetInstance()->GetPower());
        CountDown::GetInstance()->up_server_time(0, 0, g_my_player_info.power);
        showSuccess("buy_power_success", toInt(std::int64_t{g_my_player_info.power} - before));
    }

    // --- the honor store
    void OnReqRandomItemCallback(MyRandStoreItems& reply) override { honorStoreState().take(reply); }
    void OnBuyRandomItemCallback(BuyRandStoreItemResult& reply) override {
        if (reply.result != reply.bought)
            return refuse(reply.result);
        applyReward(reply);
        takePlayerInfo(reply.player);
        honorStoreState().take(reply.store);
    }
    void OnRandomStoreCallback(RandMyStoreResult& reply) override {
        if (reply.result != reply.renewed)
            return refuse(reply.result);
        takeGems(reply.gems);
        honorStoreState().take(reply.store);
    }

    // --- VIP gifts, and payments with real money
    void OnBuyVipGiftCallback(buy_vip_gift_result& reply) override {
        if (reply.result != reply.bought)
            return refuse(reply.result);
        applyReward(reply.reward);
    }
    // Puts the month card first.
    void OnCheckStoreItemListCallBack(StoreItems& reply) override {
        // An empty list leaves the offers received earlier in place.
        if (reply.items.empty())
            return;
        auto& offers = rechargeState().g_storeItemList;
        offers = reply.items;
        // The month card is the offer with item id 0. The rotation moves it to the front and keeps
        // the order of the others: ids 5, 7, 0, 9 become 0, 5, 7, 9. Without such an offer the
        // order stays as received.
        const auto month = std::ranges::find(offers, 0u, &OneStoreItem::itemId);
        if (month != offers.end())
            std::rotate(offers.begin(), month, month + 1);
    }
    void OnOrderPaySuccess(OrderPaySuccess& paid) override {
        // Equal totals mean that no gems were added, so neither the gem count nor the payment is
        // touched.
        if (paid.newGems == paid.oldGems)
            return;
        takeGems(paid.newGems);
        endPayment();
    }
};

}  // namespace

IEventObserver& storeBook() {
    static StoreBook& book = *new StoreBook;  // never destroyed: the connection refers to it until the end
    return book;
}
