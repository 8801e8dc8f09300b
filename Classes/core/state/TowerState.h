// The tower: who waits on its floors, and how far the player has climbed, which the map knows.
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/PveMessages.h"

struct TowerState {
    static constexpr int kFloors = 100, kFirstBattle = 20100600;  // of floor 1; the others follow

    std::vector<TowerLeaderCard> m_floorMonster;  // empty: not known yet
    BattleProgress m_battleProgress;              // the latest one of the quick climb
};
inline TowerState& towerState() {
    return state<TowerState>();
}

// How many floors the player has climbed; his leader stands on the last of them. Floors above one that is
// still guarded don't count.
int getBabelTowerNowFloor();
// He begins again at its foot.
void leaveTower();
