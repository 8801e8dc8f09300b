// All skills of cards and equipment ("skill.xml"), and what raising a skill by one level needs.
#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/SkillRecords.h"
#include "share/include/TableSet.h"

// The owner's level that a skill level needs, by the skill's quality; for gear, by the next higher quality.
struct S_SkillLevelUpConfig {
    int skilllevel = 0;
    int white = 0;
    int green = 0;
    int blue = 0;
    int purple = 0;

    int ofQuality(int quality) const;  // from 1 (white) to 4 (purple); others give 0
};

// What raising a skill costs, for a range of current skill levels.
struct S_SkillLevelUpMaterial {
    int skillno = 1;  // the skill's quality
    int clientshow = 1;
    int skilllevelMax = 0;
    int skilllevelMin = 0;
    std::string material;
    int type = 1;  // the owning card's type, or 5 for a skill of equipment
    std::vector<ItemData> materials;
    int gold = 0;
};

class SkillConfig : public Table<SkillConfig> {
public:
    // These functions add the file's rows to the table. A new row replaces an old row with the same key.
    bool LoadSkillConfig(const std::string& path);              // "skill.xml"
    bool LoadSkillLevelUpConfig(const std::string& path);       // "CardLevel2SkillLeve.xml"
    bool LoadEquipSkillLevelupConfig(const std::string& path);  // "EquipLevel2SkillLeve.xml"
    bool LoadSkillMaterial(const std::string& path);            // "SkillLevelMaterial.xml"

    const S_SkillConfig* FindSkill(int id) const;
    const S_SkillConfig* RandOneSkill() const;
    static e_AttrAddType GetAttrAddType(std::string_view name);

    const S_SkillLevelUpConfig* FindSkillUpConfig(int skillLevel) const;
    const S_SkillLevelUpConfig* FindEquipSkillupConfig(int skillLevel) const;
    int GetMaxSkillLevel() const { return static_cast<int>(m_cardLevels.size()); }
    int GetMaxDefinedEquipSkillLevel() const;
    const S_SkillLevelUpMaterial* FindSkillUpMaterialConfig(int skillLevel, int skillno, int type) const;
    const std::vector<ItemData>* FindMaterials(int skillLevel, int skillno, int type) const;
    // Whether the card's level allows this skill level. `IsSkillLock` returns the same, despite its name.
    bool isSkillOpen(int cardLevel, int skillLevel, int quality) const;
    bool IsSkillLock(int cardLevel, int skillLevel, int quality) const {
        return isSkillOpen(cardLevel, skillLevel, quality);
    }

private:
    using LevelRows = std::map<int, S_SkillLevelUpConfig>;
    static bool loadLevels(const std::string& path, LevelRows& levels);

    std::unordered_map<int, S_SkillConfig> m_skills;
    std::vector<int> m_ids;  // the keys of `m_skills`
    LevelRows m_cardLevels;
    LevelRows m_equipLevels;
    std::vector<S_SkillLevelUpMaterial> m_materials;
};

// Part of the fixed interface, though the game doesn't call them: `RandOneSkill`, `GetMaxSkillLevel`,
// `FindMaterials`, `IsSkillLock`.
