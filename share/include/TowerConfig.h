// Two tables: the enemy teams of the tower, and named folders.
#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "share/include/SingleInstance.h"

struct S_TowerTeam {
    int id = 0;
    std::array<int, 9> members{};  // by position; 0: empty
};

class TowerConfig {
public:
    bool LoadTowerConfig(const std::string& path);
    int GetTeamCount() const { return static_cast<int>(m_teams.size()); }
    const S_TowerTeam* GetTowerTeam(unsigned index) const;  // null when out of range
    // The team at index `number` modulo the count of teams; null if there are none.
    const S_TowerTeam* GetRandTowerTeam(int number) const;

private:
    std::vector<S_TowerTeam> m_teams;
};

class DirectoryConfig : public SingleInstance<DirectoryConfig> {
public:
    bool LoadDirectoryConfig(const std::string& path);
    const char* FindSpecialDirectoies(std::string_view key) const;

private:
    std::map<std::string, std::string, std::less<>> m_directories;
};

// Part of the fixed interface, though the game doesn't call them: `LoadTowerConfig`, `GetTeamCount`,
// `GetTowerTeam`, `GetRandTowerTeam`, `LoadDirectoryConfig`, `FindSpecialDirectoies`.
