// The client's mirror of the player.
#include "Classes/core/PlayerState.h"

#include <algorithm>

#include "Classes/core/Lander.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/BattleHooks.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/State.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"

ByIDManager<CardData, true> my_card_data_manager;
ByIDManager<ItemData, true> my_item_data_manager;
ByIDManager<EquipData, true> my_equip_data_manager;
ByIDManager<CardData, true> in_battle_my_card_data_manager;
ByIDManager<CardData, true> in_battle_enemy_card_data_manager;

MyPlayerInfo g_my_player_info;
std::vector<int> g_my_team_by_pos;
std::vector<int> g_my_team;
std::array<std::uint32_t, 9> g_my_battle_array{};
int g_selected_battle_id = 0;
int g_selected_evolution_id = 0;
int g_cur_level_boss_configId = 0;
int g_monthBuyLastDay = 0;
unsigned g_protectSheild = 0;
bool g_canChangeName = false;
std::map<std::string, bool> g_switchList;
std::vector<TaskData> g_taskList;
int g_haveDoneTaskId = 0;
PowerBuyCount g_powerBuyCount;
FriendsList g_friendList;
RemainGiveReceiveFriendPowerCount g_giveAndRecivePowerInfo;
LBSPlayerInfoData g_select_LBS_player;
AckLBSList g_LBS_list;
MyLotteryPool g_lotteryPool;
LotteryModeInfo g_lotteryCardInfo;
LotteryModeInfo g_lotteryEquipInfo;
std::unique_ptr<AncientRuinsInitCamp> g_ancient_ruins_info;
std::unique_ptr<AncientRuinsBattleInfo> g_ancient_battle_info;
AncientRuinsBattleProgress g_ancient_battle_progress;

namespace {

struct ReturnRewardInfo {
    bool m_shown = true;
    int m_amount = 0;
    int m_gems = 0;
} g_returnRewardInfo;

}  // namespace

void ResetHolder() {
    my_card_data_manager.Clean();
    my_item_data_manager.Clean();
    in_battle_my_card_data_manager.Clean();
    in_battle_enemy_card_data_manager.Clean();
}

FriendDetail* findFriend(std::uint32_t playerId) {
    const auto found = std::ranges::find(g_friendList.friends, playerId, &FriendDetail::playerId);
    return found == g_friendList.friends.end() ? nullptr : &*found;
}

void ResetGamePlay() {
    ResetHolder();
    my_equip_data_manager.Clean();
    battleHooks().resetBattle();
    g_lander.Reset();
    g_team_manager = {};
    ServerRecord::GetInstance()->clear();
    MailManager::GetInstance()->clearMailManager();
    forgetAccountStates();
    const auto forget = [](auto&... values) { ((values = {}), ...); };
    forget(g_my_player_info, g_my_team_by_pos, g_my_team, g_my_battle_array, g_selected_battle_id,
           g_selected_evolution_id, g_cur_level_boss_configId, g_monthBuyLastDay, g_protectSheild,
           g_canChangeName, g_taskList, g_haveDoneTaskId, g_powerBuyCount, g_friendList,
           g_giveAndRecivePowerInfo, g_select_LBS_player, g_LBS_list, g_lotteryPool, g_lotteryCardInfo,
           g_lotteryEquipInfo, g_ancient_ruins_info, g_ancient_battle_info, g_ancient_battle_progress,
           g_returnRewardInfo);
    ResetActiveCards({});
}

void removeLBSPlayer(LBSPlayerInfoData& player) {
    std::erase_if(g_LBS_list.players,
                  [id = player.targetId](const LBSPlayerInfoData& other) { return other.targetId == id; });
    player.targetId = 0;
}

void SetReturnRewardInfo(int amount, int gems) {
    if (amount <= 0)
        return;
    g_my_player_info.gems = gems;
    g_returnRewardInfo = {false, amount, gems};
}

void ShowReturnRewardInfo(engine::Node* layer) {
    if (g_returnRewardInfo.m_shown || !layer)
        return;
    g_returnRewardInfo.m_shown = true;
    ShowAlertView({.text = formatText(LocalizedText("return_reward_tip"), g_returnRewardInfo.m_amount),
                   .parent = layer,
                   .z = 99,
                   .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
}

std::string getProtectSheildTimeStr() {
    const unsigned hours = g_protectSheild / 3600, minutes = g_protectSheild / 60 % 60,
                   seconds = g_protectSheild % 60;
    return hours > 0 ? formatText("%d:%02d:%02d", hours, minutes, seconds)
                     : formatText("%02d:%02d", minutes, seconds);
}

std::string TransformNumberIntoDigit(int number) {
    if (number >= 100'000'000)
        return formatText("%d%s", number / 1'000'000, LocalizedText("ahundredmillion"));
    if (number > 100'000)
        return formatText("%d%s", number / 1000, LocalizedText("tenthousand"));
    return std::to_string(number);
}

bool is_man_card(int cardConfigId) {
    const int family = cardConfigId / 100000;
    return family == 1 || family == 4 || family == 5;
}
