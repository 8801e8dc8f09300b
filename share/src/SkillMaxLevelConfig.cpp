// The table of the highest skill levels.
#include "share/include/SkillMaxLevelConfig.h"

#include "share/include/TableLoader.h"

// Keeps the highest skill level for each pair of card level and quality, with qualities 1 to 4
// read from the four colour columns.
bool SkillMaxLevelConfig::LoadSkillMaxLevelConfig(const std::string& path) {
    static constexpr const char* kColumns[] = {"white", "green", "blue", "purple"};
    auto maxLevels = m_maxLevels;  // keeps card levels that the file doesn't have
    const bool loaded = loadRows(path, [&maxLevels](const XmlRow& row) {
        const int cardLevel = row.integer("cardlevel");
        // A missing column keeps the value held before and doesn't set 0. Quality 3 reads
        // kColumns[2], "blue".
        for (int quality = 1; quality <= 4; ++quality)
            if (row.has(kColumns[quality - 1]))
                maxLevels[{cardLevel, quality}] = row.integer(kColumns[quality - 1]);
    });
    if (loaded)
        m_maxLevels = std::move(maxLevels);
    return loaded;
}

// A pair without an entry allows level 1.
int SkillMaxLevelConfig::GetSkillMaxLevel(int cardLevel, int quality) const {
    const auto found = m_maxLevels.find({cardLevel, quality});
    return found == m_maxLevels.end() ? 1 : found->second;
}
