// Swords, the protection from attacks, and the players nearby.
#include "Classes/core/state/PvpState.h"

#include "Classes/core/PlayerState.h"
#include "Classes/core/names.h"
#include "engine/base/text_format.h"

// Counts swords, formats the remaining protection and drops entries from the list of players
// nearby, all on shared states. `swordsHeld` tries the item id last received with the player's
// rank, then the usual sword, and gives 0 if neither is found.
int swordsHeld() {
    constexpr std::uint32_t kUsualSword = 125;
    const ItemData* swords =
        my_item_data_manager.GetByID(static_cast<std::uint32_t>(pvpState().m_selfInfo.swordItemId));
    if (!swords)
        swords = my_item_data_manager.GetByID(kUsualSword);
    return swords ? swords->count : 0;
}

std::string getProtectSheildTimeStr() {
    // 3725 seconds give 1 hour, 62 % 60 = 2 minutes and 5 seconds, shown as 1:02:05; 125 seconds
    // give 02:05.
    const unsigned hours = g_protectSheild / 3600, minutes = g_protectSheild / 60 % 60,
                   seconds = g_protectSheild % 60;
    return hours > 0 ? formatText("%d:%02d:%02d", hours, minutes, seconds)
                     : formatText("%02d:%02d", minutes, seconds);
}

void removeLBSPlayer(LBSPlayerInfoData& player) {
    std::erase_if(g_LBS_list.players,
                  [id = player.targetId](const LBSPlayerInfoData& other) { return other.targetId == id; });
    player.targetId = 0;
}
