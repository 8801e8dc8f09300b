// The tower's page: what the server knows of it, the way back to its foot, and the ways on.
#include "Classes/screens/pve/BabelTowerMain.h"

#include "Classes/core/Friends.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "share/include/GlobalConfig.h"
#include "share/include/SocialConfig.h"

namespace {

// Floors above one that is still guarded don't count.
int getBabelTowerNowFloor() {
    int floor = 0;
    while (floor < TowerState::kFloors && pveState().battleCounts.contains(TowerState::kFirstBattle + floor))
        ++floor;
    return floor;
}

}  // namespace

void BabelTowerMainLayer::bind(Bindings& file) {
    file.member("resetnumber", m_resetNumber);
    file.member("preparebtn", m_prepare);
    file.member("btn_rank", m_rank);
    file.member("btn_reset", m_reset);
    file.member("btn_autofight", m_autoFight);
    file.button("backcallback", [this] { OnBackButtonClicked(); });
    file.button("prepareCallback", leadTo(SCENE_EQUIP_ARMY));
    file.button("rankcallback", leadTo(SCENE_TOWER_RANKING));
    file.button("resetcallback", [this] { OnResetButtonClicked(); });
    file.button("autofightcallback", [this] { OnAutoFightButtonClicked(); });
}

bool BabelTowerMainLayer::init() {
    addBackground(*this, "tongtianbackground_jpg");
    m_stair = create<TowerStair>([this] { leadClimbStairs(); });
    addChild(m_stair);
    m_box = create<BabelTowerAutoBox>([] { replay(); });
    m_box->setVisible(false);
    addChild(m_box, 9);
    if (const auto root = loadDesignerFile(*this, "tower_ccbi"))
        root->setZ(10);
    hearReplies(*this);
    showEntrance();
    return true;
}

void BabelTowerMainLayer::onEnter() {
    Layer::onEnter();
    if (!towerState().m_floorMonster.empty() && !m_entrance)
        paintTower();
    ask(e_command::getTower);
    after(1, [] { socialHooks().share(kShareProgress, towerState().m_Nowfloor, ""); });
}

// --- the entrance, for whoever comes from outside

void BabelTowerMainLayer::showEntrance() {
    const SCENE_ID from = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
    if (from != SCENE_ACTIVITIES && from != SCENE_MAP)
        return;
    towerState().m_returnScene = from;
    m_entrance = create_sprite("towerentrance_jpg");
    if (!m_entrance)
        return;
    m_entrance->setPosition(Rect(Point{}, contentSize()).centre());
    addChild(m_entrance, 9);
    enable({m_rank, m_prepare, m_autoFight}, false);
}

void BabelTowerMainLayer::leaveEntrance() {
    constexpr float kSeconds = 0.5f;
    if (!m_entrance)
        return;
    m_entrance->runAction(sequence({together({fadeOut(kSeconds), scaleBy(kSeconds, 2)}), removeSelf()}));
    m_entrance = nullptr;
    after(kSeconds, [this] { enable({m_rank, m_prepare, m_autoFight}, true); });
}

// --- the tower as the server knows it. Each answer leads to the next question.

void BabelTowerMainLayer::ask(e_command question) {
    m_question = question;
    request(*this, question);
}

void BabelTowerMainLayer::AskServerBabelTowerInfo() {
    ask(e_command::getEquips);
}

void BabelTowerMainLayer::OnGetBabelTowerInfoCallBack(ResponseDeadModeInfo& reply) {
    showResets(reply);
    if (towerState().m_Nowfloor == 0 || towerState().m_floorMonster.empty())
        return AskServerBabelTowerInfo();
    leaveEntrance();
    paintTower();
}

void BabelTowerMainLayer::OnMyEquipListCallback(AckMyEquip& reply) {
    if (m_question != e_command::getEquips)
        return;
    my_equip_data_manager.Clean();
    gainEquips(reply.equips);
    ask(e_command::getFinishedBattles);
}

void BabelTowerMainLayer::OnGetFinishBattleCallBack(MyFinishBattles& reply) {
    if (m_question != e_command::getFinishedBattles)
        return;
    pveState().setFinishBattles(reply);
    towerState().m_Nowfloor = getBabelTowerNowFloor();
    ask(e_command::getTowerLeaders);
}

void BabelTowerMainLayer::OnGetBabelMonsterCallBack(AckTowerLeaderCard& reply) {
    towerState().m_floorMonster = reply.leaders;
    leaveEntrance();
    paintTower();
}

void BabelTowerMainLayer::showResets(const ResponseDeadModeInfo& info) {
    m_info = info;
    write(m_resetNumber, formatText("%d/%d", info.resetsLeft, info.resetsAllowed));
}

void BabelTowerMainLayer::paintTower() {
    m_stair->show(towerState().m_Nowfloor);
}

// --- back to the foot of the tower

void BabelTowerMainLayer::OnResetButtonClicked() {
    playClick();
    if (m_info.resetsLeft == 0)
        return ShowLightweightNotification(LocalizedText("babel_tower_battle_reset_fail"));
    if (g_my_player_info.gems < m_info.resetPrice)
        return ShowLightweightNotification(LocalizedText("buy_gift_failed_2"));
    const int used = m_info.resetsAllowed - m_info.resetsLeft;  // the first one is free
    const int perFloor = GlobalConfig::GetInstance()->getDeadModeResetExpend(used - 1);
    m_info.resetPrice = std::max(0, perFloor * towerState().m_Nowfloor);
    ShowAlertView(formatText("%s%d", LocalizedText("babel_tower_battle_reset"), m_info.resetPrice),
                  {{LocalizedText("alertview_confirm"), [this] { reset(m_info.resetPrice); }},
                   {LocalizedText("alertview_cancel"), nullptr}});
}

void BabelTowerMainLayer::reset(int price) {
    if (g_my_player_info.gems < price)  // the climb has made it dearer
        return ShowLightweightNotification(LocalizedText("buy_gift_failed_2"));
    requestOnce(*this, e_command::resetTower, [this] {
        towerState().m_floorMonster.clear();  // fetches everything
        ask(e_command::getTower);
    });
}

void BabelTowerMainLayer::OnResetBabelTowerCallBack(ResponseDeadModeInfo& reply) {
    if (reply.result == 0)
        return;
    towerState().m_Nowfloor = 0;
    g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
    const int autoVipLevel = m_info.autoVipLevel;  // this answer doesn't tell it
    showResets(reply);
    m_info.autoVipLevel = autoVipLevel;
    m_box->setVisible(false);
    m_box->cleanContent();
    stopAutoFight();
    paintTower();
}

// A purchase was refused.
void BabelTowerMainLayer::OnQuestErrorCallback(ErrorNo&) {
    showNotice(LocalizedText("failed"));
}

// --- the ways on

void BabelTowerMainLayer::enable(std::initializer_list<Ref<ControlButton>> buttons, bool enabled) {
    for (const auto& button : buttons)
        if (button)
            button->setEnabled(enabled);
}

void BabelTowerMainLayer::OnBackButtonClicked() {
    if (towerState().m_returnScene == SCENE_ACTIVITIES)
        activityState().childType = 0;
    playClick();
    JumpScene(towerState().m_returnScene);
}
