// One skill of the skill table: its texts, targets, numbers by level, and the buffs that it puts on both
// sides.
#pragma once

#include <string>
#include <vector>

// One cell of the three-by-three formation, or the offset between two cells.
struct S_BattleGrid {
    int row = -1;
    int col = -1;
    bool operator==(const S_BattleGrid&) const = default;
};

inline constexpr S_BattleGrid InvalidBattleGrid;

// How a skill without a fixed area or a shape chooses its targets among the foes.
enum e_SkillTarget {
    TARGET_NONE = 0,
    TARGET_NEAREST = 1,
    TARGET_RANDOM = 2,  // `target_rand_count` foes
    TARGET_ALL = 3,
    TARGET_WEAKEST = 4,    // the foe with the least life left
    TARGET_STRONGEST = 5,  // one of the foes with the greatest attacks
    TARGET_BACK = 6,       // the nearest foe in the rearmost row that isn't empty
};

// How a skill finds its targets on the caster's side.
enum e_SelfTarget {
    SELF_TARGET_NONE = 0,
    SELF_TARGET_SELF = 1,
    SELF_TARGET_RANDOM = 2,
    SELF_TARGET_ALL = 3,
    SELF_TARGET_WEAKEST = 4,
};

// The kind of attack that a skill uses; the target defends with the same kind. Healing uses the magic attack.
enum e_AttackType { ATTACK_NONE = 0, ATTACK_MAGIC = 1, ATTACK_PLAIN = 2, ATTACK_HEAL = 3 };

// What a skill level's `param` means.
enum e_ParamMean {
    PARAM_NONE = 0,
    PARAM_DRAIN = 1  // the caster regains `param` per cent of the damage as life
};

// What buffs do. Where the effect has a strength, `param` gives it in per cent.
enum e_BuffId {
    BUFF_BURN = 1,        // damage each round: a share of the caster's attack
    BUFF_POISON = 2,      // like `BUFF_BURN`
    BUFF_BLEED = 3,       // like `BUFF_BURN`
    BUFF_FREEZE = 4,      // no turns
    BUFF_STUN = 5,        // no turns
    BUFF_SILENCE = 6,     // no skills
    BUFF_WEAKEN = 7,      // less attack of both kinds
    BUFF_CRACK = 8,       // less defence against plain attacks
    BUFF_SLOW = 9,        // acts later, and has fewer extra attacks
    BUFF_BLIND = 10,      // misses more
    BUFF_CURSE = 11,      // regains less life
    BUFF_HEX = 12,        // less defence against magic
    BUFF_FROG = 13,       // turned into a frog: no turns
    BUFF_MIGHT = 101,     // more plain attack
    BUFF_GUARD = 102,     // takes less damage
    BUFF_HASTE = 103,     // acts earlier, and has more extra attacks
    BUFF_REGROWTH = 104,  // life each round: a share of the full life
    BUFF_BARRIER = 105,   // absorbs damage, up to a share of the full life
    BUFF_KEEN = 106,      // more critical hits
    BUFF_NIMBLE = 107,    // dodges more
    BUFF_STEALTH = 108,   // foes choose other targets if there are any
    BUFF_THORNS = 109,    // returns part of the damage to the attacker
    BUFF_WARD = 110,      // more defence against magic
    BUFF_FOCUS = 111,     // more magic attack
    BUFF_DRAIN = 112,     // regains life by dealing damage
    BUFF_OPENING = 189,   // ignored by the local server; passive skills (`start_at` 0) can't have it
};

struct S_SkillLevelConfig {
    int level = 0;
    int attack = 0;  // per cent of the caster's attack, shared among all targets
    int param = 0;
    int frequence = 0;  // the cool-down in rounds
};

struct S_BuffLevelConfig {
    int level = 0;  // the skill level from which these numbers hold
    int rounds = 0;
    double param = 0;
    double trigger = 100;     // chance in per cent
    int buff_param_mean = 0;  // not 0: descriptions show `param` with a percent sign
};

struct S_Buff {
    int id = 0;
    std::vector<S_BuffLevelConfig> levels;  // by ascending `level`

    // Returns the entry of the highest level up to `level`, else the first entry; null if there are none.
    const S_BuffLevelConfig* GetBuffLevelConfig(int level) const;
    bool operator==(int otherId) const { return id == otherId; }
};

// The attributes that a skill can raise while it turns a card into another (`S_CardChange`).
enum e_AttrAddType {
    ATTR_ADD_NONE = 0,
    ATTR_ADD_ATTACK = 1,
    ATTR_ADD_LIFE_RECOVER = 2,
    ATTR_ADD_LIFE = 3,
    ATTR_ADD_DEFEND = 4,
    ATTR_ADD_ATTACK_PER_ROUND = 5,
    ATTR_ADD_MAGIC_ATTACK = 6,
    ATTR_ADD_MAGIC_DEFEND = 7,
    ATTR_ADD_ADVANCE = 8,
    ATTR_ADD_DODGE = 9,
    ATTR_ADD_CRITICAL = 10,
    ATTR_ADD_CRITICAL_HURT = 11,
    ATTR_ADD_ATTACK_RATE = 12,
};

struct S_CardChangeAttrAdd {
    e_AttrAddType type = ATTR_ADD_NONE;
    int add = 0;
};

// A skill can turn a card into `to_card` for some rounds. The local server ignores these changes.
struct S_CardChange {
    int to_card = 0;
    int rounds = 0;
    std::vector<S_CardChangeAttrAdd> adds;
};

struct S_SkillConfig {
    int id = 0;
    std::string name;
    std::string icon;
    std::string desc;  // a template for `GetSkillDescription`
    std::string func;
    int type = 1;
    int start_at = 0;
    int target_type = 1;
    int target_rand_count = 0;
    std::vector<S_BattleGrid> fixed_area;
    std::vector<S_BattleGrid> shape;
    std::vector<S_Buff> buffs;    // for the skill's targets on the caster's side
    std::vector<S_Buff> debuffs;  // for the foes that the skill hits
    std::vector<S_SkillLevelConfig> levels;
    int self_target_type = 0;
    int self_target_rand_count = 0;
    int self_target_row = 0;
    int attack_seq = 1;
    int attack_type = 2;
    S_CardChange change;
    int hurt_measure = 0;
    int param_mean = 0;
    int quality = 1;

    // Returns the entry of the highest level up to `level`, else the first entry; null if there are none.
    const S_SkillLevelConfig* GetSkillLevelConfig(int level) const;
    int max_level() const { return levels.empty() ? 0 : levels.back().level; }
    const S_Buff* GetBuff(unsigned index) const { return index < buffs.size() ? &buffs[index] : nullptr; }
    const S_Buff* GetDebuff(unsigned index) const {
        return index < debuffs.size() ? &debuffs[index] : nullptr;
    }
    // Fills the placeholders of a description with the numbers of a skill level: <param>, <cd>, <attack>, and
    // for the N-th buff <buff_N_rounds>, <buff_N_param>, <buff_N_trigger>; for debuffs <debuff_N_...>.
    std::string GetSkillDescription(std::string text, int level) const;
};

// Part of the fixed interface, though the game doesn't call them: `max_level`, `GetBuff`, `GetDebuff`.
