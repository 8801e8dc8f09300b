// The store, the offers for real money, and the free draws.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/StoreMessages.h"

struct StoreState {
    int tabType = 1;
    // Free draws: how many are left of the friend draw, and the seconds until each kind is free.
    int friendFreeTimes = 0, friendFreeCount = 0, gemFreeCount = 259200;
    bool isFriendDrawFree() const { return friendFreeTimes != 0 && friendFreeCount == 0; }
    bool isGemDrawFree() const { return gemFreeCount == 0; }
    bool haveChanceToFreeLottery() const { return isFriendDrawFree() || isGemDrawFree(); }
    // Once a second, by the one screen that keeps the time.
    void countDownToFreeDraws() {
        for (int* const seconds : {&friendFreeCount, &gemFreeCount})
            if (*seconds > 0)
                --*seconds;
    }
    void take(const FriendFreeLotteryInfo& reply) {
        friendFreeTimes = static_cast<int>(reply.freeTimes);
        friendFreeCount = static_cast<int>(reply.freeCount);
    }
    void take(const TokenFreeLotteryInfo& reply) { gemFreeCount = static_cast<int>(reply.freeCount); }
};
inline StoreState& storeState() {
    return state<StoreState>();
}

struct RechargeState {
    std::vector<OneStoreItem> g_storeItemList;        // the month card first
    std::map<int, std::string> g_ZephItemIdentifier;  // the platform's name of each product
    AckDoubleRechargeStatus g_firstRechargeRecord;
};
inline RechargeState& rechargeState() {
    return state<RechargeState>();
}
