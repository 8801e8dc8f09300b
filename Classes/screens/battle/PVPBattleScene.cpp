// Battles against players.
#include "Classes/screens/battle/PVPBattleScene.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"
#include "share/include/LocaleConfig.h"
#include "share/include/VIPConfig.h"

void PVPBattleScene::onEnter() {
    BattleLayer::m_isPVEBattle = false;
    BattleScene::onEnter();
    if (CombatFieldManager* const own = m_layer->selfField())
        own->ResetLifeStatus(true);  // some may come without life
}

void PVPBattleScene::prepareButtons() {
    showButton(m_layer->m_AutoBtn, false);
    showButton(m_layer->m_SpeedupBtn, true);
    showButton(m_layer->m_SkipBtn, true);
    showSpeed();
}

int PVPBattleScene::nextSpeed(int ratio) {
    constexpr int kLevelForSpeed = 40;
    if (ratio != 2 || g_my_player_info.level >= kLevelForSpeed ||
        VIPConfig::GetInstance()->HasPrivilege(g_my_player_info.vipExp, kVipBattleSpeed))
        return ratio % 3 + 1;
    ShowLightweightNotification(LocalizedText("vip1_open"));
    return 1;
}

void PVPBattleScene::leave() {
    if (const auto finished = battleState().pvpFinished)
        finished();
    else
        showOverField(SCENE_PVP_BATTLE_OVER);
}
