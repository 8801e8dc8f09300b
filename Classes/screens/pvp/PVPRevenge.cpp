// The page of a revenge for a lost fight.
#include "Classes/screens/pvp/PVPRevenge.h"

#include "Classes/battle/Battle.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Screen.h"

// Shows the opponent behind the report chosen in pvpState() and starts the revenge. The attack
// button is off from init() until a reply names an enemy; that reply is also stored in pvpState(),
// from which attack() takes the id.
void PVPRevenge::bind(Bindings& file) {
    m_swords->bind(file, "SwordNum");
    m_rival.bind(file);
    file.member("AtkBtn", m_attack);
    file.button("OnAtkButtonClicked", [this] { attack(); });
    file.button("OnBackButtonClicked", leadBack(SCENE_PVP_LOG));
}

bool PVPRevenge::init() {
    addBackground(*this);
    loadDesignerFile(*this, "revenge_ccbi");
    addChild(m_swords);
    m_rival.showUnknown();
    m_attack->setEnabled(false);
    hearReplies(*this);
    return true;
}

void PVPRevenge::onEnter() {
    Layer::onEnter();
    const PvpState& arena = pvpState();
    ask(*this, e_command::getRevengeTarget,
        ReqRevenge{.attackId = arena.revengeAttackId, .time = arena.revengeTime});
}

void PVPRevenge::OnAckPVPRevengeBattleArrayCallback(AckPVPMatch& reply) {
    pvpState().revengeTarget = reply;
    m_rival.show(reply);
    // An id of 0 means that there is nobody to attack, so the button stays off.
    m_attack->setEnabled(reply.enemyId != 0);
}

void PVPRevenge::attack() {
    // Set before the attack is started, so that the time is in place for whatever follows it.
    g_pvp_revenge_time_ago = static_cast<int>(pvpState().revengeTime);
    m_swords->attack(pvpState().revengeTarget.enemyId, SCENE_PVP_REVENGE);
}
