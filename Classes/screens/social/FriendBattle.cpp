// The page before a friendly battle.
#include "Classes/screens/social/FriendBattle.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/ui/Screen.h"

namespace {

// Shows an opponent's team before a friendly battle and leads on to the formation page.
// friendState() must already hold battlePlayerId and battleType, because they decide whom to ask
// about, which command to use and where the back button leads. The battle button is disabled until
// the reply has stored the opponent's team, since the attack takes the enemy's id from there.
constexpr const char* kUnknown = "????";

// Every type except DUEL_STRANGER counts as a battle with a friend.
bool isFriend() {
    return friendState().battleType != DUEL_STRANGER;
}

e_command questionFor() {
    return isFriend() ? e_command::getFriendFormation : e_command::getStrangerFormation;
}

ReqFriendBattleInfo rival() {
    return {.playerId = static_cast<std::uint32_t>(friendState().battlePlayerId)};
}

}  // namespace

void FriendBattle::bind(Bindings& file) {
    m_team.bind(file);
    file.member("btnbattle", m_battle);
    file.member("EnemyName", m_name);
    file.member("EnemyLevel", m_level);
    file.member("chanceNum", m_chances);
    file.member("enemyPower", m_power);
    file.button("OnBackButtonClicked", [this] { OnBackButtonCallback(); });
    file.button("battlecallback", [this] { OnAttackButtonClick(); });
}

bool FriendBattle::init() {
    loadDesignerFile(*this, "myfriend_learn_ccbi");
    m_battle->setEnabled(false);
    // The question marks stay until a reply with a formation arrives.
    m_team.clear(kUnknown);
    write(m_name, kUnknown);
    write(m_power, kUnknown);
    hearReplies(*this);
    hearRenewal(*this, [this] { ask(*this, questionFor(), rival()); });
    return true;
}

void FriendBattle::onEnter() {
    Layer::onEnter();
    ask(*this, questionFor(), rival());  // without a cover, so that the player can leave at once
}

void FriendBattle::OnGetFriendArmyCallback(ResFriendBattleInfo& reply) {
    // Stored before the button is enabled, because OnAttackButtonClick reads it.
    friendState().battleTeam = reply.formation;
    m_battle->setEnabled(true);
    // A reply with an empty formation leaves the placeholders on the page.
    if (!reply.formation.formation.empty())
        paintEnemyCard(reply.formation);
}

void FriendBattle::paintEnemyCard(const ResPVPFormat& enemy) {
    m_team.show(enemy.formation, enemy.cards);
    write(m_name, enemy.name);
    write(m_level, formatText("%d", enemy.level));
    write(m_power, formatText("%d", enemy.power));
    write(m_chances, formatText("%d", friendState().battlesLeft));
}

void FriendBattle::OnAttackButtonClick() {
    // Checked before any state is written, so a refused attack leaves the formation page's state
    // alone.
    if (friendState().battlesLeft == 0)
        return ShowLightweightNotification(LocalizedText("friend_battle_tip_fail"));
    g_pvp_enemy_id = friendState().battleTeam.playerId;
    // Replaces the whole state, so nothing is left over from an earlier visit to the formation
    // page. The finish handler captures nothing and so doesn't depend on this page still being
    // there.
    formationState() = {.previous_scene = isFriend() ? SCENE_FRIEND_BATTLE : SCENE_FROM_CHAT_CHALLENGE,
                        .m_type = friendState().battleType,
                        .finish_handler = [] { startPlayerBattle(); }};
    JumpScene(SCENE_FORMATION);
}

void FriendBattle::OnBackButtonCallback() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (isFriend())
        return scenes.goBack(SCENE_FRIENDS);
    // A stranger is reached from the chat, so the scene before this one comes back first and the
    // chat is then opened again.
    scenes.goBack();
    socialHooks().reopenChat(std::nullopt);
}
