// What a hero is worth with all that he wears.
#pragma once

#include <span>

#include "share/include/CardRecords.h"

struct HeroInGear {
    int power = 0;
    int strength = 0, agile = 0, wisdom = 0, advance = 0, attackSpeed = 0;
    int life = 0, attack = 0, defence = 0, magicAttack = 0, magicDefence = 0;
};
HeroInGear heroInGear(const CardData& hero, std::span<const std::uint32_t> wornEquipIds);
