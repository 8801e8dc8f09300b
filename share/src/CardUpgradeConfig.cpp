// The card level table.
#include "share/include/CardUpgradeConfig.h"

#include <algorithm>

#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"

namespace {

// Reads the card level table into a fresh object, turns its experience column into running totals,
// and answers lookups from level to experience and back. The fresh object replaces the current one
// as the last step, so a failed load leaves the old table in use. m_experience is indexed by
// level, while m_totals[n] is the sum of the entries before n, so InitCardLevel has to run after
// the rows are in.
constexpr int kHighestPossibleLevel = 10'000;

}  // namespace

bool CardUpgradeConfig::LoadConfig(const std::string& path) {
    CardUpgradeConfig fresh;
    const bool loaded = loadRoot(path, [&fresh](const XmlRow& root) {
        const int highest = root.integer("max_lv");
        if (highest < 1 || highest > kHighestPossibleLevel)
            return root.reject("\"max_lv\" is out of range");
        fresh.m_maxLevel = highest;
        fresh.m_experience.resize(highest + 1);
        root.children([&fresh](const XmlRow& row) {
            const int level = row.integer("lv");
            if (level < 0 || level > fresh.m_maxLevel)
                return row.reject("\"lv\" is out of range");
            fresh.m_experience[level] = row.integer("base_up_exp");
            // Level 0 has experience but no scale, since scales are stored at level - 1.
            if (level == 0)
                return;
            // Rows may come in any order, so the list grows to the level at hand; levels skipped
            // on the way hold default scales until their row arrives.
            if (fresh.m_scales.size() < static_cast<std::size_t>(level))
                fresh.m_scales.resize(level);
            S_SkillMax& scale = fresh.m_scales[level - 1];
            scale = {row.real("max_defend_scale", scale.defend),
                     row.real("max_magicattack_scale", scale.magicAttack),
                     row.real("max_magicdefend_scale", scale.magicDefend)};
        });
        fresh.InitCardLevel();
    });
    if (!loaded)
        return false;
    // The file doesn't supply this table, so it is carried over before the assignment below would
    // overwrite it.
    fresh.m_max_level_by_quality_star = m_max_level_by_quality_star;
    *this = std::move(fresh);
    return true;
}

void CardUpgradeConfig::InitCardLevel() {
    m_totals = {0};
    for (const int experience : m_experience)
        m_totals.push_back(toInt(static_cast<long long>(m_totals.back()) + experience));
}

int CardUpgradeConfig::GetMaxLevel(int quality, int star) const {
    const bool known = quality >= 1 && quality <= 6 && star >= 1 && star <= 29;
    return known ? m_max_level_by_quality_star[quality][star] : m_maxLevel;
}

int CardUpgradeConfig::GetUpgradeExpBase(int level) const {
    return level >= 1 && level <= m_maxLevel ? m_experience[level] : -1;
}

// With experience {0, 10, 20} the totals are {0, 0, 10, 30}: a total of 15 stops at 30, index 3,
// and steps back to level 2, while exactly 10 gives level 2 at once. The binary search needs
// totals that don't fall from one level to the next.
int CardUpgradeConfig::GetCardLevel(int totalExperience) const {
    const auto found = std::ranges::lower_bound(m_totals, totalExperience);
    if (found == m_totals.end())
        return std::max(1, m_maxLevel);
    const int index = static_cast<int>(found - m_totals.begin());
    return std::max(1, std::min(*found == totalExperience ? index : index - 1, m_maxLevel));
}

int CardUpgradeConfig::LevelToTotalExp(int level) const {
    return level >= 0 && static_cast<std::size_t>(level) < m_totals.size() ? m_totals[level] : 0;
}

// Levels above the last stored scale use that last scale.
CardUpgradeConfig::S_SkillMax CardUpgradeConfig::scaleAt(unsigned level) const {
    if (m_scales.empty() || level == 0)
        return {};
    return m_scales[std::min<std::size_t>(level, m_scales.size()) - 1];
}
