// The client's copy of the player's data.
#include "Classes/core/PlayerState.h"

#include "Classes/core/names.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"

// Holds the global copy of the player's possessions, team and profile, which the functions in
// `Rewards.cpp` update and `isPrecious` reads.
ByIDManager<CardData, true> my_card_data_manager;
ByIDManager<ItemData, true> my_item_data_manager;
ByIDManager<EquipData, true> my_equip_data_manager;
ByIDManager<CardData, true> in_battle_my_card_data_manager;
ByIDManager<CardData, true> in_battle_enemy_card_data_manager;

MyPlayerInfo g_my_player_info;
std::vector<int> g_my_team_by_pos;
std::vector<int> g_my_team;
std::array<std::uint32_t, 9> g_my_battle_array{};
bool g_canChangeName = false;
std::map<std::string, bool> g_switchList;

// `ResetGamePlay` clears the equipment itself right after this call; a new caller that needs
// everything empty must do the same.
void ResetHolder() {
    my_card_data_manager.Clean();
    my_item_data_manager.Clean();
    in_battle_my_card_data_manager.Clean();
    in_battle_enemy_card_data_manager.Clean();
}

std::string TransformNumberIntoDigit(int number) {
    if (number >= 100'000'000)
        return formatText("%d%s", number / 1'000'000, LocalizedText("ahundredmillion"));
    if (number > 100'000)
        return formatText("%d%s", number / 1000, LocalizedText("tenthousand"));
    return std::to_string(number);
}

bool is_man_card(int cardConfigId) {
    // The digits before the last five are the family: 412345 gives 4 and counts, 212345 gives 2
    // and doesn't. A number below 100000 gives 0, so `is_monster_card` accepts it.
    const int family = cardConfigId / 100000;
    return family == 1 || family == 4 || family == 5;
}
