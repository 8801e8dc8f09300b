// The tower's climb, by hand or by the quick climb: each victory leads one floor up.
#include "Classes/battle/Battle.h"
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

constexpr int kPause = 3;  // ticks of the timer that are skipped between two steps of the quick climb

// Opens the formation for the next floor's battle, which leads back to the tower.
void JumpEmbattle() {
    const auto back = [] { BackToScene(SCENE_TOWER); };
    g_selected_battle_id = TowerState::kFirstBattle + getBabelTowerNowFloor();
    g_battle_friend = {};
    formationState() = {
        .previous_scene = SCENE_TOWER, .finish_handler = [back] {
            startStageBattle(
                {.hasAuto = false, .hasSkip = false, .isReplayable = true, .won = back, .lost = back});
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
    if (VIPConfig::GetInstance()->GetLevel(g_my_player_info.vipExp) < m_info.autoVipLevel)
        return ShowLightweightNotification(
            formatText(LocalizedText("babel_tower_battle_level_need"), m_info.autoVipLevel));
    if (getBabelTowerNowFloor() == TowerState::kFloors || !m_isIdle)
        return;
    m_isIdle = false;
    m_isReplyReady = true;
    m_pause = 0;
    enableActions(false);
    m_stair->hideSign();
    m_box->setVisible(true);
    startTimer("climb", {.interval = 1}, [this](float) { autoClimbSchedule(); });
}

void BabelTowerMainLayer::stopAutoFight() {
    stopTimer("climb");
    m_isIdle = true;
    enableActions(true);
}

void BabelTowerMainLayer::autoClimbSchedule() {
    if (m_pause-- > 0 || m_battle)
        return;
    m_pause = kPause;
    if (!m_isReplyReady) {  // the last battle was refused
        stopAutoFight();
        return AskServerBabelTowerInfo();
    }
    if (getBabelTowerNowFloor() != TowerState::kFloors && !isCardOrEquipmentFull())
        return autoLeadClimbStairs();
    stopAutoFight();
    paintTower();  // shows the sign at the next guard, or the fireworks at the top
}

void BabelTowerMainLayer::autoLeadClimbStairs() {
    const int floor = getBabelTowerNowFloor();
    m_isReplyReady = m_hasArrived = false;
    m_stair->climb(TowerStair::kQuick, [this] {
        m_hasArrived = true;
        showStep();
    });
    beginBattle(floor + 1);
}

void BabelTowerMainLayer::beginBattle(int floor) {
    if (const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVE))
        setBattleFormation(*team);
    g_battle_friend = {};
    g_selected_battle_id = TowerState::kFirstBattle + floor - 1;
    m_battle = BeginBattle(*this, static_cast<std::uint32_t>(g_selected_battle_id), 0,
                           {.words = "battle_unseen"}, [this] {
                               stopAutoFight();
                               refreshTower();
                           });
}

void BabelTowerMainLayer::OnBattleInfoCallBack(BattleProgress& record) {
    if (record.error_code != 0)
        return;
    m_isReplyReady = true;
    BattleProgress& kept = towerState().m_battleProgress = record;
    kept.result.attr_update.exp = battleGains().exp;  // the box shows gains, the record holds totals
    kept.result.attr_update.gold = battleGains().gold;
    showStep();
    if (!isWon(record))
        return;
    constexpr float kUntilSeen = 3;  // time for the leader's jump and the drops
    after(kUntilSeen, [floor = getBabelTowerNowFloor()] { socialHooks().share(kShareProgress, floor, ""); });
}

// Shows the battle's result once the leader has reached the floor and the battle's record has arrived.
void BabelTowerMainLayer::showStep() {
    if (!m_isReplyReady || !m_hasArrived)
        return;
    m_pause = std::max(m_pause, 1);
    const BattleProgress& record = towerState().m_battleProgress;
    m_box->setContent(getBabelTowerNowFloor(), record);
    createEquipmentDrop(m_stair->leaderPlace(), record);
    if (isWon(record))
        return;
    stopTimer("climb");
    m_stair->fallBack([this] {
        stopAutoFight();
        m_stair->pointAtNext();
    });
}

void BabelTowerMainLayer::replay() {
    startReplay(towerState().m_battleProgress, [] { BackToScene(SCENE_TOWER); });
}
