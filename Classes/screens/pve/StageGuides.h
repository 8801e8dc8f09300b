// What the team's leader has to say over the list of stages.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"

// A feature has opened at just this level: the leader offers to lead there. Comes again until it is answered.
// True when he has something to tell; `closed` is called if the player stays.
bool PopupUnlockGuide(Layer& screen, std::function<void()> closed);
// After a defeat, for beginners: one of five pieces of advice.
void PopupLoseGuide(Layer& screen);
