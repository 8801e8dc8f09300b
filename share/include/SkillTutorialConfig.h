// When the game shows its tip about raising skills ("skill_tutorial_config.xml").
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

// Keeps rows of two player level limits and a card level for the tip's condition. Reloads copy the
// whole table, so its members must stay copyable.
class SkillTutorialConfig : public Table<SkillTutorialConfig> {
public:
    bool LoadConfig(const std::string& path);
    // A negative int passed here would wrap to a huge level.
    bool isTriggerTipCondition(unsigned playerLevel, unsigned cardLevel) const;

private:
    struct S_TutorialConfigData {
        unsigned player_lower_limit = 0;
        unsigned player_upper_limit = 0;
        unsigned card_trigger_level = 0;
    };
    std::vector<S_TutorialConfigData> m_rows;
};
