// The enemy teams of the tower, and named folders.
#include "share/include/TowerConfig.h"

#include <cstdio>

#include "engine/base/text_format.h"
#include "share/include/TableLoader.h"

bool TowerConfig::LoadTowerConfig(const std::string& path) {
    std::vector<S_TowerTeam> teams;
    const bool loaded = loadRows(path, [&teams](const XmlRow& row) {
        // A row without an id is passed over and doesn't fail the table.
        if (!row.has("id"))
            return;
        S_TowerTeam team{row.integer("id")};
        bool hasMember = false;
        for (std::size_t place = 0; place < team.members.size(); ++place) {
            // Places count from 0 but attributes from 1, so pos_1 fills members[0].
            const std::string attribute = engine::formatText("pos_%d", place + 1);
            // What counts is that the attribute is there, not its value: a team whose only entry
            // is pos_1="0" is kept.
            hasMember = hasMember || row.has(attribute.c_str());
            team.members[place] = row.integer(attribute.c_str(), 0);
        }
        if (hasMember)
            teams.push_back(team);
        else
            std::printf("WARNING: tower config team %d have no member\n", team.id);
    });
    if (loaded)
        m_teams = std::move(teams);
    return loaded;
}

const S_TowerTeam* TowerConfig::GetTowerTeam(unsigned index) const {
    return index < m_teams.size() ? &m_teams[index] : nullptr;
}

const S_TowerTeam* TowerConfig::GetRandTowerTeam(int number) const {
    // Any number leads to a team, as the cast makes negative ones large and the remainder stays in
    // range. With 4 teams, 10 gives index 2. The test for an empty list prevents a division by
    // zero.
    return m_teams.empty() ? nullptr : &m_teams[static_cast<unsigned>(number) % m_teams.size()];
}

bool DirectoryConfig::LoadDirectoryConfig(const std::string& path) {
    auto directories = m_directories;
    const bool loaded = loadRows(path, [&directories](const XmlRow& row) {
        // emplace keeps the value of a key that is already there, so the first one wins, even over
        // later loads.
        if (row.name() == "dic" && row.has("d_key") && row.has("d_value"))
            directories.emplace(row.text("d_key"), row.text("d_value"));
    });
    if (loaded)
        m_directories = std::move(directories);
    return loaded;
}

// The text belongs to the table and is valid until the next successful load.
const char* DirectoryConfig::FindSpecialDirectoies(std::string_view key) const {
    const auto directory = m_directories.find(key);
    return directory == m_directories.end() ? nullptr : directory->second.c_str();
}
