// From the start button to the battle.
#include "Classes/screens/team/BattleStart.h"

#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Swords.h"

BattleStart::BattleStart(const BattleKind& kind) : m_kind(kind) {
    hearReplies(*this);
}

void BattleStart::start() {
    if (isAwaited())
        return;
    if (!m_kind.shieldQuestion || g_protectSheild == 0)
        return ask();
    ShowAlertView(LocalizedText(m_kind.shieldQuestion),
                  {{LocalizedText("protect_sheild_yes"), [this] { ask(); }},
                   {LocalizedText("alertview_cancel"), nullptr}});
}

void BattleStart::ask() {
    if (!m_kind.begin)
        return ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    // If the battle has been fought unseen, it counts.
    m_wait = m_kind.begin(*this, [] { send(e_command::getFinishedBattles); });
}

bool BattleStart::take(Weak<WaitProgress>& awaited) {
    if (!awaited)
        return false;
    awaited = nullptr;
    return true;
}

// --- the battle

bool BattleStart::isPlayable(const BattleProgress& record) {
    if (record.error_code == 0 && !record.rounds.empty())
        return true;
    showNotice(formatText(LocalizedText("battleDataError"), record.error_code));
    return false;
}

void BattleStart::fight() const {
    const auto next = m_kind.fight ? m_kind.fight : formationState().finish_handler;
    if (next)
        next();
}

void BattleStart::OnBattleInfoCallBack(BattleProgress& record) {
    if (!take(m_wait))
        return;
    if (record.error_code != 0 && m_kind.refused)
        return m_kind.refused();
    if (!isPlayable(record))
        return;
    EndBattle(record);
    fight();
}

void BattleStart::OnPVPBattleInfoCallBack(BattleProgress& record) {
    if (!take(m_wait) || !isPlayable(record))
        return;
    EndPVPBattle(record);
    fight();
}

void BattleStart::OnLBSBattleResultCallback(BattleProgress& record) {
    if (!take(m_wait) || !isPlayable(record))
        return;
    EndLBSBattle(record);
    if (isWon(record))
        removeLBSPlayer(g_select_LBS_player);
    fight();
}

// --- what comes in between

void BattleStart::OnAckStartPvpResultCallback(StartPvpResult& reply) {
    if (reply.result != 0) {
        if (!m_wait)
            return;
        m_wait->end();
        m_wait = nullptr;
        return tellSwordsShort([this] { m_purchase = buySwords(*this); });
    }
    if (ItemData* const swords = my_item_data_manager.GetByID(reply.swordItemId))
        swords->count = static_cast<std::int32_t>(reply.swordCount);
    if (m_kind.from == SCENE_PVP_BATTLE)
        pvpState().rivalUntil = 0;  // this opponent has been met
}

void BattleStart::OnAckFillPvpSwordCallback(AckFillPvpSword& reply) {
    if (take(m_purchase) && takeSwords(reply))
        ask();
}

void BattleStart::OnGetFinishBattleCallBack(MyFinishBattles& reply) {
    pveState().setFinishBattles(reply);
}

void BattleStart::OnQuestErrorCallback(ErrorNo& error) {
    if (take(m_purchase))
        showNotice(LocalizedText("PVPSowrdBuyError"));
    else if (take(m_wait))
        showNotice(formatText(LocalizedText("battleDataError"), error.code));
}
