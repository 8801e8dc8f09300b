// The story dialogues.
#include "share/include/PlotDialogueConfig.h"

#include "share/include/TableLoader.h"

// Gathers dialogue lines by battle in file order, with location 1 going to m_before and other
// locations to m_after. A failed load keeps the old dialogues, and find gives null for a battle
// without lines.
bool PlotDialogueConfig::LoadConfig(const std::string& path) {
    PlotDialogueConfig loaded;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        ByBattle& lines = row.integer("location") == 1 ? loaded.m_before : loaded.m_after;
        lines[row.integer("battle_id")].push_back({row.integer("configid"), row.text("value")});
    });
    if (good)
        *this = std::move(loaded);
    return good;
}

const _PlotDialogueContent* PlotDialogueConfig::find(const ByBattle& lines, int battleId) {
    const auto found = lines.find(battleId);
    return found == lines.end() ? nullptr : &found->second;
}
