// The kinds of battle that start from the formation page.
#include "Classes/screens/team/BattleKinds.h"

#include <algorithm>

#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/ui/Request.h"
#include "share/include/BattleConfigClient.h"

namespace {

Ref<WaitProgress> beginStage(Node& screen, Outcome ifAnswerLost) {
    return BeginBattle(screen, static_cast<std::uint32_t>(g_selected_battle_id), 0, std::move(ifAnswerLost));
}

// Begins a friendly battle, with a friend or a stranger. If the answer is lost, only the count of the day's
// battles tells whether the battle was fought.
Ref<WaitProgress> beginFriendly(Node& screen, Outcome ifAnswerLost) {
    const bool isStranger = formationState().m_type == DUEL_STRANGER;
    const e_command question = isStranger ? e_command::getStrangerFormation : e_command::getFriendFormation;
    const ReqFriendBattleInfo rival{.playerId = static_cast<std::uint32_t>(g_pvp_enemy_id)};
    ifAnswerLost.isThere = [before = friendState().battlesLeft] {
        return friendState().battlesLeft < before;
    };
    ifAnswerLost.question = {.command = question, .body = std::string(bytesOf(question, rival))};
    return isStranger ? BeginNoFriendBattle(screen, std::move(ifAnswerLost))
                      : BeginFriendBattle(screen, std::move(ifAnswerLost));
}

// Opens the tower's page, which requests the current floor from the server.
void leaveFloor() {
    towerState().m_floorMonster.clear();
    BackToScene(SCENE_TOWER);
}

Ref<WaitProgress> beginFloor(Node& screen, Outcome ifAnswerLost) {
    return BeginBattle(screen, static_cast<std::uint32_t>(g_selected_battle_id), 0, std::move(ifAnswerLost),
                       leaveFloor);
}

// Leaves the formation page after a lost answer, unless the stage has several waves: if the player soon
// starts again with the same formation, the server sends the first wave's record again, and he can go on from
// there.
void leaveStage() {
    const auto* const stage = BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (stage && stage->waveCount != 1)
        return;
    helperState().remove(g_battle_friend.playerId);  // a helper helps only once
    BackToScene(SCENE_BATTLE_MENU);
}

void leaveNearby() {
    BackToScene(SCENE_NEARBY_LIST);
}

void openReports() {
    BackToScene(SCENE_PVP_LOG);
}

void leaveRival() {
    pvpState().rivalUntil = 0;  // this opponent has been fought
    openReports();
}

constexpr BattleKind kKinds[] = {
    {.from = SCENE_PVE_BATTLE,
     .begin = beginStage,
     .back = SCENE_CHOOSE_HELPER,
     .ifAnswerLost = leaveStage,
     .hasHelper = true},
    {.from = SCENE_TOWER,
     .begin = beginFloor,
     .back = SCENE_TOWER,
     .ifAnswerLost = leaveFloor,
     .hasHelper = true},
    {.from = SCENE_PVP_BATTLE,
     .begin = BeginPVPBattle,
     .back = SCENE_PVP_FIND,
     .ifAnswerLost = leaveRival,
     .shieldQuestion = "protect_sheild"},
    {.from = SCENE_PVP_REVENGE,
     .begin = BeginPVPRevenge,
     .back = SCENE_PVP_REVENGE,
     .ifAnswerLost = openReports,
     .shieldQuestion = "protect_sheild_revenge"},
    {.from = SCENE_CAMP_WAR, .back = SCENE_CAMP_WAR, .hasHelper = true},
    {.from = SCENE_FROM_NEARBY_PLAYER,
     .begin = BeginLBSPVPBattle,
     .ifAnswerLost = leaveNearby,
     .fight = [] { startPlayerBattle(); }},
    {.from = SCENE_FROM_NEARBY_SITE,
     .begin = BeginLBSPVEBattle,
     .ifAnswerLost = leaveNearby,
     .fight = startSiteBattle},
    {.from = SCENE_FRIEND_BATTLE, .begin = beginFriendly, .back = SCENE_FRIEND_BATTLE},
    {.from = SCENE_FROM_CHAT_CHALLENGE,
     .begin = beginFriendly,
     .back = SCENE_FRIEND_BATTLE,
     .hasHelper = true},
    {.from = SCENE_WORLD_BOSS, .back = SCENE_WORLD_BOSS, .hasHelper = true},
};

constexpr BattleKind kNone{.from = SCENE_NONE};

}  // namespace

const BattleKind& battleKind(SCENE_ID from) {
    const auto kind = std::ranges::find(kKinds, from, &BattleKind::from);
    return kind == std::end(kKinds) ? kNone : *kind;
}
