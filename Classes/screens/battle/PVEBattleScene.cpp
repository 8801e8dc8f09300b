// Battles against the computer.
#include "Classes/screens/battle/PVEBattleScene.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/ui/Request.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/LocaleConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Plays a stage wave by wave, asking the server for each further record. After a won wave the
// request comes from the forward button or, with g_battle_auto_forward, from betweenWaves, and
// OnBattleInfoCallBack hands the reply to takeWave. Once m_isSkipping is set, replies are not
// shown but followed by the next request, until the last wave or a defeat. A refusal goes through
// showBadRecord, and leave chooses between the result and the field.
bool isAutoAllowed() {
    constexpr int kLevelForAuto = 70;
    return VIPConfig::GetInstance()->HasPrivilege(g_my_player_info.vipExp, kVipAutoBattle) ||
           g_my_player_info.level >= kLevelForAuto;
}

void showNeededVipLevel(const char* key) {
    ShowLightweightNotification(
        formatText(LocalizedText(key), VIPConfig::GetInstance()->GetPrivilegeNeedVipLevel(kVipAutoBattle)));
}

}  // namespace

void PVEBattleScene::onEnter() {
    // Set before the base class creates the BattleLayer.
    BattleLayer::m_isPVEBattle = true;
    BattleScene::onEnter();
}

Ref<Node> PVEBattleScene::makeGround() {
    return makePVEBattleField(g_selected_battle_id);
}

void PVEBattleScene::prepareButtons() {
    showButton(m_layer->m_SkipBtn, false);
    showButton(m_layer->m_SpeedupBtn, true);
    // The ratio is global and may stem from an earlier battle, so button and time scale are
    // matched to it here.
    showSpeed();
    showButton(m_layer->m_AutoBtn, battleState().isAutoEnabled);
    showAuto();
}

int PVEBattleScene::announcementId() const {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    const auto wave = static_cast<std::size_t>(m_wave);
    // The ids are listed by wave from 0. With two ids, wave 2 gets 0, as does a stage without
    // config.
    return battle && wave < battle->announcerIds.size() ? battle->announcerIds[wave] : 0;
}

int PVEBattleScene::waveCount() const {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    return battle ? battle->waveCount : 1;
}

void PVEBattleScene::recordStarts() {
    showButton(m_layer->m_SkipBtn, battleState().isSkipEnabled);
}

void PVEBattleScene::betweenWaves() {
    if (g_battle_auto_forward)
        OnForwardBtnClicked();
}

// --- the next wave

// Sends the present order of the player's cards: he may have changed it between two waves.
void PVEBattleScene::requestWave(int wave) {
    const std::vector<std::uint32_t>& order = m_layer->selfFormation();
    // A list of another length could overrun the array or leave old ids at its end, so the array
    // then keeps its previous order.
    if (order.size() == g_my_battle_array.size())
        std::ranges::copy(order, g_my_battle_array.begin());
    request(*this, e_command::startBattle,
            stageBattle(static_cast<std::uint32_t>(g_selected_battle_id), static_cast<std::uint32_t>(wave)));
}

void PVEBattleScene::OnForwardBtnClicked() {
    saveFormation(m_layer->selfFormation());
    requestWave(m_wave + 1);
}

void PVEBattleScene::OnBattleInfoCallBack(BattleProgress& record) {
    // The order counts: a reply after the end must not touch the field, and takeWave raises m_wave
    // before it is used below. Skipping in the first of three won waves requests wave 1, then wave
    // 2, and then finishes.
    if (isOver() || !takeWave(record) || !m_isSkipping)
        return;
    if (m_wave + 1 < waveCount() && isWon(g_battle_info))
        requestWave(m_wave + 1);
    else
        OnFinishWholeBattle();
}

// --- buttons

void PVEBattleScene::OnSkipBtnClicked() {
    // A second press would send a second request for the same wave.
    if (m_isSkipping || isOver())
        return;
    // The limit holds only if all three apply: the stage isn't mastered, the VIP level is 0, and
    // the server's reply had the result 0.
    if (!battleGains().wasMastered && VIPConfig::GetInstance()->GetLevel(g_my_player_info.vipExp) == 0 &&
        m_isSkipLimited)
        return showNeededVipLevel("star_level_limit");
    m_isSkipping = true;
    if (m_wave + 1 >= waveCount() || !isWon(g_battle_info))
        OnFinishWholeBattle();
    else
        requestWave(m_wave + 1);
}

// The server refused the next wave.
void PVEBattleScene::OnQuestErrorCallback(ErrorNo& reply) {
    // with the code 0 the battle would count as fought
    g_battle_info.error_code = std::max<std::uint32_t>(reply.code, ErrorNo::refused);
    // The box's button leads to leave, where canPlay sees the error code and the player returns to
    // the field.
    showBadRecord();
}

void PVEBattleScene::OnSkipBattleCallback(AckSkipBattle& reply) {
    m_isSkipLimited = reply.result == 0;
}

void PVEBattleScene::OnAutoBtnClicked() {
    // Only switching on needs the permission; switching off works for everyone.
    if (!g_battle_auto_forward && !isAutoAllowed())
        showNeededVipLevel("vip_level_limit");
    else
        g_battle_auto_forward = !g_battle_auto_forward;
    showAuto();
}

void PVEBattleScene::showAuto() {
    m_layer->m_AutoBtn->setBackground(
        Sprite::fromFile(designerFileOf(g_battle_auto_forward ? "spik_2t_png" : "spik_png")));
}

// A battle that the server refused has no result to show.
void PVEBattleScene::leave() {
    // Copied before the call, so the callback being run doesn't depend on what it does to the
    // battle state.
    const auto finished = battleState().pveFinished;
    if (finished && canPlay(g_battle_info))
        finished();
    else
        leaveField();
}
