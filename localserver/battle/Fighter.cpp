#include "localserver/battle/Fighter.h"

#include <algorithm>

#include "share/include/CardAttributeFormula.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/TrainConfig.h"

Fighter::Fighter(const Combatant& who, int slot, bool isMine, bool isBoss)
    : card(who.card), slot(slot), isMine(isMine) {
    const S_CardConfig* row = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (!row)
        return;  // nobody: without a life it never fights
    const int level = std::max(1, static_cast<int>(card.level)), star = static_cast<int>(card.star);
    const int strength = ShareGetCardStrength(*row, level, star);
    const int agile = ShareGetCardAgile(*row, level, star);
    const int wisdom = ShareGetCardWisdom(*row, level, star);
    const S_CardAttribute& own = row->m_attribute;
    const TrainConfig& train = *TrainConfig::GetInstance();

    m_attack = train.GetFinalAttr(ShareGetCardAttack(*row, level, strength, agile, wisdom), TRAIN_ATTACK,
                                  static_cast<int>(card.trainLevel2));
    m_magicAttack = train.GetFinalAttr(
        own.magic_attack + own.magic_attack_growth * (level - 1) + ShareGetWisdomToMAttack(wisdom),
        TRAIN_MAGIC_ATTACK, static_cast<int>(card.trainLevel3));
    m_defence = ShareGetCardDefend(*row, level, agile);
    m_magicDefence =
        own.magic_defend + own.magic_defend_growth * (level - 1) + ShareGetWisdomToMDefend(wisdom);
    m_speed = row->m_advance + agile;
    m_extraAttack = ShareGetAgileToAttackPerRound(agile);
    double fullLife = train.GetFinalAttr(ShareGetCardLife(*row, level, strength), TRAIN_LIFE,
                                         static_cast<int>(card.trainLevel1));
    card.life = 0;
    for (const EquipData& equip : who.equips)
        wear(equip);
    fullLife += card.life;
    const S_BattleGlobalConfig& boss = GlobalConfig::GetInstance()->GetBattleGlobalConfig();
    const double attackScale = who.strength * (isBoss ? boss.bossAttackScale : 1);
    m_attack *= attackScale;
    m_magicAttack *= attackScale;
    fullLife *= who.strength * (isBoss ? boss.bossLifeScale : 1);
    card.life = life = static_cast<std::uint32_t>(std::max(1.0, fullLife));

    const auto learn = [this, level, star](int id, int skillLevel) {
        const SkillConfig& table = *SkillConfig::GetInstance();
        const S_SkillConfig* skill = table.FindSkill(id);
        skillLevel = std::max(1, skillLevel);
        if (skill && table.isSkillOpen(level, skillLevel, skill->quality))
            // Each star brings it a round earlier; what is always on stays so.
            skills.push_back(
                {skill, skillLevel, std::max(std::min(skill->start_at, 1), skill->start_at - star + 1)});
    };
    for (const SkillData& skill : card.skills)
        learn(static_cast<int>(skill.skillId), static_cast<int>(skill.skillLevel));
    if (card.skills.empty()) {  // monsters know what their kind knows
        for (const S_CardSkill& skill : row->m_skills)
            learn(skill.id, skill.level);
    }
}

void Fighter::wear(const EquipData& equip) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int id = static_cast<int>(equip.configId);
    const S_EquipConfig* row = table.FindEquipConfig(id);
    if (!row)
        return;
    const int level = table.GetLevel(equip);
    m_attack += row->attack.at(level);
    m_magicAttack += row->magicAttack.at(level);
    m_defence += row->defend.at(level);
    m_magicDefence += row->magicDefend.at(level);
    m_speed += row->advance.at(level);
    card.life += static_cast<std::uint32_t>(std::max(0.0f, row->life.at(level)));
}

bool Fighter::has(int buffId) const {
    return std::ranges::find(buffs, buffId, &ActiveBuff::id) != buffs.end();
}

double Fighter::sum(int buffId) const {
    double total = 0;
    for (const ActiveBuff& buff : buffs) {
        if (buff.id == buffId)
            total += buff.strength;
    }
    return total;
}

double Fighter::factor(int more, int less) const {
    return std::max(0.1, 1 + (sum(more) - sum(less)) / 100);
}

double Fighter::attack(int attackType) const {
    return attackType == ATTACK_PLAIN ? m_attack * factor(BUFF_MIGHT, BUFF_WEAKEN)
                                      : m_magicAttack * factor(BUFF_FOCUS, BUFF_WEAKEN);
}

double Fighter::defence(int attackType) const {
    return attackType == ATTACK_PLAIN ? m_defence * std::max(0.1, 1 - sum(BUFF_CRACK) / 100)
                                      : m_magicDefence * factor(BUFF_WARD, BUFF_HEX);
}
