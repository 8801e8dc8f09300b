// What the player has done on the map, and where it opens.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/PveMessages.h"

struct PveState {
    int mapType = 0;
    int plotDialogueId = 0;                  // the battle whose story goes on after it
    int selectMapId = 0, selectFieldId = 0;  // last chosen on the map
    std::set<int> finishedBattles;
    std::map<int, int> stars, battleCounts, resetCounts;  // by battle
    std::vector<FieldsRewardData> rewardedFields;

    void setFinishBattles(const MyFinishBattles& reply, bool withResets);
};
inline PveState& pveState() {
    return state<PveState>();
}
