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
    // The opponent found last, and the time until which he can be attacked; 0: no opponent can be attacked.
    AckPVPMatch rival;
    std::int64_t rivalUntil = 0;
    // A later search was cancelled or left, or its answer lost: `rival` can't be attacked any more.
    bool isRivalGone = false;
    // The page starts the next search by itself only if it is free: the last one ended without an opponent, or
    // the player has come back to the arena.
    bool isSearchOff = false;
    int priceTicket = 0;  // the latest request for the next search's price; 0: it is answered
    bool isPriceKnown() const { return priceTicket == 0; }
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
