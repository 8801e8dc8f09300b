// Every kind of battle that is started from the formation.
#include "Classes/screens/team/BattleKinds.h"

#include <algorithm>

#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/TowerState.h"

namespace {

Ref<WaitProgress> beginStage(Node& screen, Lost lost) {
    return BeginBattle(screen, static_cast<std::uint32_t>(g_selected_battle_id), 0, std::move(lost));
}

// With a friend, or with anybody else.
Ref<WaitProgress> beginFriendly(Node& screen, Lost lost) {
    return formationState().m_type == DUEL_STRANGER ? BeginNoFriendBattle(screen, std::move(lost))
                                                    : BeginFriendBattle(screen, std::move(lost));
}

// The tower then asks how it stands.
void leaveFloor() {
    towerState().m_floorMonster.clear();
    JumpScene(SCENE_TOWER);
}

constexpr BattleKind kKinds[] = {
    {.from = SCENE_PVE_BATTLE, .begin = beginStage, .back = SCENE_CHOOSE_HELPER, .hasHelper = true},
    {.from = SCENE_TOWER, .begin = beginStage, .back = SCENE_TOWER, .hasHelper = true, .refused = leaveFloor},
    {.from = SCENE_PVP_BATTLE,
     .begin = BeginPVPBattle,
     .back = SCENE_PVP_FIND,
     .shieldQuestion = "protect_sheild"},
    {.from = SCENE_PVP_REVENGE,
     .begin = BeginPVPRevenge,
     .back = SCENE_PVP_REVENGE,
     .shieldQuestion = "protect_sheild_revenge"},
    {.from = SCENE_CAMP_WAR, .back = SCENE_CAMP_WAR, .hasHelper = true},
    {.from = SCENE_FROM_NEARBY_PLAYER, .begin = BeginLBSPVPBattle, .fight = [] { startPlayerBattle(); }},
    {.from = SCENE_FROM_NEARBY_SITE, .begin = BeginLBSPVEBattle, .fight = startSiteBattle},
    {.from = SCENE_FRIEND_BATTLE, .begin = beginFriendly, .back = SCENE_FRIEND_BATTLE},
    {.from = SCENE_FROM_CHAT_CHALLENGE,
     .begin = beginFriendly,
     .back = SCENE_FRIEND_BATTLE,
     .hasHelper = true},
    {.from = SCENE_WORLD_BOSS,
     .back = SCENE_WORLD_BOSS,
     .hasHelper = true,
     .refused = [] { JumpScene(SCENE_WORLD_BOSS); }},
};

constexpr BattleKind kNone{.from = SCENE_NONE};

}  // namespace

const BattleKind& battleKind(SCENE_ID from) {
    const auto kind = std::ranges::find(kKinds, from, &BattleKind::from);
    return kind == std::end(kKinds) ? kNone : *kind;
}
