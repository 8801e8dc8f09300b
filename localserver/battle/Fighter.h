// A card in a fight: its attributes, skills and active buffs.
#pragma once

#include <cstdint>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/HeroStats.h"
#include "share/include/SkillRecords.h"

// A card with its equipment, as it enters a battle. Card id 0: an empty slot.
struct Combatant {
    CardData card;
    std::vector<EquipData> equips;
    double strength = 1;     // factor of attack and life
    PlayerBonus bonus = {};  // from the player's level and album, and from a helper
    int kills = 0;           // in earlier waves
};

struct ActiveBuff {
    std::uint32_t uid = 0;
    int id = 0;
    int rounds = 0;
    double strength = 0;  // per cent; for burn, poison, bleed: damage; for a barrier: damage left to absorb
    bool isNew = true;    // added in this round, which doesn't count as one of `rounds`
};

struct ReadySkill {
    const S_SkillConfig* skill = nullptr;
    int level = 1;
    int usableFrom = 1;  // the skill is ready from this round on
    bool onlyHelps() const { return skill->target_type == TARGET_NONE; }
};

class Fighter {
public:
    Fighter(const Combatant& who, int slot, bool isMine, bool isBoss);

    CardData card;  // `card.life` is the full life
    int slot = 0;
    bool isMine = false;
    std::uint32_t life = 0;
    int kills = 0;
    int nextSkillRound = 0;  // the next round in which any skill may be used
    std::vector<ReadySkill> skills;
    std::vector<ActiveBuff> buffs;

    bool isAlive() const { return life > 0; }
    int row() const { return slot / 3; }
    int column() const { return slot % 3; }
    bool has(int buffId) const;
    double sum(int buffId) const;  // the total strength of all buffs with this id
    bool canAct() const { return !has(BUFF_FREEZE) && !has(BUFF_STUN) && !has(BUFF_FROG); }

    double attack(int attackType) const;  // two thirds of this type's value, one third of the other type's
    double defence(int attackType) const;
    double speed() const;
    double extraAttackChance() const;                        // per cent
    int lifeRecover() const { return m_stats.lifeRecover; }  // life regained each round

private:
    double factor(int more, int less) const;
    void learn(int skillId, int level);

    HeroStats m_stats;
    double m_attackScale = 1;
};
