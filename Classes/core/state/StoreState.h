// The store, the offers for real money, and the free draws.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "share/include/Numbers.h"

// The store's tabs. The store opens with the tab that `StoreState::tabType` names.
enum STORE_TAB_TYPE { STORE_TAB_CARDS = 1, STORE_TAB_EQUIPS, STORE_TAB_ITEMS, STORE_TAB_HONOR };

struct StoreState {
    int tabType = STORE_TAB_CARDS;
    // Free draws of two kinds: in place of draws for friend points, and in place of draws for gems.
    int friendFreeTimes = 0;                           // how many of the first kind are left today
    TimeLeft friendFreeCount, gemFreeCount{kGemWait};  // until the next free draw
    bool isFriendDrawFree() const { return friendFreeTimes != 0 && friendFreeCount.seconds() == 0; }
    bool isGemDrawFree() const { return gemFreeCount.seconds() == 0; }
    bool haveChanceToFreeLottery() const { return isFriendDrawFree() || isGemDrawFree(); }
    void take(const FriendFreeLotteryInfo& reply) {
        friendFreeTimes = toInt(reply.freeTimes);
        friendFreeCount = TimeLeft(reply.freeCount);
    }
    void take(const TokenFreeLotteryInfo& reply) { gemFreeCount = TimeLeft(reply.freeCount); }
    // To be called after a free draw, so that no other is offered as free until the server sends new times.
    void endFriendDraw() { friendFreeTimes = 0; }
    void endGemDraw() { gemFreeCount = TimeLeft(kGemWait); }

private:
    static constexpr std::uint32_t kGemWait = 259'200;
};
inline StoreState& storeState() {
    return state<StoreState>();
}

inline PowerBuyCount& g_powerBuyCount = state<PowerBuyCount>();
inline int& g_monthBuyLastDay = state<int, struct MonthBuyLastDay>();

// The honor store. A purchase names an offer by its `slot`.
struct HonorStoreState {
    std::vector<RandStoreItem> items;
    TimeLeft timeLeft;     // until the offers are renewed
    int refreshPrice = 0;  // gems for renewing the offers at once
    int refreshCount = 0;  // how often the player has renewed the offers today
    void take(const MyRandStoreItems& reply) {
        *this = {.items = reply.items,
                 .timeLeft = TimeLeft(reply.secondsLeft()),
                 .refreshPrice = reply.refreshPrice(),
                 .refreshCount = reply.refreshCount()};
    }
    // Returns all but the time left, to find out whether the offers or their refresh price have changed.
    MyRandStoreItems offer() const {
        return {.items = items, .value3 = refreshPrice, .value4 = refreshCount};
    }
};
inline HonorStoreState& honorStoreState() {
    return state<HonorStoreState>();
}

struct VipState {
    SCENE_ID m_vipLastScene = SCENE_HOME;  // the page that "back" leads to from the VIP page
};
inline VipState& vipState() {
    return state<VipState>();
}

struct RechargeState {
    std::vector<OneStoreItem> g_storeItemList;                     // the month card first, if there is one
    std::map<int, std::string> g_ZephItemIdentifier;               // by `itemId`: the platform's product id
    std::optional<AckDoubleRechargeStatus> g_firstRechargeRecord;  // empty until received
};
inline RechargeState& rechargeState() {
    return state<RechargeState>();
}
