// Computes the fighting power of cards, equipment and teams, and the attributes of cards, with the formulas
// that client and server share.
#pragma once

#include "share/include/CardAttributeFormula.h"
#include "share/include/SingleInstance.h"

struct OneTeam;

struct GetCardProperty : SingleInstance<GetCardProperty> {
    static double getCardFighting(const CardData* card);
    static int getEquipmentFighting(int equipId);     // 0 if the player doesn't own it
    static int getTeamFighting(const OneTeam* team);  // with its equipment; 0 without a team
    static int getPlayerFighting();                   // the fighting power of the current team

    static int getCardLevel(const CardData* card, const S_CardConfig* config);
    static int getCardStrength(const S_CardConfig* config, int level, int star);
    static int getCardAgile(const S_CardConfig* config, int level, int star);
    static int getCardWisdom(const S_CardConfig* config, int level, int star);
    static int getCardLife(const S_CardConfig* config, int level, int strength);
    static int getCardDefend(const S_CardConfig* config, int level, int agile);
    static int getCardAttack(const S_CardConfig* config, int level, int strength, int agile, int wisdom);
    static int getStrengthToLife(int strength);
    static int getAgileTodefend(int agile);
    static int getWisdomTodefend(int wisdom);
    static int getBaseAttToAttack(int type, int strength, int agile, int wisdom);
};

// Part of the fixed interface, though the game doesn't call them: `getCardStrength`, `getCardAgile`,
// `getCardWisdom`, `getCardLife`, `getCardDefend`, `getCardAttack`, `getStrengthToLife`,
// `getAgileTodefend`, `getWisdomTodefend`, `getBaseAttToAttack`.
