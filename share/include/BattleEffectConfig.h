// The particles that decorate a battle field ("battle_scene_effect.xml").
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_BattleEffectElement {
    std::string element_name;  // the particle file
    int pos_x = 0, pos_y = 0;
};

struct S_BattleEffectConfig {
    int battle_field_id = 0;
    std::vector<S_BattleEffectElement> elements;
};

class BattleEffectConfig : public Table<BattleEffectConfig> {
public:
    bool LoadConfig(const std::string& path);
    const S_BattleEffectConfig* FindConfig(int fieldId) const;  // null when absent

private:
    std::map<int, S_BattleEffectConfig> m_fields;
};
