// The page where equipment is drawn for gold.
#include "Classes/screens/lottery/LotterGoldLayer.h"

#include "Classes/ui/Screen.h"

int LotterGoldLayer::purse() const {
    return g_my_player_info.gold;
}

// Shortens large amounts.
std::string LotterGoldLayer::amountText(int amount) const {
    return TransformNumberIntoDigit(amount);
}

void LotterGoldLayer::goBack() {
    GameSceneManager::SharedGameSceneManager()->goBack();
}
