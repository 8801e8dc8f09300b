// What the team's leader has to say over the list of stages.
#pragma once

#include "Classes/core/names.h"
#include "engine/node.h"

// A feature has opened at just this level: the leader offers to lead there. Comes again until it is answered.
void PopupUnlockGuide(Layer& screen);
// After a defeat, for beginners: one of five pieces of advice.
void PopupLoseGuide(Layer& screen);
