// Which skills a piece of equipment has, and what raising one takes.
#pragma once

#include "Classes/ui/SkillBench.h"

// Without the empty places.
std::vector<SkillData> skillsOf(const EquipData& equip);
// The last one when it can't grow with this piece, when the tables know no next level, or when the piece has
// no such skill.
SkillLesson lessonOf(const EquipData& equip, std::uint32_t skillId);
