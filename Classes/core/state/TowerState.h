// The tower: how far the player has climbed, and who waits on its floors.
#pragma once

#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/PveMessages.h"

struct TowerState {
    static constexpr int kFloors = 100, kFirstBattle = 20100600;  // of floor 1; the others follow

    int m_Nowfloor = 0;                           // climbed; the leader stands on the last of them
    std::vector<TowerLeaderCard> m_floorMonster;  // empty: not known yet
    BattleProgress m_battleProgress;              // the latest one of the quick climb
    SCENE_ID m_returnScene = SCENE_ACTIVITIES;    // that the tower was entered from
};
inline TowerState& towerState() {
    return state<TowerState>();
}
