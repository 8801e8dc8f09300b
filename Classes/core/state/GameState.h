// What outlives a screen, one plain struct a feature: chosen server, last search, the floor of the tower, ...
// Any room may read and set it.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/geometry.h"

struct LoginState {
    int CurrentServerId = 0;
    // The chosen server, as the title shows it and the connection uses it.
    std::string address;
    unsigned port = 0;
    std::string serverName;
    std::string statusName;
    engine::Color statusColor{0, 255, 0};
    bool m_enterBackGround = false;  // the next login connects anew first
    bool gotServerList = false;      // an answer of the list service was read
    bool noticeShown = false;        // the notice board on the title; it opens once a run
    bool activitiesShown = false;    // the same on the home page
    int selectRoleId = 0;            // the starter hero of a new player
};

struct PvpState {
    bool m_didEnterBackground = false;  // the opponent search fetches its countdown again
    std::int64_t m_lastFindTime = 0;
    AckSelfRankInfo m_selfInfo;  // the last known own rank
};

// What the player has done on the map.
struct PveState {
    int mapType = 0;
    int plotDialogueId = 0;                  // the battle whose story goes on after it
    int selectMapId = 0, selectFieldId = 0;  // last chosen on the map
    std::set<int> finishedBattles;
    std::map<int, int> stars, battleCounts, resetCounts;  // by battle
    std::vector<FieldsRewardData> rewardedFields;

    void setFinishBattles(const MyFinishBattles& reply, bool withResets);
};

struct FriendState {
    FriendsList requests;  // of others to become friends
};

// Who may be asked to help in the next battle.
struct HelperState {
    std::vector<FriendDetail> m_friendList, m_randomList;
};

// The thing whose details are looked at, and where one goes back to.
struct DetailState {
    std::uint32_t cardId = 0;  // 0: only its kind is known
    int configId = 0;
    SCENE_ID returnScene = SCENE_NONE;
};

struct TowerState {
    int m_Nowfloor = 0;
};

struct TeamState {
    SCENE_ID previous_scene = SCENE_NONE;  // that led to the formation
    bool skillTutorialDue = false;         // the home page asks whether to look at the skills
};

// Where the lists of cards, skills and activities open.
struct CardState {
    int selectId = 0;  // the card on the strengthening screen
    int page = 1;
};
struct SkillState {
    int rememberedHead = 0;
};
struct StoreState {
    int tabType = 1;
    // Free draws: how many are left of the friend draw, and the seconds until each kind is free.
    int friendFreeTimes = 0, friendFreeCount = 0, gemFreeCount = 259200;
    bool haveChanceToFreeLottery() const {
        return (friendFreeTimes != 0 && friendFreeCount == 0) || gemFreeCount == 0;
    }
};
struct ActivityState {
    int childType = 0;
};

struct EquipmentState {
    std::vector<std::uint32_t> composedEquipment;
    int selectHeroPlace = 0;
    int currentMiddleMember = 0;  // where the ring of members came to rest
    bool isShowChangeButton = false;
};

struct GameStates {
    LoginState login;
    BattleState battle;
    DetailState details;
    PvpState pvp;
    PveState pve;
    FriendState friends;
    HelperState helpers;
    TowerState tower;
    TeamState team;
    CardState cards;
    SkillState skills;
    StoreState store;
    ActivityState activities;
    EquipmentState equipment;
};

inline GameStates& gameState() {
    static GameStates states;
    return states;
}
