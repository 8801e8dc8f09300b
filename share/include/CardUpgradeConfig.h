// The levels of hero cards: experience, highest level and scales ("card_upgrade.xml").
#pragma once

#include <array>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

class CardUpgradeConfig : public Table<CardUpgradeConfig> {
public:
    bool LoadConfig(const std::string& path);

    int GetMaxLevel() const { return m_maxLevel; }
    int GetMaxLevel(int quality, int star) const;
    // The experience from `level` to the next; -1 for a level outside the table.
    int GetUpgradeExpBase(int level) const;
    int GetCardLevel(int totalExperience) const;
    int LevelToTotalExp(int level) const;
    double GetMaxDefendScale(unsigned level) const { return scaleAt(level).defend; }
    double GetMaxMagicattackScale(unsigned level) const { return scaleAt(level).magicAttack; }
    double GetMaxMagicdefendScale(unsigned level) const { return scaleAt(level).magicDefend; }

    // The highest level by quality 0 to 6 and star 0 to 29; only `init_for_fast_calc` fills it.
    std::array<std::array<int, 30>, 7> m_max_level_by_quality_star{};

private:
    struct S_SkillMax {
        double defend = 0;
        double magicAttack = 0;
        double magicDefend = 0;
    };
    S_SkillMax scaleAt(unsigned level) const;
    void InitCardLevel();

    int m_maxLevel = 0;
    std::vector<int> m_experience;  // by level, from 0
    std::vector<int> m_totals;      // by level: the total experience at which the level begins
    std::vector<S_SkillMax> m_scales;
};

// Part of the fixed interface, though the game doesn't call them: `GetMaxDefendScale`,
// `GetMaxMagicattackScale`, `GetMaxMagicdefendScale`.
