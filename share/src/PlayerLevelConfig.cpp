// Player levels.
#include "share/include/PlayerLevelConfig.h"

#include <algorithm>

#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"

// Adds up the experience of the levels into running totals and finds levels and progress from
// them. The totals are looked up by position, so the rows must start at level 1 and ascend without
// gaps, while m_rows goes by the written level.
bool PlayerLevelConfig::InitPlayerLevelConfig(const std::string& path) {
    PlayerLevelConfig fresh;
    long long sum = 0;
    const bool loaded = loadRoot(path, [&](const XmlRow& root) {
        root.children("level", [&](const XmlRow& row) {
            S_PlayerLevelUp level;
            level.level = row.integer("level");
            const int experience = row.integer("levelup_exp");
            // A negative amount is left out of the sum, because the totals must not descend for
            // the binary search in GetPlayerLevel.
            if (row.check(experience >= 0, "no level takes experience away"))
                sum += experience;
            level.levelup_exp = toInt(sum);
            level.leader = row.integer("leader");
            level.bag = row.integer("bag");
            level.power = row.integer("power");
            level.friendCount = row.integer("friend");
            level.add_strength = row.integer("add_strength");
            level.add_agile = row.integer("add_agile");
            level.add_wisdom = row.integer("add_wisdom");
            fresh.m_thresholds.push_back(level.levelup_exp);
            fresh.m_rows[level.level] = level;
        });
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

// With totals 100, 300 and 600, experience 99 is level 1 and 100 is already level 2. At 700 the
// count gives 4, which is capped at the last level, 3.
int PlayerLevelConfig::GetPlayerLevel(int totalExp) const {
    const auto above = std::upper_bound(m_thresholds.begin(), m_thresholds.end(), totalExp);
    const int level = static_cast<int>(above - m_thresholds.begin()) + 1;
    return std::min(level, static_cast<int>(m_thresholds.size()));
}

// With totals 100 and 300, level 2 takes 300 - 100 = 200.
int PlayerLevelConfig::GetLevelMaxExp(int level) const {
    if (level < 1 || static_cast<std::size_t>(level) > m_thresholds.size())
        return 0;
    return m_thresholds[level - 1] - (level > 1 ? m_thresholds[level - 2] : 0);
}

int PlayerLevelConfig::GetLevelCurExp(int totalExp) const {
    return totalExp - LevelToExp(GetPlayerLevel(totalExp));
}

// A level begins where the one before it ends, so level 1 begins at 0.
int PlayerLevelConfig::LevelToExp(int level) const {
    return level >= 2 && static_cast<std::size_t>(level) <= m_thresholds.size() ? m_thresholds[level - 2] : 0;
}

const S_PlayerLevelUp* PlayerLevelConfig::GetPlayerLevelConfig(int level) const {
    const auto found = m_rows.find(level);
    return found == m_rows.end() ? nullptr : &found->second;
}

const S_PlayerLevelUp& PlayerLevelConfig::row(int level) const {
    static const S_PlayerLevelUp none;
    const S_PlayerLevelUp* found = GetPlayerLevelConfig(level);
    return found ? *found : none;
}
