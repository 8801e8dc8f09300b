// Chooses the targets of attacks and skills.
#pragma once

#include <random>
#include <vector>

#include "localserver/battle/Fighter.h"

using Dice = std::mt19937_64;
using Fighters = std::vector<Fighter*>;

// The living foes that aren't hidden by stealth, nearest first. If all are hidden, all living foes.
Fighters foesInSight(const Fighter& from, const Fighters& foes);
Fighters targetsOf(const S_SkillConfig& skill, const Fighter& from, const Fighters& foes, Dice& dice);
Fighters friendsOf(const S_SkillConfig& skill, Fighter& from, const Fighters& friends, Dice& dice);
