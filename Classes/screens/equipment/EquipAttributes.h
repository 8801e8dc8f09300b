// The attributes that equipment can add to its hero, each with its text key and its getter in the table.
#pragma once

#include "share/include/EquipConfig.h"

struct EquipAttributeKind {
    const char* name;
    float (EquipConfig::*value)(int configId, int level) const;
};

namespace equipAttributes {
inline constexpr EquipAttributeKind strength{"equip_attr_strength", &EquipConfig::GetStrength},
    agile{"equip_attr_agile", &EquipConfig::GetAgile}, wisdom{"equip_attr_wisdom", &EquipConfig::GetWisdom},
    attack{"equip_attr_attack", &EquipConfig::GetAttack},
    advance{"equip_attr_advance", &EquipConfig::GetAdvance},
    attackSpeed{"equip_attr_attackspeed", &EquipConfig::GetAttackSpeed},
    life{"equip_attr_life", &EquipConfig::GetLife}, defend{"equip_attr_defend", &EquipConfig::GetDefense},
    lifeRecover{"equip_attr_hp_recover", &EquipConfig::GetHPRecover},
    magicDefend{"equip_attr_magic_defend", &EquipConfig::GetMagicDefense},
    magicAttack{"equip_attr_magic_attack", &EquipConfig::GetMagicAttack};

// Two orders of the attributes: in a piece's description, and in the rows of the smithy's pages.
inline constexpr EquipAttributeKind kInText[] = {strength,    agile,       wisdom,     attack,
                                                 advance,     attackSpeed, life,       defend,
                                                 lifeRecover, magicDefend, magicAttack};
inline constexpr EquipAttributeKind kInRows[] = {attack,      agile,       strength,    advance,
                                                 attackSpeed, defend,      magicDefend, lifeRecover,
                                                 life,        magicAttack, wisdom};
}  // namespace equipAttributes
