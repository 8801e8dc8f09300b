// A card's attributes, battle values and fighting power.
#include "share/include/CardAttributeFormula.h"

#include <algorithm>

#include "engine/base/log.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/TrainConfig.h"
#include "share/include/VaskUtility.h"

namespace {

enum CardType { STRENGTH = 1, AGILE = 2, WISDOM = 3 };

const PowAgiWisFormula& ratios() {
    return GlobalConfig::GetInstance()->GetPowAgiWisFormula();
}

long long atLevel(int base, int growth, int level) {
    return base + static_cast<long long>(growth) * (std::max(level, 1) - 1);
}

int attributeAtLevel(int base, double growth, int level, double award) {
    return toInt(base + (std::max(level, 1) - 1) * (award + growth));
}

int attackOfAttributes(int type, int strength, int agile, int wisdom, double strengthRatio, double agileRatio,
                       double wisdomRatio) {
    switch (type) {
        case STRENGTH:
            return toInt(strength * strengthRatio);
        case AGILE:
            return toInt(agile * agileRatio);
        case WISDOM:
            return toInt(wisdom * wisdomRatio);
    }
    return 0;
}

double fightingOfSkills(const CardData& card, const SkillConfig& skills, const S_BattlePowerConfig& weights) {
    double sum = 0;
    for (const SkillData& owned : card.skills) {
        const S_SkillConfig* skill = skills.FindSkill(static_cast<int>(owned.skillId));
        if (!engine::report(skill && skill->quality >= 0 && skill->quality <= 6, "a card's skill is known"))
            continue;
        const S_BaseAndLevel& weight = weights.skill[skill->quality];
        sum += weight.base + weight.level * owned.skillLevel;
    }
    return sum;
}

// By rule, uses agile for `STRENGTH` cards and strength for `AGILE` cards, unlike `attackOfAttributes`.
double fightingOfTraining(const CardData& card, int strength, int agile, int wisdom) {
    const S_CardConfig* row = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (!row)
        return 0;
    const PowAgiWisFormula& ratio = ratios();
    const TrainConfig& train = *TrainConfig::GetInstance();
    double attack = 0;
    switch (row->m_type) {
        case STRENGTH:
            attack = agile * ratio.powerToAttack;
            break;
        case AGILE:
            attack = strength * ratio.agileToAttack;
            break;
        case WISDOM:
            attack = wisdom * ratio.wisdomToAttack;
            break;
    }
    double sum = attack * 0.5 * train.GetTrainScale(TRAIN_ATTACK, static_cast<int>(card.trainLevel2));
    sum += strength * ratio.powerToLife * 0.5 *
           train.GetTrainScale(TRAIN_LIFE, static_cast<int>(card.trainLevel1));
    sum += wisdom * ratio.wisdomToMagicAttack * 0.5 *
           train.GetTrainScale(TRAIN_MAGIC_ATTACK, static_cast<int>(card.trainLevel3));
    return sum;
}

}  // namespace

int GetCardLife(int base, int growth, int level, int strength, double ratio) {
    return toInt(atLevel(base, growth, level) + toInt(strength * ratio));
}

int GetCardDefend(int base, int growth, int level, int agile, double ratio) {
    return toInt(atLevel(base, growth, level) + toInt(agile * ratio));
}

int GetCardAttack(int base, int growth, int level, int type, int strength, int agile, int wisdom,
                  double strengthRatio, double agileRatio, double wisdomRatio) {
    return toInt(atLevel(base, growth, level) +
                 attackOfAttributes(type, strength, agile, wisdom, strengthRatio, agileRatio, wisdomRatio));
}

int GetStrength(int base, double growth, int level, const S_CardStarAward& award) {
    return attributeAtLevel(base, growth, level, award.strength);
}

int GetAgile(int base, double growth, int level, const S_CardStarAward& award) {
    return attributeAtLevel(base, growth, level, award.agile);
}

int GetWisdom(int base, double growth, int level, const S_CardStarAward& award) {
    return attributeAtLevel(base, growth, level, award.wisdom);
}

int ShareGetCardLevel(const CardData& card, const S_CardConfig& config) {
    return compute_card_level(toInt(static_cast<long long>(card.exp)), config.m_quality,
                              toInt(static_cast<long long>(card.star)));
}

int ShareGetCardStrength(const S_CardConfig& config, int level, int star) {
    return GetStrength(config.m_attribute.strength, config.m_attribute.strength_growth, level,
                       config.GetStarAward(star));
}

int ShareGetCardAgile(const S_CardConfig& config, int level, int star) {
    return GetAgile(config.m_attribute.agile, config.m_attribute.agile_growth, level,
                    config.GetStarAward(star));
}

int ShareGetCardWisdom(const S_CardConfig& config, int level, int star) {
    return GetWisdom(config.m_attribute.wisdom, config.m_attribute.wisdom_growth, level,
                     config.GetStarAward(star));
}

int ShareGetCardLife(const S_CardConfig& config, int level, int strength) {
    return GetCardLife(config.m_attribute.life, config.m_attribute.life_growth, level, strength,
                       ratios().powerToLife);
}

int ShareGetCardDefend(const S_CardConfig& config, int level, int agile) {
    return GetCardDefend(config.m_attribute.defend, config.m_attribute.defend_growth, level, agile,
                         ratios().agileToDefend);
}

int ShareGetCardAttack(const S_CardConfig& config, int level, int strength, int agile, int wisdom) {
    return GetCardAttack(config.m_attribute.attack, config.m_attribute.attack_growth, level, config.m_type,
                         strength, agile, wisdom, ratios().powerToAttack, ratios().agileToAttack,
                         ratios().wisdomToAttack);
}

int ShareGetStrengthToLife(int strength) {
    return toInt(strength * ratios().powerToLife);
}

int ShareGetAgileToDefend(int agile) {
    return toInt(agile * ratios().agileToDefend);
}

int ShareGetAgileToAttackPerRound(int agile) {
    return toInt(agile * ratios().agileToAttackSpeed);
}

int ShareGetWisdomToMAttack(int wisdom) {
    return toInt(wisdom * ratios().wisdomToMagicAttack);
}

int ShareGetWisdomToMDefend(int wisdom) {
    return toInt(wisdom * ratios().wisdomToMagicDefend);
}

int ShareGetBaseAttToAttack(int type, int strength, int agile, int wisdom) {
    return attackOfAttributes(type, strength, agile, wisdom, ratios().powerToAttack, ratios().agileToAttack,
                              ratios().wisdomToAttack);
}

CardStats cardStatsAt(const S_CardConfig& config, int level, int star) {
    CardStats stats{.strength = ShareGetCardStrength(config, level, star),
                    .agile = ShareGetCardAgile(config, level, star),
                    .wisdom = ShareGetCardWisdom(config, level, star)};
    stats.life = ShareGetCardLife(config, level, stats.strength);
    stats.attack = ShareGetCardAttack(config, level, stats.strength, stats.agile, stats.wisdom);
    stats.defence = ShareGetCardDefend(config, level, stats.agile);
    const S_CardAttribute& base = config.m_attribute;
    stats.magicDefence =
        toInt(0LL + base.magic_defend + ShareGetWisdomToMDefend(stats.wisdom) +
              toInt(calc_card_attribute(base.magic_defend, base.magic_defend_growth, level)));
    const S_CardStarAward& award = config.GetStarAward(star);
    stats.strengthGrowth = toInt(base.strength_growth + award.strength);
    stats.agileGrowth = toInt(base.agile_growth + award.agile);
    stats.wisdomGrowth = toInt(base.wisdom_growth + award.wisdom);
    return stats;
}

double ShareGetCardFighting(const CardData* card, const S_CardConfig* config, const SkillConfig& skills) {
    if (!card || !config)
        return 0;
    const S_BattlePowerConfig& weights = *GlobalConfig::GetInstance()->GetBattlePowerConfig();
    const int level = ShareGetCardLevel(*card, *config);
    const int star = toInt(static_cast<long long>(card->star));
    const int strength = ShareGetCardStrength(*config, level, star);
    const int agile = ShareGetCardAgile(*config, level, star);
    const int wisdom = ShareGetCardWisdom(*config, level, star);
    const double attributes = strength * weights.strength + agile * weights.agile + wisdom * weights.wisdom;
    return (fightingOfSkills(*card, skills, weights) + attributes) +
           fightingOfTraining(*card, strength, agile, wisdom);
}

int ShareGetEquipFighting(const EquipData& equip) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    const GlobalConfig& values = *GlobalConfig::GetInstance();
    const int quality = table.GetQuality(static_cast<int>(equip.configId));
    if (quality <= 0)
        return 0;
    const long long base = values.FindByKeyAsInt(str_n("item_battle_q%d_base_value", quality));
    const long long perLevel = values.FindByKeyAsInt(str_n("item_battle_q%d_level_value", quality));
    const long long perSkillLevel = values.FindByKeyAsInt("equit_battle_value");
    long long skills = 0;
    for (const SkillData& skill : equip.skills)
        skills += skill.skillLevel * perSkillLevel;
    return toInt((base + table.GetLevel(equip) - 1) * perLevel + skills);
}
