// The arena: the player's rank, his search for an opponent, and the formations he looks at.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"

struct PvpState {
    AckSelfRankInfo m_selfInfo;  // the player's rank as last received
    bool isPriceOld = false;     // a new day may have lowered the price of swords
    struct {
        int gold = 0, gems = 0;
    } beforeAward;  // what the player had before the last season's reward
    // The opponent found last, and until when he can be attacked; 0: no opponent can be attacked.
    AckPVPMatch rival;
    std::int64_t rivalUntil = 0;
    // A later search was cancelled: this opponent can't be attacked any more.
    bool isRivalGone = false;
    // The last search was cancelled or refused: the next one, if it costs gold, waits for the player's tap.
    bool isSearchOff = false;
    // The attack to be avenged.
    int revengeAttackId = 0;
    std::uint32_t revengeTime = 0;
    AckPVPMatch revengeTarget;
    // The players whose teams can be looked at, in the order of their rank, and the one that is shown.
    std::vector<std::uint32_t> rankedPlayers;
    std::size_t rankedPlace = 0;
};
inline PvpState& pvpState() {
    return state<PvpState>();
}

int swordsHeld();  // each attack costs one sword

inline unsigned& g_protectSheild = state<unsigned, struct ProtectSheild>();  // seconds of protection left
std::string getProtectSheildTimeStr();

// --- players nearby
inline LBSPlayerInfoData& g_select_LBS_player = state<LBSPlayerInfoData>();
inline AckLBSList& g_LBS_list = state<AckLBSList>();
// Removes a beaten player or site from the list, and clears the id in `player`.
void removeLBSPlayer(LBSPlayerInfoData& player);
