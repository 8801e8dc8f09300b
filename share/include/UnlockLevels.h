// The player's levels at which the places of his team open, and the slots for equipment of each hero.
#pragma once

#include <algorithm>

inline constexpr int g_unlock_team_slot_level[] = {0, 2, 15, 25, 40};
inline constexpr int g_unlock_equip_slot_level[] = {28, 35, 40, 45, 50, 55};

inline int openTeamPlaces(int level) {
    return static_cast<int>(
        std::ranges::count_if(g_unlock_team_slot_level, [level](int opens) { return level >= opens; }));
}
inline int openEquipSlots(int level) {
    return static_cast<int>(
        std::ranges::count_if(g_unlock_equip_slot_level, [level](int opens) { return level >= opens; }));
}
