// What a won battle gives, taken over into the player's state, and the figures that result screens share.
#pragma once

#include <string>

#include "Classes/net/records/BattleRecord.h"

// Stars that the game can show.
int starsOf(const BattleResult& result);
int mostKills(const BattleProgress& record);  // by one fighter
std::string starBonusText(int stars);

// Part of the gold is a bonus for the stars.
struct GoldSplit {
    int base = 0, bonus = 0;
};
GoldSplit splitGold(int gain, int stars);

// Takes what the current record gives over into the player's state, once.
void bookBattleRewards();
// The same of a battle between players.
void bookPlayerBattle();
// The same of a battle that nobody has watched.
void takeGains(const BattleResult& result);
