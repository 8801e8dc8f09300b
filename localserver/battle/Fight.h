// Computes a whole battle from two teams: the same teams and the same seed always give the same record.
#pragma once

#include <vector>

#include "Classes/net/records/BattleRecord.h"
#include "localserver/battle/Fighter.h"

struct BattleSetup {
    std::uint32_t playerId = 1;
    std::uint32_t enemyId = 0;            // 0 for monsters
    std::vector<Combatant> mine, theirs;  // by slot
    std::vector<BossCard> bosses;
    std::vector<DeadDrop> drops;  // of those who can be beaten
    std::uint32_t battleId = 0;
    int firstRound = 1;  // above 1 it goes on where the great skills are ready
};

// Stars and points, by the rounds and the fallen that a result counts.
void rate(BattleResult& result, bool won);

// One wave. What the player wins by it beside the drops is left to whoever knows him.
BattleProgress fight(const BattleSetup& setup, std::uint64_t seed);
