// Figures that the screens after a battle share.
#pragma once

#include <string>

#include "Classes/core/BattleGains.h"
#include "Classes/ui/Things.h"

int mostKills(const BattleProgress& record);  // by one fighter; his record comes last
std::string starBonusText(int stars);

// Part of the gold is a bonus for the stars: "50  (+51)".
std::string goldText(int gain, int stars);
// For its picture and its details.
Thing kindOf(const BattleGains::Thing& gain);
