// The page of a player or site nearby.
#include "Classes/screens/pvp/LBSFormation.h"

#include "Classes/battle/Battle.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/Screen.h"

namespace {

// Shows the entry held in g_select_LBS_player, either a site or a player, and starts the battle
// against it. The kind of that entry chooses the layout, the names that bind() connects and the
// scene noted for the formation page, so the entry must be set before init() and keep its kind
// while the page is open. init() loads the layout first and then fills in the labels and the
// enemy's cards. attack() passes the choice on through global state and changes the scene.
bool isSite() {
    return g_select_LBS_player.kind == LBSPlayerInfoData::site;
}

}  // namespace

void LBSFormation::bind(Bindings& file) {
    m_team.bind(file);
    file.member("enemyPower", m_enemyPower);
    // Both layouts feed the same three fields under different names, so setBattleInfo() can write
    // them without asking for the kind.
    file.member(isSite() ? "pve_level_icon" : "pvp_leader_icon", m_headPlace);
    file.member(isSite() ? "pve_level_name" : "pvp_player_name", m_name);
    file.member(isSite() ? "pve_distane" : "pvp_distance", m_distance);
    if (isSite()) {
        file.member("pve_need_power", m_needPower);
    } else {
        file.member("pvp_player_level", m_level);
        file.member("pvp_login_time", m_lastLogin);
    }
    file.button("OnSnatchButtonClicked", [this] { attack(); });
    file.button("OnBackButtonClicked", [] {
        // With no players in the list the list page would have nothing to show, so the way back
        // leads to the explore page instead.
        GameSceneManager::SharedGameSceneManager()->goBack(g_LBS_list.players.empty() ? SCENE_EXPLORE
                                                                                      : SCENE_NEARBY_LIST);
    });
}

bool LBSFormation::init() {
    loadDesignerFile(*this, isSite() ? "lbs_depoly_pve_ccbi" : "lbs_depoly_ccbi");
    setBattleInfo();
    setEnemyTeam();
    return true;
}

void LBSFormation::setBattleInfo() {
    const LBSPlayerInfoData& entry = g_select_LBS_player;
    write(m_name, entry.name);
    write(m_level, formatText("%d", entry.level));
    write(m_lastLogin, lastLoginText(entry.time));
    write(m_needPower, formatText("%d", entry.needPower));
    write(m_distance, formatText("%d", entry.distance));
    m_leader.show(*this, m_headPlace, entry.headConfigId, entry.headGrade);
}

// A site's power isn't shown: the player is to find out by fighting.
void LBSFormation::setEnemyTeam() {
    const LBSPlayerInfoData& entry = g_select_LBS_player;
    const int power = m_team.show(entry.formation, entry.cards);
    // An empty formation leaves the label as it is, instead of showing a power for a team that
    // isn't there.
    if (!isSite() && !entry.formation.empty())
        write(m_enemyPower, formatText("%d", power));
}

void LBSFormation::attack() {
    if (isSite())
        g_selected_battle_id = g_select_LBS_player.targetId;
    g_battle_friend = {};  // no helper in these battles
    // Assigning a new value replaces the whole state, so its other fields go back to their
    // defaults and nothing stays from an earlier visit.
    formationState() = {.previous_scene = isSite() ? SCENE_FROM_NEARBY_SITE : SCENE_FROM_NEARBY_PLAYER};
    JumpScene(SCENE_FORMATION);
}
