// The client's mirror of the player: what the server has told, kept current by the replies.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/net/records/TaskMessages.h"
#include "share/include/ByIDManager.h"

namespace engine {
class Node;
}

// --- possessions, by their id
extern ByIDManager<CardData, true> my_card_data_manager;
extern ByIDManager<ItemData, true> my_item_data_manager;
extern ByIDManager<EquipData, true> my_equip_data_manager;
extern ByIDManager<CardData, true> in_battle_my_card_data_manager;
extern ByIDManager<CardData, true> in_battle_enemy_card_data_manager;
// Empties all of them but the equipment.
void ResetHolder();

// --- the player
extern MyPlayerInfo g_my_player_info;
extern std::vector<int> g_my_team_by_pos;               // the battle team's cards by position
extern std::vector<int> g_my_team;                      // the same without empty positions
extern std::array<std::uint32_t, 9> g_my_battle_array;  // the last saved formation by grid position
extern int g_selected_battle_id;
extern int g_selected_evolution_id;
extern int g_cur_level_boss_configId;
extern int g_monthBuyLastDay;
extern unsigned g_protectSheild;  // seconds of PVP protection left
extern bool g_canChangeName;
extern std::map<std::string, bool> g_switchList;
extern std::vector<TaskData> g_taskList;
extern int g_haveDoneTaskId;  // a task just finished; 0: none
extern PowerBuyCount g_powerBuyCount;

// --- others
extern FriendsList g_friendList;
FriendDetail* findFriend(std::uint32_t playerId);  // null when he is none
extern RemainGiveReceiveFriendPowerCount g_giveAndRecivePowerInfo;
extern LBSPlayerInfoData g_select_LBS_player;
extern AckLBSList g_LBS_list;

// --- draws
extern MyLotteryPool g_lotteryPool;
extern LotteryModeInfo g_lotteryCardInfo;   // mode 4
extern LotteryModeInfo g_lotteryEquipInfo;  // mode 5

// --- the two-camp war; null: not known yet
extern std::unique_ptr<AncientRuinsInitCamp> g_ancient_ruins_info;
extern std::unique_ptr<AncientRuinsBattleInfo> g_ancient_battle_info;
extern AncientRuinsBattleProgress g_ancient_battle_progress;

// Gives everything that belongs to an account its first values again: at logout, and before another account's
// data. The chosen server stays.
void ResetGamePlay();
// Takes a beaten nearby player off the list and forgets his id.
void removeLBSPlayer(LBSPlayerInfoData& player);

// A notice of a return reward: armed by the server, shown once on the next home page.
void SetReturnRewardInfo(int amount, int gems);
void ShowReturnRewardInfo(engine::Node* layer);

// --- texts about them
std::string getProtectSheildTimeStr();
// A count, shortened with a word from 100,001 on.
std::string TransformNumberIntoDigit(int number);
bool is_man_card(int cardConfigId);
inline bool is_monster_card(int cardConfigId) {
    return !is_man_card(cardConfigId);
}
