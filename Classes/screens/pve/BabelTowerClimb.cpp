// The climb: one floor for each battle that is won, by hand or quickly.
#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/BabelTowerEquipmentDrop.h"
#include "Classes/screens/pve/BabelTowerMain.h"
#include "Classes/ui/Screen.h"
#include "share/include/SocialConfig.h"
#include "share/include/VIPConfig.h"

namespace {

constexpr int kRest = 3;  // seconds between two steps of the quick climb

// The formation, the battle, and back: one floor higher for whoever wins.
void JumpEmbattle() {
    const int floor = towerState().m_Nowfloor + 1;
    g_selected_battle_id = TowerState::kFirstBattle + floor - 1;
    g_battle_friend = {};
    formationState() = {.previous_scene = SCENE_TOWER, .finish_handler = [floor] {
                            startStageBattle({.hasAuto = false,
                                              .hasSkip = false,
                                              .isReplayable = true,
                                              .won =
                                                  [floor] {
                                                      towerState().m_Nowfloor = floor;
                                                      JumpScene(SCENE_TOWER);
                                                  },
                                              .lost = [] { JumpScene(SCENE_TOWER); }});
                        }};
    JumpScene(SCENE_FORMATION);
}

}  // namespace

bool BabelTowerMainLayer::isCardOrEquipmentFull() {
    return isEquipBagFull(*this) || isCardBagFull(*this);
}

void BabelTowerMainLayer::leadClimbStairs() {
    if (!m_isIdle || isCardOrEquipmentFull())
        return;
    m_isIdle = false;
    m_stair->climb(TowerStair::kByHand, [this] {
        m_isIdle = true;
        JumpEmbattle();
    });
}

// --- the quick climb

void BabelTowerMainLayer::OnAutoFightButtonClicked() {
    playClick();
    if (VIPConfig::GetInstance()->GetLevel(g_my_player_info.vipExp) < m_info.autoVipLevel)
        return ShowLightweightNotification(
            formatText(LocalizedText("babel_tower_battle_level_need"), m_info.autoVipLevel));
    if (towerState().m_Nowfloor == TowerState::kFloors || !m_isIdle)
        return;
    m_isIdle = false;
    m_isReplyReady = true;
    m_rest = 0;
    enable({m_reset, m_autoFight}, false);
    m_stair->hideSign();
    m_box->setVisible(true);
    startTimer("climb", {.interval = 1}, [this](float) { autoClimbSchedule(); });
}

void BabelTowerMainLayer::stopAutoFight() {
    stopTimer("climb");
    m_isIdle = true;
    enable({m_reset, m_autoFight}, true);
}

void BabelTowerMainLayer::autoClimbSchedule() {
    if (m_rest-- > 0 || m_battle)
        return;
    m_rest = kRest;
    if (!m_isReplyReady) {  // the server refuses to let him fight here
        stopAutoFight();
        return AskServerBabelTowerInfo();
    }
    if (towerState().m_Nowfloor != TowerState::kFloors && !isCardOrEquipmentFull())
        return autoLeadClimbStairs();
    stopAutoFight();
    paintTower();  // with the sign, or with the fireworks
}

void BabelTowerMainLayer::autoLeadClimbStairs() {
    const int floor = towerState().m_Nowfloor;
    if (m_stair->leaderFloor() != floor) {  // a lost battle was told too late
        stopAutoFight();
        return paintTower();
    }
    m_isReplyReady = false;
    m_stair->climb(TowerStair::kQuick, [this] { autoJumpFinished(); });
    beginBattle(floor + 1);
}

void BabelTowerMainLayer::beginBattle(int floor) {
    if (const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVE))
        formUp(*team);
    g_battle_friend = {};
    // Nobody leaves before he has what it brings.
    m_battle =
        BeginBattle(*this, static_cast<std::uint32_t>(TowerState::kFirstBattle + floor - 1), 0, [this] {
            stopAutoFight();
            AskServerBabelTowerInfo();
        });
}

void BabelTowerMainLayer::OnBattleInfoCallBack(BattleProgress& record) {
    if (record.error_code != 0 || !m_battle)
        return;
    m_isReplyReady = true;
    const int exp = g_my_player_info.exp, gold = g_my_player_info.gold;
    takeGains(record.result);
    BattleProgress& kept = towerState().m_battleProgress = record;
    kept.result.attr_update.exp -= exp;  // the box tells what was gained
    kept.result.attr_update.gold -= gold;
    if (!isWon(record))
        return;
    ++towerState().m_Nowfloor;
    constexpr float kUntilSeen = 3;  // the hero's jump, and what it has brought
    after(kUntilSeen, [floor = towerState().m_Nowfloor] { socialHooks().share(kShareProgress, floor, ""); });
}

void BabelTowerMainLayer::autoJumpFinished() {
    if (!m_isReplyReady)
        return;
    const BattleProgress& record = towerState().m_battleProgress;
    m_box->setContent(towerState().m_Nowfloor, record);
    createEquipmentDrop(m_stair->leaderPlace(), record);
    if (!isWon(record))
        m_stair->fallBack([this] {
            stopAutoFight();
            m_stair->pointAtNext();
        });
}

void BabelTowerMainLayer::replay() {
    startReplay(towerState().m_battleProgress, [] { JumpScene(SCENE_TOWER); });
}
