// Which of a hero's four skills can be raised, and at what cost.
#pragma once

#include "Classes/ui/SkillBench.h"

inline constexpr std::size_t kCardSkills = 4;

// Returns the card's level from which on this skill can be raised; 0: any level.
int unlockLevelOf(const CardData& card, std::size_t skill);
// Returns what the skill's next level takes. `isLast`: there is no next level, or no such skill.
SkillUpgrade upgradeOf(const CardData& card, std::size_t skill);
