// The levels, experience, stars and prices of hero cards. The server uses these functions too: a client that
// rounds differently would show other numbers. Qualities, stars and levels come from the server: a value
// outside the rules is reported, and gives a harmless result such as 0 or 1.
#pragma once

#include <vector>

// Card qualities. The level and star formulas also know the special quality 20.
enum e_CardQuality {
    ECQ_BEGIN = 1,
    ECQ_WHITE = 1,
    ECQ_GREEN = 2,
    ECQ_BLUE = 3,
    ECQ_PURPLE = 4,
    ECQ_ORANGE = 5,
    ECQ_END = 7,
};

int compute_card_max_level(int quality, int star);
int compute_card_max_star(int quality);
int compute_card_level(int experience, int quality, int star);

// The experience from this level to the next, multiplied by the ratio of a card's quality.
int upgradeExpOfLevel(int level, float ratio);
// All experience from level 1 up to `level`.
int compute_card_upgrade_deduction(int quality, int level);
int compute_card_max_exp(int quality, int star);

// For the server: looks levels up in tables, which `init_for_fast_calc` fills.
void init_for_fast_calc();
int compute_card_level_fast(int experience, int quality, int star);

// Gold for feeding `count` cards to a card.
int compute_strengthen_cost(int count, int level, int quality);
// Experience that a fed card gives: `fixedExperience` unless it is 0, otherwise by quality and level.
int compute_strengthen_exp_contribution(int quality, int level, int fixedExperience);
int compute_strengthen_exp_contribution(const std::vector<int>& qualities, const std::vector<int>& levels);

int compute_evolve_cost(int quality, int star, bool atMaxStar);
// What a card becomes by evolving: one star more; at its top star, the next quality's card, up to orange.
void next_configid_star(int& newConfigId, int& newStar, int quality, int star, int configId);

// Part of the fixed interface, though the game doesn't call them: `init_for_fast_calc`,
// `compute_card_level_fast`.
