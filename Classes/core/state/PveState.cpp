// The player's progress on the map, as the server tells it.
#include "Classes/core/state/PveState.h"

void PveState::setFinishBattles(const MyFinishBattles& reply, bool withResets) {
    finishedBattles.clear();
    stars.clear();
    battleCounts.clear();
    if (withResets)
        resetCounts.clear();
    for (const BattleData& battle : reply.battles) {  // the first record of a battle counts
        finishedBattles.insert(battle.battleId);
        stars.emplace(battle.battleId, battle.stars);
        battleCounts.emplace(battle.battleId, battle.battleCount);
        if (withResets)
            resetCounts.emplace(battle.battleId, battle.resetCount);
    }
}
