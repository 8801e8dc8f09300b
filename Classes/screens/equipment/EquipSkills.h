// Which skills a piece of equipment has, and what it takes to raise a skill.
#pragma once

#include "Classes/ui/SkillBench.h"

// The piece's skills, without empty slots.
std::vector<SkillData> skillsOf(const EquipData& equip);
// What it takes to raise the skill. `isLast` is true if this piece can't raise it further, if the tables have
// no next level, or if the piece has no such skill.
SkillUpgrade upgradeOf(const EquipData& equip, std::uint32_t skillId);
