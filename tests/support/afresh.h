// What the game remembers, in whichever order tests run.
#pragma once

#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/state/State.h"

// As at the start of the program.
inline void startAfresh() {
    ResetGamePlay();
    resetStates();
}
