// The tower: how many of its floors the player has climbed.
#pragma once

#include "Classes/core/state/State.h"

struct TowerState {
    int m_Nowfloor = 0;
};
inline TowerState& towerState() {
    return state<TowerState>();
}
