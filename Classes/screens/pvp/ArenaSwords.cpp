// The swords and the shield on the arena's pages.
#include "Classes/screens/pvp/ArenaSwords.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Swords.h"
#include "Classes/ui/Things.h"

// Keeps the count of swords and the shield's time up to date, and starts fights. Replies from the
// server refresh the count, a timer redraws the shield each second, and `attack` passes the
// opponent on through global state. `bind` must run before the node enters the scene, since
// `onEnter` writes to the bound nodes.
bool ArenaSwords::init() {
    hearReplies(*this);
    startTimer("shield", {.interval = 1}, [this](float) { showShield(m_shield, m_shieldTime); });
    return true;
}

void ArenaSwords::bind(Bindings& file, const char* count) {
    file.member(count, m_count);
    file.member("sheild", m_shield);
    file.member("sheildtime", m_shieldTime);
    file.button("OnRestoreButtonClicked", [this] { refillSwords(*parent(), afterPurchase()); });
}

void ArenaSwords::onEnter() {
    Node::onEnter();
    refresh();
    // Drawn at once, since the timer's first tick comes a second later.
    showShield(m_shield, m_shieldTime);
}

void ArenaSwords::refresh() {
    write(m_count, formatText("%d/%d", swordsHeld(), pvpState().m_selfInfo.swordMax));
}

// --- buying swords

std::function<void()> ArenaSwords::afterPurchase() {
    return [this] { request(*parent(), e_command::getOwnRank); };
}

void ArenaSwords::OnAckFillPvpSwordCallback(AckFillPvpSword& reply) {
    if (reply.result == reply.filled)
        refresh();
}

// --- starting a fight

void ArenaSwords::attack(std::uint32_t playerId, SCENE_ID from) {
    // Without a sword, the opponent and the formation's state stay untouched.
    if (swordsHeld() < 1)
        return offerSwords(*parent(), afterPurchase());
    g_pvp_enemy_id = static_cast<int>(playerId);
    formationState() = {.previous_scene = from, .finish_handler = [] { startPlayerBattle(); }};
    JumpScene(SCENE_FORMATION);
}
