// Sends the request for a battle and starts its playback.
#include "Classes/screens/team/BattleStart.h"

#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

// Turns a press on start into a request and then into playback. `start` first asks about the
// shield if the kind of battle has such a question, and `ask` sends the request through
// `m_kind.begin`. The record arrives in one of three handlers, which store it and call `fight`
// only if `isPlayable` accepts it. `m_kind` is a reference, so the kind must outlive this layer.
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
    m_kind.begin(*this, {.show = [this](const Gained& gained) { showUnseen(gained); }});
}

// Shows the gains of a battle that was fought, but whose answer was lost.
void BattleStart::showUnseen(const Gained& gained) const {
    const std::string news = gained.news();
    // `ifAnswerLost` is null for friendly battles, so the button then has no action of its own.
    ShowAlertView(LocalizedText("battle_unseen") + (news.empty() ? "" : "\n" + news),
                  {{LocalizedText("alertview_confirm"), m_kind.ifAnswerLost}});
}

// --- the battle

bool BattleStart::isPlayable(const BattleProgress& record) {
    if (record.error_code == 0 && record.rounds.empty())
        showNotice(formatText(LocalizedText("battleDataError"), record.error_code));
    return record.error_code == 0 && !record.rounds.empty();
}

void BattleStart::fight() const {
    const auto next = m_kind.fight ? m_kind.fight : formationState().finish_handler;
    if (next)
        next();
}

void BattleStart::OnBattleInfoCallBack(BattleProgress& record) {
    if (!isPlayable(record))
        return;
    // The record must be handed over before `fight`, which passes nothing to the function that
    // plays it.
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

// --- swords

void BattleStart::OnAckFillPvpSwordCallback(AckFillPvpSword& reply) {
    // Goes straight to `ask`, so that the shield question doesn't come up again.
    if (reply.result == reply.filled)
        ask();
}
