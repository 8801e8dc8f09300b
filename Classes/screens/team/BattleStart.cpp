// From the start button to the battle.
#include "Classes/screens/team/BattleStart.h"

#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Swords.h"

BattleStart::BattleStart(const BattleKind& kind) : m_kind(kind) {
    hearReplies(*this);
}

void BattleStart::start() {
    if (!m_kind.shieldQuestion || g_protectSheild == 0)
        return ask();
    ShowAlertView(LocalizedText(m_kind.shieldQuestion),
                  {{LocalizedText("protect_sheild_yes"), [this] { ask(); }},
                   {LocalizedText("alertview_cancel"), nullptr}});
}

void BattleStart::ask() {
    if (!m_kind.begin)
        return ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    m_kind.begin(*this, {});  // fought unseen, it counts all the same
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
    if (record.error_code != 0 && m_kind.refused)
        return m_kind.refused();
    if (!isPlayable(record))
        return;
    EndBattle(record);
    fight();
}

void BattleStart::OnPVPBattleInfoCallBack(BattleProgress& record) {
    if (!isPlayable(record))
        return;
    EndPVPBattle(record);
    fight();
}

void BattleStart::OnLBSBattleResultCallback(BattleProgress& record) {
    if (!isPlayable(record))
        return;
    EndLBSBattle(record);
    fight();
}

// --- what comes in between

void BattleStart::OnAckStartPvpResultCallback(StartPvpResult& reply) {
    if (reply.result != 0)
        tellSwordsShort([this] { buySwords(*this); });
}

void BattleStart::OnAckFillPvpSwordCallback(AckFillPvpSword& reply) {
    if (tellPurchase(reply))
        ask();
}

void BattleStart::OnQuestErrorCallback(ErrorNo& error) {
    showNotice(isReplyTo(e_command::refillSwords) ? LocalizedText("PVPSowrdBuyError")
                                                  : formatText(LocalizedText("battleDataError"), error.code));
}
