// Player levels: the experience they need and the gains they bring ("player_level.xml").
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/TableSet.h"

struct S_PlayerLevelUp {
    int level = 0;
    int levelup_exp = 0;  // total experience at which the next level begins
    int leader = 0, bag = 0, power = 0, friendCount = 0;
    int add_strength = 0, add_agile = 0, add_wisdom = 0;
};

class PlayerLevelConfig : public Table<PlayerLevelConfig> {
public:
    bool InitPlayerLevelConfig(const std::string& path);

    int GetPlayerLevel(int totalExp) const;
    int GetMaxLevel() const { return static_cast<int>(m_thresholds.size()) + 1; }
    bool isHighest(int level) const { return level >= static_cast<int>(m_thresholds.size()); }
    int GetLevelMaxExp(int level) const;     // experience from this level to the next
    int GetLevelCurExp(int totalExp) const;  // experience gained since the current level began
    int LevelToExp(int level) const;
    int GetLevelUpBag(int level) const { return row(level).bag; }
    int GetLevelUpPower(int level) const { return row(level).power; }
    int GetLevelUpLeader(int level) const { return row(level).leader; }
    int GetLevelFriendMaxCount(int level) const { return row(level).friendCount; }
    const S_PlayerLevelUp* GetPlayerLevelConfig(int level) const;  // null if there is no such level

private:
    const S_PlayerLevelUp& row(int level) const;
    std::vector<int> m_thresholds;
    std::unordered_map<int, S_PlayerLevelUp> m_rows;
};

// Part of the fixed interface, though the game doesn't call them: `GetLevelUpPower`, `GetLevelUpLeader`.
