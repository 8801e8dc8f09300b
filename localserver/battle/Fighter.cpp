// Computes a fighter's attributes and skills.
#include "localserver/battle/Fighter.h"

#include <algorithm>

#include "share/include/CardConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SkillConfig.h"

// Turns a `Combatant` into a fighter, then answers the battle's questions about its strength. The
// constructor derives attributes, life and attack scale once, and then passes skills to `learn`,
// which merges duplicates. The later getters combine these fixed attributes with whatever is in
// `buffs` at the moment of the call, so a buff takes effect as soon as it is added or removed. A
// card without a table row keeps life 0 and no skills.
Fighter::Fighter(const Combatant& who, int slot, bool isMine, bool isBoss)
    : card(who.card), slot(slot), isMine(isMine), kills(who.kills) {
    const S_CardConfig* row = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (!row)
        return;  // unknown card: without life it never fights
    const S_BattleGlobalConfig& boss = GlobalConfig::GetInstance()->GetBattleGlobalConfig();
    m_stats = statsOf(card, who.equips, who.bonus);
    m_attackScale = who.strength * (isBoss ? boss.bossAttackScale : 1);
    const double fullLife = m_stats.life * who.strength * (isBoss ? boss.bossLifeScale : 1);
    // Full and current life start equal. The minimum of 1 keeps a known card alive at the start,
    // even if its scaled life rounds down to 0.
    card.life = life = static_cast<std::uint32_t>(std::max(1, toInt(fullLife)));

    const int level = std::max(1, static_cast<int>(card.level));
    const auto learnOwn = [this, level](int id, int skillLevel) {
        constexpr int kFirst = 1;  // not `skillLevel`: a traded skill works above the hero's limit, too
        const SkillConfig& table = *SkillConfig::GetInstance();
        const S_SkillConfig* skill = table.FindSkill(id);
        if (skill && table.isSkillOpen(level, kFirst, skill->quality))
            learn(id, skillLevel);
    };
    for (const SkillData& skill : card.skills)
        learnOwn(static_cast<int>(skill.skillId), static_cast<int>(skill.skillLevel));
    if (card.skills.empty()) {  // monsters have the skills of the table
        for (const S_CardSkill& skill : row->m_skills)
            learnOwn(skill.id, skill.level);
    }
    // Skills from equipment skip the level check above. They come last, so one that the hero
    // already has only raises its level.
    for (const EquipData& equip : who.equips)
        for (const SkillData& skill : equip.skills)
            learn(static_cast<int>(skill.skillId), static_cast<int>(skill.skillLevel));
}

// Adds a skill. If the fighter has it already, the higher level counts.
void Fighter::learn(int skillId, int level) {
    const S_SkillConfig* const skill = SkillConfig::GetInstance()->FindSkill(skillId);
    if (!skill)
        return;
    // Runs before the search, so a level of 0 or less counts as 1 for new and known skills alike.
    level = std::max(1, level);
    if (const auto known = std::ranges::find(skills, skill, &ReadySkill::skill); known != skills.end()) {
        known->level = std::max(known->level, level);
        return;
    }
    // Each star after the first makes the skill ready a round earlier, up to the first round. Passive skills
    // (`start_at` 0) stay passive.
    const auto star = static_cast<int>(std::min<std::uint32_t>(card.star, std::max(1, skill->start_at)));
    // With `start_at` 3, a card with 2 stars may use the skill from round 2. With 5 stars, `star`
    // is capped at 3, which gives round 1.
    skills.push_back({skill, level, skill->start_at - star + 1});
}

bool Fighter::has(int buffId) const {
    return std::ranges::find(buffs, buffId, &ActiveBuff::id) != buffs.end();
}

// Buffs with the same id add up: two of strength 20 count as 40. Without any the result is 0.
double Fighter::sum(int buffId) const {
    double total = 0;
    for (const ActiveBuff& buff : buffs) {
        if (buff.id == buffId)
            total += buff.strength;
    }
    return total;
}

// Strengths are per cent: 30 more and 50 less give 0.8. The floor of 0.1 keeps a value from
// reaching zero or turning negative, however many buffs pile up.
double Fighter::factor(int more, int less) const {
    return std::max(0.1, 1 + (sum(more) - sum(less)) / 100);
}

double Fighter::speed() const {
    return std::max(1.0, 1.0 * m_stats.advance + m_stats.agile) * factor(BUFF_HASTE, BUFF_SLOW);
}

double Fighter::extraAttackChance() const {
    const auto& [a, b, c] = GlobalConfig::GetInstance()->GetAttackSpeedFormula();
    const double speed = m_stats.attackSpeed;
    // With a = 0.5, b = 2, c = 50, level 25 and attack speed 100 this is 100 * 0.5 * 100 / 200 =
    // 25. Haste and slow then add or subtract whole percentage points, so the result can be
    // negative.
    const double own = speed > 0 ? 100 * a * speed / (speed + b * card.level + c) : 0;
    return own + sum(BUFF_HASTE) - sum(BUFF_SLOW);
}

double Fighter::attack(int attackType) const {
    const bool isPlain = attackType == ATTACK_PLAIN;
    const auto [own, other] = isPlain ? std::pair(m_stats.attack, m_stats.magicAttack)
                                      : std::pair(m_stats.magicAttack, m_stats.attack);
    // With attack 90 and magic attack 30, a plain attack has (180 + 30) / 3 = 70, a magic one (60
    // + 90) / 3 = 50. Might and focus each raise one type, weaken lowers both.
    return m_attackScale * std::max(0.0, 2.0 * own + other) / 3 *
           (isPlain ? factor(BUFF_MIGHT, BUFF_WEAKEN) : factor(BUFF_FOCUS, BUFF_WEAKEN));
}

// Unlike `attack`, this doesn't mix the two types. Crack can only lower the plain value, down to a
// tenth; ward and hex work against each other on the magic one.
double Fighter::defence(int attackType) const {
    return attackType == ATTACK_PLAIN
               ? std::max(0, m_stats.defence) * std::max(0.1, 1 - sum(BUFF_CRACK) / 100)
               : std::max(0, m_stats.magicDefence) * factor(BUFF_WARD, BUFF_HEX);
}
