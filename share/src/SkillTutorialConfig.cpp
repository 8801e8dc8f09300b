// The table of the skill tip's conditions.
#include "share/include/SkillTutorialConfig.h"

#include <algorithm>

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

// The rows are gathered aside and replace m_rows only at the end, so a failed load keeps the
// earlier conditions.
bool SkillTutorialConfig::LoadConfig(const std::string& path) {
    std::vector<S_TutorialConfigData> rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        // A negative number becomes a very large unsigned one, so an upper limit of -1 lets every
        // higher player level through.
        rows.push_back({static_cast<unsigned>(row.integer("player_lower_limit")),
                        static_cast<unsigned>(row.integer("player_upper_limit")),
                        static_cast<unsigned>(row.integer("card_trigger_level"))});
    });
    if (!loaded || !engine::report(!rows.empty(), "the skill tip has conditions"))
        return false;
    m_rows = std::move(rows);
    return true;
}

// One matching row is enough. Both player limits are inclusive: with limits 10 and 20, level 20
// matches and 21 doesn't. The card level is only a minimum.
bool SkillTutorialConfig::isTriggerTipCondition(unsigned playerLevel, unsigned cardLevel) const {
    return std::ranges::any_of(m_rows, [=](const S_TutorialConfigData& row) {
        return row.player_lower_limit <= playerLevel && playerLevel <= row.player_upper_limit &&
               row.card_trigger_level <= cardLevel;
    });
}
