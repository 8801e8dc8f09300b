// The tower: the guards of its floors, and how far the player has climbed (stored with the map's progress).
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/PveMessages.h"

struct TowerState {
    static constexpr int kFloors = 100, kFirstBattle = 20100600;  // id of the battle on floor 1

    std::vector<TowerLeaderCard> m_floorMonster;  // empty: the tower's page must request the guards
    BattleProgress m_battleProgress;  // the latest battle of the quick climb, which fights by itself
};
inline TowerState& towerState() {
    return state<TowerState>();
}

// Returns how many floors are won, counted from floor 1 up to the first floor that isn't won. The player's
// leader stands on the last floor counted.
int getBabelTowerNowFloor();
// To be called after the server has reset the tower: the climb begins at floor 1 again.
void leaveTower();
