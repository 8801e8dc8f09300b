// The tower: the guards of its floors, and how far the player has climbed (stored with the map's progress).
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/PveMessages.h"

struct TowerState {
    static constexpr int kFloors = 100, kFirstBattle = 20100600;  // id of the battle on floor 1

    std::vector<TowerLeaderCard> m_floorMonster;  // empty: not received yet
    BattleProgress m_battleProgress;              // the latest battle of the quick climb
};
inline TowerState& towerState() {
    return state<TowerState>();
}

// How many floors the player has climbed; his leader is shown on the last of them. Floors won above one that
// isn't won yet don't count.
int getBabelTowerNowFloor();
// Resets the climb to the tower's foot.
void leaveTower();
