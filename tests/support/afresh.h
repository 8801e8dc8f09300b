// Resets the game's global state, so that tests don't depend on their order.
#pragma once

#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/state/State.h"

// Gives the player's data and the states of the pages their values at the start of the program.
inline void startAfresh() {
    ResetGamePlay();
    resetStates();
}
