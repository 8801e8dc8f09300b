// Computes a battle between two teams: the same teams and the same seed always give the same record.
#pragma once

#include <vector>

#include "Classes/net/records/BattleRecord.h"
#include "localserver/battle/Fighter.h"

struct BattleSetup {
    std::uint32_t playerId = 1;
    std::uint32_t enemyId = 0;            // 0 for monsters
    std::vector<Combatant> mine, theirs;  // by slot
    std::vector<BossCard> bosses;
    std::vector<DeadDrop> drops;  // what each monster drops when it is defeated
    std::uint32_t battleId = 0;
    int firstRound = 1;  // with a higher number more skills are ready at the start
};

// Sets stars and points of a result by its numbers of rounds and fallen heroes.
void rate(BattleResult& result, bool won);

// Computes a wave or a duel. Sets only drops as rewards: the caller adds gold, experience and the like.
BattleProgress fight(const BattleSetup& setup, std::uint64_t seed);
