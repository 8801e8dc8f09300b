// The enemy teams of the tower, and named folders. Only the server reads them.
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
    // `number` is a random number. Null if there is no team.
    const S_TowerTeam* GetRandTowerTeam(int number) const;

private:
    std::vector<S_TowerTeam> m_teams;
};

class DirectoryConfig : public SingleInstance<DirectoryConfig> {
public:
    bool LoadDirectoryConfig(const std::string& path);
    const char* FindSpecialDirectoies(std::string_view key) const;  // null when absent

private:
    std::map<std::string, std::string, std::less<>> m_directories;
};

// Part of the fixed interface, though nothing here calls them: `LoadTowerConfig`, `GetTeamCount`,
// `GetTowerTeam`, `GetRandTowerTeam`, `LoadDirectoryConfig`, `FindSpecialDirectoies`.
