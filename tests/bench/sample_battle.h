// A long battle of full teams.
#pragma once

#include "localserver/battle/Fight.h"

// Fights nine equal cards a side, ids 1 to 9 against 101 to 109, with 40,000 life each, and
// returns the battle's progress for a replay.
inline BattleProgress sampleBattle() {
    BattleSetup setup;
    setup.playerId = 1;
    setup.mine.resize(9);
    setup.theirs.resize(9);
    for (std::uint32_t slot = 0; slot < 9; ++slot) {
        setup.mine[slot].card = {.id = 1 + slot, .configId = 153048, .life = 40'000, .star = 3, .level = 40};
        setup.theirs[slot].card = {
            .id = 101 + slot, .configId = 152036, .life = 40'000, .star = 3, .level = 40};
    }
    return fight(setup, 3);
}
