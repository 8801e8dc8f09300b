// Whom a skill reaches.
#pragma once

#include <random>
#include <vector>

#include "localserver/battle/Fighter.h"

using Dice = std::mt19937_64;
using Fighters = std::vector<Fighter*>;

// Among the living of the other side: those that can be seen, nearest first.
Fighters foesInSight(const Fighter& from, const Fighters& foes);
Fighters targetsOf(const S_SkillConfig& skill, const Fighter& from, const Fighters& foes, Dice& dice);
Fighters friendsOf(const S_SkillConfig& skill, Fighter& from, const Fighters& friends, Dice& dice);
