// The client's copy of the player's data: profile, possessions and teams, kept current by the replies. What
// belongs to one feature is in a header of its own in `Classes/core/state`.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"
#include "share/include/ByIDManager.h"

// --- possessions, and the cards in the current battle, by their id
extern ByIDManager<CardData, true> my_card_data_manager;
extern ByIDManager<ItemData, true> my_item_data_manager;
extern ByIDManager<EquipData, true> my_equip_data_manager;
extern ByIDManager<CardData, true> in_battle_my_card_data_manager;
extern ByIDManager<CardData, true> in_battle_enemy_card_data_manager;
// Empties the managers above, except `my_equip_data_manager`.
void ResetHolder();

// --- the player
extern MyPlayerInfo g_my_player_info;
extern std::vector<int> g_my_team_by_pos;  // card ids of the battle team by position; 0: empty
extern std::vector<int> g_my_team;         // card ids of the battle team, without empty positions
extern std::array<std::uint32_t, 9> g_my_battle_array;  // the formation's card ids by grid position; 0: empty
extern bool g_canChangeName;
extern std::map<std::string, bool> g_switchList;

// --- texts of numbers, and kinds of cards
// A number as text, shortened with a unit word from 100,001 on.
std::string TransformNumberIntoDigit(int number);
bool is_man_card(int cardConfigId);
inline bool is_monster_card(int cardConfigId) {
    return !is_man_card(cardConfigId);
}
