// The page where heroes are drawn for friend points.
#include "Classes/screens/lottery/LotterFriendLayer.h"

#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Screen.h"

// Supplies the friend-point side of a draw page: a single draw uses the free type while the store
// state reports a free one, a ten is always paid, and the purse is the friend-point balance.
LotterType LotterFriendLayer::drawType(bool ten) const {
    return !ten && storeState().isFriendDrawFree() ? DRAW_FREE_FRIEND : DRAW_FRIEND;
}

int LotterFriendLayer::purse() const {
    return g_my_player_info.friendPoints;
}

void LotterFriendLayer::updateFreeDisplay() {
    const StoreState& draws = storeState();
    if (draws.friendFreeTimes == 0)
        return showFree(0, LocalizedText("TodayFreeFriendLotteryOver"));
    showFree(draws.friendFreeCount.seconds(),
             formatText(LocalizedText("todayFreeTimes"), draws.friendFreeTimes));
}
