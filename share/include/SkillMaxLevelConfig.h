// The highest level of a skill, by the card's level and the skill's quality ("SkillMaxLevel.xml").
#pragma once

#include <map>
#include <string>
#include <utility>

#include "share/include/TableSet.h"

class SkillMaxLevelConfig : public Table<SkillMaxLevelConfig> {
public:
    bool LoadSkillMaxLevelConfig(const std::string& path);
    int GetSkillMaxLevel(int cardLevel, int quality) const;  // 1 if the table has no such level or quality

private:
    std::map<std::pair<int, int>, int> m_maxLevels;  // by card level and quality
};
