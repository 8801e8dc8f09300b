// The arena: the player's rank and opponents, his swords and his protection; and the players nearby.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"

struct PvpState {
    AckSelfRankInfo m_selfInfo;  // the player's rank, swords and season, as last received
    bool isPriceOld = false;     // the price of swords may have changed since it was received
    struct {
        int gold = 0, gems = 0;
    } beforeAward;  // what the player had before the last season's reward
    // The opponent found last, and the time until which he can be attacked and another search costs gold; 0:
    // no opponent can be attacked. `rival` is empty if the player has cancelled the search.
    AckPVPMatch rival;
    std::int64_t rivalUntil = 0;
    // The attack to be avenged.
    int revengeAttackId = 0;
    std::uint32_t revengeTime = 0;
    AckPVPMatch revengeTarget;
    // The players whose teams can be looked at, ordered by rank, and the index of the player shown.
    std::vector<std::uint32_t> rankedPlayers;
    std::size_t rankedPlace = 0;
};
inline PvpState& pvpState() {
    return state<PvpState>();
}

int swordsHeld();  // each attack costs one sword

inline unsigned& g_protectSheild = state<unsigned, struct ProtectSheild>();  // seconds of protection left
std::string getProtectSheildTimeStr();

// --- players nearby, and sites: stages that are listed among them
inline LBSPlayerInfoData& g_select_LBS_player = state<LBSPlayerInfoData>();
inline AckLBSList& g_LBS_list = state<AckLBSList>();
// Removes a beaten player or site from the list, and clears the id in `player`.
void removeLBSPlayer(LBSPlayerInfoData& player);
