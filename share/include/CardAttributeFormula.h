// A card's attributes, battle values and fighting power. The server uses these functions too: a client
// that rounds differently would show other numbers than the server computes.
#pragma once

#include "share/include/CardConfig.h"
#include "share/include/CardRecords.h"
#include "share/include/SkillConfig.h"

// `growth` is per level above 1; the ratios are what one point of an attribute adds.
int GetCardLife(int base, int growth, int level, int strength, double ratio);
int GetCardDefend(int base, int growth, int level, int agile, double ratio);
// `type` names the only one of the three attributes that counts: 1 strength, 2 agile, 3 wisdom.
int GetCardAttack(int base, int growth, int level, int type, int strength, int agile, int wisdom,
                  double strengthRatio, double agileRatio, double wisdomRatio);
int GetStrength(int base, double growth, int level, const S_CardStarAward& award);
int GetAgile(int base, double growth, int level, const S_CardStarAward& award);
int GetWisdom(int base, double growth, int level, const S_CardStarAward& award);

int ShareGetCardLevel(const CardData& card, const S_CardConfig& config);
int ShareGetCardStrength(const S_CardConfig& config, int level, int star);
int ShareGetCardAgile(const S_CardConfig& config, int level, int star);
int ShareGetCardWisdom(const S_CardConfig& config, int level, int star);
int ShareGetCardLife(const S_CardConfig& config, int level, int strength);
int ShareGetCardDefend(const S_CardConfig& config, int level, int agile);
int ShareGetCardAttack(const S_CardConfig& config, int level, int strength, int agile, int wisdom);

int ShareGetStrengthToLife(int strength);
int ShareGetAgileToDefend(int agile);
int ShareGetAgileToAttackPerRound(int agile);
int ShareGetWisdomToMAttack(int wisdom);
int ShareGetWisdomToMDefend(int wisdom);
int ShareGetBaseAttToAttack(int type, int strength, int agile, int wisdom);

// The values of a kind of card at a level. `...Growth` is what a level adds, without the fraction.
struct CardStats {
    int life = 0, attack = 0, defence = 0, magicDefence = 0, strength = 0, agile = 0, wisdom = 0;
    int strengthGrowth = 0, agileGrowth = 0, wisdomGrowth = 0;
};
CardStats cardStatsAt(const S_CardConfig& config, int level, int star);

// One number for how strong a card is; 0 without a card or its row.
double ShareGetCardFighting(const CardData* card, const S_CardConfig* config, const SkillConfig& skills);
// One number for how strong a piece of equipment is.
int ShareGetEquipFighting(const EquipData& equip);
