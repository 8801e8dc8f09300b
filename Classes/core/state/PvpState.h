// The arena: the own rank, the search for an opponent, and whose formation is looked at.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"

struct PvpState {
    AckSelfRankInfo m_selfInfo;  // the last known own rank
    bool isPriceOld = false;     // of swords: a new day may have lowered it since
    struct {
        int gold = 0, gems = 0;
    } beforeAward;  // what the player had before the last season's reward
    // Who was found last, and until when he can be attacked; 0: the next visit looks for somebody else.
    AckPVPMatch rival;
    std::int64_t rivalUntil = 0;
    bool isRivalGone = false;  // another was looked for since, though nobody wanted to see him
    bool isSearchOff = false;  // he has called it off: another one, which may cost, is for him to ask for
    // The report to be avenged.
    int revengeAttackId = 0;
    std::uint32_t revengeTime = 0;
    AckPVPMatch revengeTarget;
    // Whose teams can be looked at, in the order of their ranking, and which of them is shown.
    std::vector<std::uint32_t> rankedPlayers;
    std::size_t rankedPlace = 0;
};
inline PvpState& pvpState() {
    return state<PvpState>();
}

int swordsHeld();  // each attack costs one

inline unsigned& g_protectSheild = state<unsigned, struct ProtectSheild>();  // seconds of protection left
std::string getProtectSheildTimeStr();

// --- players nearby
inline LBSPlayerInfoData& g_select_LBS_player = state<LBSPlayerInfoData>();
inline AckLBSList& g_LBS_list = state<AckLBSList>();
// Takes a beaten one off the list and forgets his id.
void removeLBSPlayer(LBSPlayerInfoData& player);
