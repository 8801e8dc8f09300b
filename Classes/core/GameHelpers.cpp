// Helpers that several screens share.
#include "Classes/core/GameHelpers.h"

#include <algorithm>
#include <array>

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/SocketClient.h"
#include "Classes/net/records/BattleRecord.h"
#include "engine/settings.h"
#include "share/include/EquipConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/TaskConfig.h"

namespace {

// Translates between a battle grid of nine positions and the five team members placed on it, using
// this table: the index is the member, the value his position, and 1, 4, 6 and 8 stay unused. A
// formation arrives as nine numbers. Saving it picks out the five members, rearranges the team
// with them and keeps all nine in `g_my_battle_array`. The remaining functions answer small
// questions from the player's global state, the configs and the settings, or switch scenes.
constexpr std::array memberPosMapping = {0, 2, 3, 5, 7};
constexpr std::size_t kGrid = 9;

// Copies nine entries without a check of its own, so callers must have tested the size of `order`.
void keepFormation(const std::vector<std::uint32_t>& order) {
    std::copy_n(order.begin(), kGrid, g_my_battle_array.begin());
}

}  // namespace

// Member 3 stands at position 5. Any index outside 0 to 4 gives -1, and the sign is tested before
// the cast, which would turn a negative index into a huge one.
int getTeamPosFiveToNineByIdx(int member) {
    return member >= 0 && static_cast<std::size_t>(member) < memberPosMapping.size()
               ? memberPosMapping[member]
               : -1;
}

// The reverse search: position 5 gives member 3, while the unused position 4 gives -1.
int getTeamPosNineToFiveByIdx(int position) {
    const auto member = std::ranges::find(memberPosMapping, position);
    return member == memberPosMapping.end() ? -1 : static_cast<int>(member - memberPosMapping.begin());
}

// A position beyond the grid isn't called unused, so false means either a member's position or
// none at all.
bool isUnusedPos(unsigned position) {
    return position < kGrid && getTeamPosNineToFiveByIdx(static_cast<int>(position)) < 0;
}

// The order 11, 0, 12, 13, 0, 14, 0, 15, 0 gives 11, 12, 13, 14, 15. An order that doesn't have
// nine entries gives an empty list.
std::vector<std::uint32_t> getMemberPosChangeMap(const std::vector<std::uint32_t>& order) {
    std::vector<std::uint32_t> members;
    if (order.size() == kGrid)
        for (const int position : memberPosMapping)
            members.push_back(order[position]);
    return members;
}

// Scenes not named here fall back to the PVE team, so a new PVP scene needs its own case. The
// equipment scene keeps whichever team is selected now.
e_TeamType getShouldShowTeamType(SCENE_ID from) {
    switch (from) {
        case SCENE_PVP_REVENGE:
        case SCENE_PVP_BATTLE:
        case SCENE_FROM_NEARBY_PLAYER:
        case SCENE_FRIEND_BATTLE:
            return TEAM_PVP;
        case SCENE_EQUIP_ARMY:
            return g_team_manager.getNowTeamType();
        default:
            return TEAM_PVE;
    }
}

// Keeps the team twice: `g_my_team_by_pos` with a 0 for each empty position, and `g_my_team` with
// the cards only, closed up in the same order.
void setTeamMember(const MyBattleTeam& team) {
    g_my_team_by_pos = team.formation;
    g_my_team.clear();
    std::ranges::copy_if(team.formation, std::back_inserter(g_my_team), [](int card) { return card != 0; });
    // A short formation is padded with zeros, so that each position can be indexed. A longer one
    // isn't cut.
    if (g_my_team_by_pos.size() < TeamManager::kPositions)
        g_my_team_by_pos.resize(TeamManager::kPositions);
}

void saveFormation(const std::vector<std::uint32_t>& order) {
    if (order.size() != kGrid)
        return;
    // The scene from which the formation was opened decides which team is changed.
    const e_TeamType type = getShouldShowTeamType(formationState().previous_scene);
    g_team_manager.swapTeamData(type, getMemberPosChangeMap(order));
    keepFormation(order);
    // Gets only the type, so the team must have been rearranged before.
    g_team_manager.send(type);
}

// Changes the team in `g_ancient_battle_info` and, unlike `saveFormation`, sends nothing. Without
// that info only the grid is kept.
void saveAncientFormation(const std::vector<std::uint32_t>& order) {
    if (order.size() != kGrid)
        return;
    if (g_ancient_battle_info)
        TeamManager::swapTeamData(&g_ancient_battle_info->team, getMemberPosChangeMap(order));
    keepFormation(order);
}

bool whetherHasGivePower(std::uint32_t friendId) {
    const FriendDetail* found = findFriend(friendId);
    // A player who isn't found counts as not having been given power.
    return found && found->powerGiven != 0;
}

bool whetherHasAcceptPower(std::uint32_t friendId) {
    const FriendDetail* found = findFriend(friendId);
    return found && found->powerAccepted != 0;
}

std::string helperBonusName(std::uint32_t kind) {
    static constexpr std::array kKeys = {"PowerProperty", "AgileProperty", "WisdomProperty"};
    // Kinds count from 1, so kind 1 gives the first key. Kind 0 must be excluded, because
    // subtracting 1 from it would wrap around.
    return kind >= 1 && kind <= kKeys.size() ? LocalizedText(kKeys[kind - 1]) : "";
}

// Tells how many steps of 5 places the bag has grown beyond its free size. A card bag of 60 with
// 40 places at the start and 5 from the level has 15 extra, so the result is 3. A kind other than
// 0 or 1 gives 0.
int getBagAndEquipmentBagsTimes(int kind) {
    constexpr int kRoomATime = 5, kMostTimes = 4;
    std::int64_t room = 0;
    if (kind == 0)
        room = std::int64_t{g_my_player_info.cardBagSize} - InitialPlayerConfig::GetInstance()->GetBag() -
               PlayerLevelConfig::GetInstance()->GetLevelUpBag(g_my_player_info.level);
    else if (kind == 1)
        room = std::int64_t{g_my_player_info.equipBagSize} - EquipConfig::GetInstance()->GetEquipBagSize();
    const int times = toInt(room / kRoomATime);
    // Both a negative number and one above 4 become 4. The division rounds towards zero, so a
    // shortfall of fewer than 5 places still gives 0.
    return times < 0 || times > kMostTimes ? kMostTimes : times;
}

// The code is the index into the keys, so their order must match the codes. An unknown code gives
// an empty text.
std::string ParseErrorCodeOfEvo(unsigned code) {
    static constexpr std::array kKeys = {"CanEvo", "LevelInsufficient", "GoldInsufficient",
                                         "CardInsufficient", "ItemInsufficient"};
    return code < kKeys.size() ? LocalizedText(kKeys[code]) : "";
}

bool isTaskHasCompleteWithEnterance(int& count, int entrance) {
    int finished = 0;
    for (const TaskData& task : g_taskList) {
        const S_TaskConfig* config = CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
        // A task without a config is skipped. Any state other than 0 counts as finished.
        finished += config && config->Task_entrance == entrance && task.state != 0;
    }
    // Overwrites the caller's number, even with 0, and doesn't add to it.
    count = finished;
    return finished > 0;
}

bool compareLifeChange(const LifeChange& a, const LifeChange& b) {
    // Strictly less, as the standard sorting functions require. Two changes of the same card count
    // as equal.
    return a.card_id < b.card_id;
}

int GetCustomDisplayQuality() {
    // The switched-off setting wins over the other one. With nothing stored the result is 2.
    if (settings().getBool("GameSkillEffectOff", false))
        return 3;
    return settings().getBool("GameSkillEffect", true) ? 2 : 1;
}

bool GetShouldScreenIdle() {
    return settings().getBool("GameShouldScreenIdle", true);
}
bool GetShouldScreenRotate() {
    return settings().getBool("GameShouldScreenRotate", true);
}
void SetShouldScreenIdle(bool idle) {
    settings().setBool("GameShouldScreenIdle", idle);
    settings().flush();
}
void SetShouldScreenRotate(bool rotate) {
    settings().setBool("GameShouldScreenRotate", rotate);
    settings().flush();
}

void openMap(int type) {
    // Set before the jump, so that the type is in place when the map scene is built.
    pveState().mapType = type;
    JumpScene(SCENE_MAP);
}

void Logout() {
    ResetGamePlay();
    SocketClient::GetInstance()->closeSocket();
    noticeHooks().clearMarquee();
    g_my_player_info.playerId = 0;  // keeps the chat button off the title scene
    JumpScene(SCENE_COVER);
    // The chat is released only after the jump to the title scene has been requested.
    socialHooks().releaseChat();
}
