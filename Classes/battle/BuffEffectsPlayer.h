// Adds buffs to the cards on the field and removes them, and shows the changes of life that follow.
#pragma once

#include <vector>

#include "Classes/battle/BattleLayer.h"

struct BuffEffectsPlayer {
    // Shows all effects at once. Returns the seconds that the caller should wait. `hit`: number of the hit
    // that causes the effects; 0: no hit.
    static float PlayerEffects(const std::vector<BuffEffect>& effects, BattleLayer& layer, unsigned hit = 0);
};
