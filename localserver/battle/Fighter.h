// A card in a fight: what it can give and take, its skills, and the buffs on it.
#pragma once

#include <cstdint>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/HeroStats.h"
#include "share/include/SkillRecords.h"

// A card and what it wears. Card id 0: nobody.
struct Combatant {
    CardData card;
    std::vector<EquipData> equips;
    double strength = 1;     // of what its kind usually has
    PlayerBonus bonus = {};  // by its player
    int kills = 0;           // in the waves before
};

struct ActiveBuff {
    std::uint32_t uid = 0;
    int id = 0;
    int rounds = 0;
    double strength = 0;  // per cent; of burning and the like: damage; of a barrier: what it still takes
    bool isNew = true;    // given in this round
};

struct ReadySkill {
    const S_SkillConfig* skill = nullptr;
    int level = 1;
    int usableFrom = 1;  // round
    bool onlyHelps() const { return skill->target_type == TARGET_NONE; }
};

class Fighter {
public:
    Fighter(const Combatant& who, int slot, bool isMine, bool isBoss);

    CardData card;  // its life is the full one
    int slot = 0;
    bool isMine = false;
    std::uint32_t life = 0;
    int kills = 0;
    int outOfBreathUntil = 0;  // the round from which he may use a skill again
    std::vector<ReadySkill> skills;
    std::vector<ActiveBuff> buffs;

    bool isAlive() const { return life > 0; }
    int row() const { return slot / 3; }
    int column() const { return slot % 3; }
    bool has(int buffId) const;
    double sum(int buffId) const;  // of the strengths
    bool canAct() const { return !has(BUFF_FREEZE) && !has(BUFF_STUN) && !has(BUFF_FROG); }

    double attack(int attackType) const;  // magic, or plain; the other one counts for a third
    double defence(int attackType) const;
    double speed() const;
    double extraAttackChance() const;                        // per cent
    int lifeRecover() const { return m_stats.lifeRecover; }  // each round

private:
    double factor(int more, int less) const;
    void learn(int skillId, int level);

    HeroStats m_stats;
    double m_attackScale = 1;
};
