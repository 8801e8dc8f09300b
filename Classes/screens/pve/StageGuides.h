// The hints that the team's leader gives on the list of stages.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"

// If a feature opens at exactly the player's level, the leader offers to show it, until the player has
// answered once. Returns whether the offer is shown; `closed` is called if the player declines it.
bool PopupUnlockGuide(Layer& screen, std::function<void()> closed);
// After a defeat, tells a beginner how to get stronger.
void PopupLoseGuide(Layer& screen);
