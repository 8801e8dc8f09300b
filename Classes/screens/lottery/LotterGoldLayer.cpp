// Equipment is drawn for gold.
#include "Classes/screens/lottery/LotterGoldLayer.h"

#include "Classes/ui/Screen.h"

int LotterGoldLayer::purse() const {
    return g_my_player_info.gold;
}

// There may be very much of it.
std::string LotterGoldLayer::amountText(int amount) const {
    return TransformNumberIntoDigit(amount);
}

// To wherever the player came from, but never into a draw again.
void LotterGoldLayer::goBack() {
    const SCENE_ID last = GameSceneManager::SharedGameSceneManager()->getLastSceneId();
    const bool isDraw = last == SCENE_LOTTERY_ANIMATION || last == SCENE_LOTTERY_RESULT;
    leaveDraw(isDraw || last == SCENE_NONE ? SCENE_STORE : last);
}
