// Which of a hero's skills can be raised, and at what cost.
#include "Classes/screens/cards/CardSkills.h"

#include "share/include/CardConfig.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SkillConfig.h"
#include "share/include/SkillMaxLevelConfig.h"

namespace {

constexpr std::uint32_t kOpenQuality = 4;  // from this quality on, all skills are open at any card level
constexpr int kLevelsPerSkill = 10, kHighestLevel = 30;

// The highest level that any card can reach in the skill at this index.
int highestLevel(std::size_t skill) {
    const int best = SkillMaxLevelConfig::GetInstance()->GetSkillMaxLevel(
        CardUpgradeConfig::GetInstance()->GetMaxLevel(), static_cast<int>(skill) + 1);
    return std::min(best, kHighestLevel);
}

}  // namespace

int unlockLevelOf(const CardData& card, std::size_t skill) {
    return card.quality >= kOpenQuality ? 0 : kLevelsPerSkill * static_cast<int>(skill);
}

SkillUpgrade upgradeOf(const CardData& card, std::size_t skill) {
    SkillUpgrade upgrade{.stars = static_cast<int>(card.star), .ownerLevel = static_cast<int>(card.level)};
    if (skill >= card.skills.size())
        return upgrade;
    upgrade.skill = card.skills[skill];
    const SkillConfig& table = *SkillConfig::GetInstance();
    const S_SkillConfig* kind = table.FindSkill(static_cast<int>(upgrade.skill.skillId));
    const S_CardConfig* owner = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (!kind || !owner)
        return upgrade;
    const int level = toInt(upgrade.skill.skillLevel);
    const S_SkillLevelUpMaterial* cost = table.FindSkillUpMaterialConfig(level, kind->quality, owner->m_type);
    const S_SkillLevelUpConfig* next = table.FindSkillUpConfig(toInt(level + 1LL));
    if (!cost || !next || level >= highestLevel(skill))
        return upgrade;
    upgrade.isLast = false;
    upgrade.neededLevel = next->ofQuality(kind->quality);
    upgrade.gold = cost->gold;
    upgrade.materials = cost->materials;
    return upgrade;
}
