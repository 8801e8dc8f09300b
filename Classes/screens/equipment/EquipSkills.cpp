// The skills of a piece of equipment.
#include "Classes/screens/equipment/EquipSkills.h"

#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/SkillConfig.h"

namespace {

// The type of the rows for equipment in the table of skill materials. Rows for heroes have types 1 to 3, by
// the hero's main attribute.
constexpr int kGearLessons = 5;

int highestLevel(int quality) {
    return GlobalConfig::GetInstance()->FindByKeyAsInt(engine::formatText("max_equip_skill_lv_Q%d", quality));
}

}  // namespace

std::vector<SkillData> skillsOf(const EquipData& equip) {
    std::vector<SkillData> skills = equip.skills;
    std::erase_if(skills, [](const SkillData& skill) { return skill.skillId == 0; });
    return skills;
}

SkillUpgrade upgradeOf(const EquipData& equip, std::uint32_t skillId) {
    const EquipConfig& pieces = *EquipConfig::GetInstance();
    const SkillConfig& table = *SkillConfig::GetInstance();
    SkillUpgrade upgrade{.ownerLevel = pieces.GetLevel(equip)};
    const auto skill = std::ranges::find(equip.skills, skillId, &SkillData::skillId);
    const S_SkillConfig* kind = table.FindSkill(static_cast<int>(skillId));
    if (skill == equip.skills.end() || !kind)
        return upgrade;
    upgrade.skill = *skill;
    const int level = static_cast<int>(skill->skillLevel);
    const S_SkillLevelUpMaterial* cost = table.FindSkillUpMaterialConfig(level, kind->quality, kGearLessons);
    const S_SkillLevelUpConfig* next =
        table.FindEquipSkillupConfig(std::min(level, table.GetMaxDefinedEquipSkillLevel() - 1) + 1);
    // For gear, the needed level stands in the column of the next higher quality.
    const int neededLevel = next ? next->ofQuality(kind->quality + 1) : 0;
    if (!cost || neededLevel == 0 ||
        level >= highestLevel(pieces.GetQuality(static_cast<int>(equip.configId))))
        return upgrade;
    upgrade.isLast = false;
    upgrade.neededLevel = neededLevel;
    upgrade.gold = cost->gold;
    upgrade.materials = cost->materials;
    return upgrade;
}
