// A hero's attributes and power, with all the equipment that he wears.
#pragma once

#include <span>

#include "share/include/HeroStats.h"

struct HeroInGear : HeroStats {
    int power = 0;
};
HeroInGear heroInGear(const CardData& hero, std::span<const std::uint32_t> wornEquipIds);
