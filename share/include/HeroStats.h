// A hero's values with everything that he wears, both for display and for battle.
#pragma once

#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/TujianPlusConfig.h"

struct HeroStats {
    int strength = 0, agile = 0, wisdom = 0, advance = 0, attackSpeed = 0;
    int life = 0, attack = 0, defence = 0, magicAttack = 0, magicDefence = 0;
    int lifeRecover = 0;  // each round
};

// What a player adds to the values of each of his heroes.
struct PlayerBonus {
    S_TujianPlus album = {};                  // the album's bonus for the hero's type
    int strength = 0, agile = 0, wisdom = 0;  // from the player's level and a helper
};

HeroStats statsOf(const CardData& hero, const std::vector<EquipData>& worn, const PlayerBonus& bonus);
