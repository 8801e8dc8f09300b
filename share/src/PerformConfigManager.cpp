// The table of the battle animations' sounds.
#include "share/include/PerformConfigManager.h"

#include "share/include/TableLoader.h"

// Maps battle animations to their sounds, with the new table taking the old one's place only after
// a successful load.
bool PerformConfigManager::LoadConfig(const std::string& path) {
    std::map<int, PerformConfig> rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        const PerformConfig config = {row.integer("animation"), row.integer("sound")};
        // The second member is false for an animation already present, so a repeat fails the
        // check, though its later row has replaced the earlier one.
        row.check(rows.insert_or_assign(config.animation, config).second, "an animation has one sound");
    });
    if (loaded)
        m_byAnimation = std::move(rows);
    return loaded;
}

const PerformConfig* PerformConfigManager::FindConfigByAnimationID(int animation) const {
    const auto found = m_byAnimation.find(animation);
    return found == m_byAnimation.end() ? nullptr : &found->second;
}

// An animation without a row gives sound 0.
int PerformConfigManager::GetSoundIdByAnimationID(int animation) const {
    const PerformConfig* config = FindConfigByAnimationID(animation);
    return config ? config->sound : 0;
}
