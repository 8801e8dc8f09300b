// The decoration of battle fields.
#include "share/include/BattleEffectConfig.h"

#include "share/include/TableLoader.h"

bool BattleEffectConfig::LoadConfig(const std::string& path) {
    std::map<int, S_BattleEffectConfig> fields;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        S_BattleEffectConfig field;
        field.battle_field_id = row.integer("battle_field_id");
        row.check(field.battle_field_id > 0, "battle_field_id > 0");
        row.children([&](const XmlRow& element) {
            field.elements.push_back(
                {element.text("element_name"), element.integer("pos_x", 0), element.integer("pos_y", 0)});
            element.check(!field.elements.back().element_name.empty(), "an element has a name");
        });
        fields[field.battle_field_id] = std::move(field);
    });
    if (good)
        m_fields = std::move(fields);
    return good;
}

const S_BattleEffectConfig* BattleEffectConfig::FindConfig(int fieldId) const {
    const auto field = m_fields.find(fieldId);
    return field == m_fields.end() ? nullptr : &field->second;
}
