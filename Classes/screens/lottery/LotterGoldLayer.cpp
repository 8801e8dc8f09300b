// Equipment is drawn for gold.
#include "Classes/screens/lottery/LotterGoldLayer.h"

#include <algorithm>

#include "Classes/ui/Screen.h"

int LotterGoldLayer::purse() const {
    return g_my_player_info.gold;
}

// There may be very much of it.
std::string LotterGoldLayer::amountText(int amount) const {
    return TransformNumberIntoDigit(amount);
}

// To wherever the player came from, but neither into a draw again nor to where he went from here.
void LotterGoldLayer::goBack() {
    const SCENE_ID last = GameSceneManager::SharedGameSceneManager()->getLastSceneId();
    constexpr SCENE_ID kNoWayBack[] = {SCENE_NONE,     SCENE_LOTTERY_ANIMATION, SCENE_LOTTERY_RESULT,
                                       SCENE_RECHARGE, SCENE_EQUIP_SELL,        SCENE_EQUIP_UPGRADE};
    leaveDraw(std::ranges::count(kNoWayBack, last) ? SCENE_STORE : last);
}
