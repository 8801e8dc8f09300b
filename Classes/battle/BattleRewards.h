// What the screens after a battle share: numbers, texts, and the kinds of the things gained.
#pragma once

#include <string>

#include "Classes/core/BattleGains.h"
#include "Classes/ui/Things.h"

int mostKills(const BattleProgress& record);  // by the attacker's best card; if it has none, by an enemy
bool bringsNewLevel(const BattleProgress& record);  // whether its experience raises the player's level
std::string starBonusText(int stars);

// Returns the gold without the bonus for stars, and that bonus: "50  (+50)".
std::string goldText(int gain, int stars);
// Translates the kind of a gain for `pictureOf` and `openDetails`.
Thing kindOf(const BattleGains::Thing& gain);
