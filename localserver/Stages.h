// How often a stage can be fought in a day.
#pragma once

#include "localserver/World.h"
#include "share/include/BattleConfig.h"
#include "share/include/VIPConfig.h"

// He has fought there as often today as his VIP level allows. A tower's floor is climbed once.
inline bool isUsedUp(const Player& player, const S_BattleConfig& battle) {
    constexpr int kTowerFloor = 3;
    const auto done = player.finishedBattles.find(battle.id);
    if (done == player.finishedBattles.end())
        return false;
    const int more = VIPConfig::GetInstance()->GetExtraBattles(player.info.vipExp, battle.battle_type);
    return battle.battle_type == kTowerFloor ||
           (battle.challengeLimit > 0 && done->second.battleCount >= battle.challengeLimit + more);
}
