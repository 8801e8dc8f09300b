// Gives buffs to the cards of the field and takes them away, with the life that this costs or brings.
#pragma once

#include <vector>

#include "Classes/battle/BattleLayer.h"

struct BuffEffectsPlayer {
    // Shows everything at once and answers how many seconds whoever called it should let pass.
    // `hit`: the one that brings them.
    static float PlayerEffects(const std::vector<BuffEffect>& effects, BattleLayer& layer, unsigned hit = 0);
};
