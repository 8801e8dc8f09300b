// Resets the game's global state, so that tests don't depend on their order.
#pragma once

#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/state/State.h"

// Everything is as at the start of the program.
inline void startAfresh() {
    ResetGamePlay();
    resetStates();
}
