// What cards say before and after a stage ("text_story.xml").
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/FresherConfig.h"

using _PlotDialogueContent = std::vector<_TalkBoxContent>;

class PlotDialogueConfig : public Table<PlotDialogueConfig> {
public:
    bool LoadConfig(const std::string& path);
    // Null if no card speaks before the stage.
    const _PlotDialogueContent* GetLocaleContentBefore(int battleId) const {
        return find(m_before, battleId);
    }
    const _PlotDialogueContent* GetLocaleContentAfter(int battleId) const { return find(m_after, battleId); }

private:
    using ByBattle = std::map<int, _PlotDialogueContent>;
    static const _PlotDialogueContent* find(const ByBattle& lines, int battleId);
    ByBattle m_before, m_after;
};
