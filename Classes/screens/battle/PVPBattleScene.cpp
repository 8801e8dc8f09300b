// Battles against players.
#include "Classes/screens/battle/PVPBattleScene.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"

// Runs a battle between two players on top of BattleScene. The PVE flag is cleared before the base
// class enters, and the life status is reset only after that, provided the layer has a field for
// the own side.
void PVPBattleScene::onEnter() {
    BattleLayer::m_isPVEBattle = false;
    BattleScene::onEnter();
    if (CombatFieldManager* const own = m_layer->selfField())
        own->ResetLifeStatus(true);  // cards that enter without life are shown dead
}

void PVPBattleScene::prepareButtons() {
    showButton(m_layer->m_AutoBtn, false);
    showButton(m_layer->m_SpeedupBtn, true);
    showButton(m_layer->m_SkipBtn, true);
    showSpeed();
}

void PVPBattleScene::leave() {
    if (const auto finished = battleState().pvpFinished)
        finished();
    else
        showOverField(SCENE_PVP_BATTLE_OVER);
}
