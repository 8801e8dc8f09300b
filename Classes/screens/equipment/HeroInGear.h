// What one of the player's heroes is worth with all that he wears.
#pragma once

#include <span>

#include "share/include/HeroWorth.h"

struct HeroInGear : HeroWorth {
    int power = 0;
};
HeroInGear heroInGear(const CardData& hero, std::span<const std::uint32_t> wornEquipIds);
