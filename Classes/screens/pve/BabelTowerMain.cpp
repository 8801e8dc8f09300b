// The tower's page: its state, the reset to the bottom, and its buttons.
#include "Classes/screens/pve/BabelTowerMain.h"

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/MapLayer.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/TodaysPrice.h"
#include "engine/action.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SocialConfig.h"

namespace {

// Shows the same message as when the server refuses to reset the tower.
void showRefusal(Node& page, ResponseDeadModeInfo::Lack lack) {
    showReason(page, {e_command::resetTower, e_command::towerReset, lack});
}

}  // namespace

void BabelTowerMainLayer::bind(Bindings& file) {
    file.member("resetnumber", m_resetNumber);
    file.member("preparebtn", m_prepare);
    file.member("btn_rank", m_rank);
    file.member("btn_reset", m_reset);
    file.member("btn_autofight", m_autoFight);
    file.button("backcallback", leaveToMap);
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
    enableActions(false);  // until the server has sent the prices
    if (towerState().m_floorMonster.empty() || getBabelTowerNowFloor() == 0)
        AskServerBabelTowerInfo();
    else
        ask(*this, e_command::getTower);
    after(1, [] { socialHooks().share(kShareProgress, getBabelTowerNowFloor(), ""); });
}

// --- the entrance, shown when the player comes from the map or the events

void BabelTowerMainLayer::showEntrance() {
    const SCENE_ID from = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
    if (from != SCENE_ACTIVITIES && from != SCENE_MAP)
        return;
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
    after(kSeconds, [this] { enable({m_rank, m_prepare}, true); });
}

// --- the tower's state. The requests for it don't cover the page, so that the player can leave meanwhile.

void BabelTowerMainLayer::AskServerBabelTowerInfo() {
    for (const e_command question : {e_command::getTower, e_command::getEquips, e_command::getFinishedBattles,
                                     e_command::getTowerLeaders})
        ask(*this, question);
}

void BabelTowerMainLayer::OnGetBabelTowerInfoCallBack(ResponseDeadModeInfo& reply) {
    showResets(reply);
    if (!towerState().m_floorMonster.empty())
        openTower();
}

void BabelTowerMainLayer::OnGetBabelMonsterCallBack(AckTowerLeaderCard&) {
    openTower();
}

void BabelTowerMainLayer::openTower() {
    leaveEntrance();
    paintTower();
    enableActions(m_isIdle);
}

void BabelTowerMainLayer::showResets(const ResponseDeadModeInfo& info) {
    m_info = info;
    write(m_resetNumber, formatText("%d/%d", info.resetsLeft, info.resetsAllowed));
}

// Refreshes the page after a request that was refused or whose answer was lost.
void BabelTowerMainLayer::refreshTower() {
    paintTower();
    ask(*this, e_command::getTower);
}

void BabelTowerMainLayer::paintTower() {
    if (m_isIdle)  // the leader stands still
        m_stair->show(getBabelTowerNowFloor());
}

// --- reset to the bottom

void BabelTowerMainLayer::OnResetButtonClicked() {
    const int floor = getBabelTowerNowFloor();
    if (m_info.resetsLeft == 0)
        return showRefusal(*this, ResponseDeadModeInfo::noneLeft);
    if (floor == 0)
        return ShowLightweightNotification(LocalizedText("babel_tower_at_foot"));
    if (g_my_player_info.gems < m_info.resetPrice)
        return showRefusal(*this, ResponseDeadModeInfo::tooFewGems);
    const int price = resetPrice();
    m_info.resetPrice = price;
    m_isIdle = true;  // if the leader is on his way to the next floor, he returns to his own
    paintTower();
    const auto begin = [this, price] {
        payAsShown(
            *this, price, [this] { return resetPrice(); }, [this, price] { reset(price); },
            [this] { OnResetButtonClicked(); });
    };
    ShowAlertView(
        LocalizedText("babel_tower_battle_reset") + amountOf(Thing::gems, price),
        {{LocalizedText("alertview_confirm"), begin}, {LocalizedText("alertview_cancel"), nullptr}});
}

// Price in gems. The first reset of a day is free.
int BabelTowerMainLayer::resetPrice() const {
    const int used = toInt(static_cast<long long>(m_info.resetsAllowed) - m_info.resetsLeft);
    return std::max(0, GlobalConfig::GetInstance()->getDeadModeResetExpend(std::max(0, used) - 1) *
                           getBabelTowerNowFloor());
}

void BabelTowerMainLayer::reset(int price) {
    // Checked again: the price that the server sent may be for a lower floor.
    if (g_my_player_info.gems < price)
        return showRefusal(*this, ResponseDeadModeInfo::tooFewGems);
    requestOnce(*this, e_command::resetTower, {.isThere = [] { return getBabelTowerNowFloor() == 0; }},
                [this] { refreshTower(); });
}

void BabelTowerMainLayer::OnResetBabelTowerCallBack(ResponseDeadModeInfo& reply) {
    if (reply.result == 0)
        return;
    const int autoVipLevel = m_info.autoVipLevel;  // the reply to a reset may lack this level
    showResets(reply);
    m_info.autoVipLevel = autoVipLevel;
    m_box->setVisible(false);
    m_box->cleanContent();
    stopAutoFight();
    paintTower();
}

// --- buttons

void BabelTowerMainLayer::enable(std::initializer_list<Ref<ControlButton>> buttons, bool enabled) {
    for (const auto& button : buttons)
        button->setEnabled(enabled);
}

// Enables or disables the reset and the quick climb. At the top there is nothing left to climb.
void BabelTowerMainLayer::enableActions(bool isAllowed) {
    enable({m_reset}, isAllowed);
    enable({m_autoFight}, isAllowed && getBabelTowerNowFloor() < TowerState::kFloors);
}
