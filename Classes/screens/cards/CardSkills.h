// Which of a hero's four skills can be raised, and what that takes.
#pragma once

#include "Classes/ui/SkillBench.h"

inline constexpr std::size_t kCardSkills = 4;

// The level at which the card can raise this skill; 0 when it always can.
int unlockLevelOf(const CardData& card, std::size_t skill);
// The skill's next level and its cost. `isLast` if there is none, or if the card has no such skill.
SkillUpgrade upgradeOf(const CardData& card, std::size_t skill);
