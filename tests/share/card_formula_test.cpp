// The levels, experience, stars and prices of cards, against values worked out by hand.
#include "share/include/CardFormula.h"

#include <gtest/gtest.h>

#include <climits>

#include "tests/support/own_tables.h"

namespace {

class CardFormulaTest : public OwnTablesTest {
protected:
    // Qualities 2 to 5 get no highest level and no upgrade ratio here, and quality 7 gets no rows
    // at all. The tests below use these gaps as well as the rows, so a row added here can change
    // their answers.
    void SetUp() override {
        loadLevels();
        loadGlobal(globalRow("card_max_lv_base_Q1", 10) + globalRow("card_max_lv_base_Q6", 80) +
                   globalRow("card_max_lv_base_Q20", 118) + globalRow("card_max_lv_addition_per_star", 5) +
                   globalRow("max_star_Q4", 3) + globalRow("max_star_Q5", 3) + globalRow("max_star_Q6", 3) +
                   globalRow("upgrade_exp_ratio_Q1", 1.5, "float") +
                   globalRow("upgrade_exp_ratio_Q6", 2, "float") +
                   globalRow("strengthen_base_consume_Q1", 20) + globalRow("strengthen_base_consume_Q6", 90) +
                   globalRow("strengthen_base_exp_Q1", 12) + globalRow("evolve_money_Q6S2", 7000) +
                   globalRow("card_sell_price_Q3_base", 100) + globalRow("card_sell_price_Q3_multi", 7));
    }
};

}  // namespace

TEST_F(CardFormulaTest, HighestLevelsGrowWithStars) {
    // The highest level is the base of the quality plus 5 for each star after the first: 10 for
    // one star and 10 + 2 x 5 = 20 for three.
    EXPECT_EQ(compute_card_max_level(1, 1), 10);
    EXPECT_EQ(compute_card_max_level(1, 3), 20);
    EXPECT_EQ(compute_card_max_level(6, 3), 90);
    EXPECT_EQ(compute_card_max_level(20, 1), 118);
    EXPECT_EQ(compute_card_max_star(6), 3);
}

TEST_F(CardFormulaTest, ExperienceBecomesALevelUpToTheHighest) {
    // These are running sums of the steps 3, 20, 30 and so on up to 90: level 2 begins at 3, level
    // 3 at 23, level 4 at 53 and level 10 at 443. The ratio 1.5 of quality 1 plays no part here.
    // Negative experience gives level 1.
    const std::pair<int, int> levels[] = {{-1, 1}, {0, 1},  {2, 1},  {3, 2},    {22, 2},
                                          {23, 3}, {52, 3}, {53, 4}, {443, 10}, {INT_MAX, 10}};
    for (const auto& [experience, level] : levels)
        EXPECT_EQ(compute_card_level(experience, 1, 1), level) << experience;
    // A second star raises the limit from 10 to 15, and the level stops there however much
    // experience is left.
    EXPECT_EQ(compute_card_level(INT_MAX, 1, 2), 15);
    init_for_fast_calc();
    EXPECT_EQ(compute_card_level_fast(23, 1, 1), 3);
    EXPECT_EQ(compute_card_level_fast(INT_MAX, 1, 2), 15);
}

TEST_F(CardFormulaTest, EachLevelsExperienceIsCutToAWholeNumber) {
    EXPECT_EQ(compute_card_upgrade_deduction(1, 1), 0);
    EXPECT_EQ(compute_card_upgrade_deduction(1, 2), 4);  // 4.5, rounded down
    // The 4 of the step before plus 1.5 x 20.
    EXPECT_EQ(compute_card_upgrade_deduction(1, 3), 34);
    EXPECT_EQ(compute_card_max_exp(1, 1), 664);  // 4 + 1.5 x (20 + 30 + ... + 90)
    // The fast lookup must agree with the plain one over the whole range, also for qualities 2 to
    // 5, which have no ratio row. ASSERT stops at the first difference instead of reporting up to
    // 720 of them.
    for (int quality = 1; quality <= 6; ++quality)
        for (int level = 1; level <= 120; ++level)
            ASSERT_EQ(GlobalConfig::GetInstance()->compute_card_upgrade_deduction_fast(quality, level),
                      compute_card_upgrade_deduction(quality, level));
}

TEST_F(CardFormulaTest, StrengtheningEvolvingAndSellingHavePrices) {
    // The first two arguments are multiplied with the base of the quality: 3 x 5 x 20.
    EXPECT_EQ(compute_strengthen_cost(3, 5, 1), 300);
    EXPECT_EQ(compute_strengthen_cost(0, 5, 1), 0);
    EXPECT_EQ(compute_strengthen_cost(1, 1, 6), 90);
    // 12 x 10 without a fixed value; a fixed value such as the 500 below replaces the product and
    // isn't added to it.
    EXPECT_EQ(compute_strengthen_exp_contribution(1, 10, 0), 120);
    EXPECT_EQ(compute_strengthen_exp_contribution(1, 10, 500), 500);
    // Two cards of quality 1 at levels 2 and 3 give 12 x 2 + 12 x 3.
    EXPECT_EQ(compute_strengthen_exp_contribution({1, 1}, {2, 3}), 60);
    EXPECT_EQ(compute_evolve_cost(6, 2, false), 7000);
    const GlobalConfig& global = *GlobalConfig::GetInstance();
    // 100 + 3 x 7, since the first level is part of the base. A fixed price of 500 replaces the
    // sum, but at level 0 the price is 0 even then.
    EXPECT_EQ(global.CalcCardPrice(3, 4, 0), 121);
    EXPECT_EQ(global.CalcCardPrice(3, 4, 500), 500);
    EXPECT_EQ(global.CalcCardPrice(3, 0, 500), 0);
    EXPECT_EQ(global.CalcCardPrice(7, 1, 0), 0);
}

TEST_F(CardFormulaTest, AnEvolvedCardGainsAStarOrBecomesTheNextQuality) {
    // With 3 as the highest star, quality 4 moves on to the next quality: 141101 + 10000, back at
    // one star. Quality 5 at 3 stars keeps its id and star, and a star above the limit gives no
    // result.
    const struct {
        int quality, star, newConfigId, newStar;
    } cases[] = {{4, 2, 141101, 3}, {4, 3, 151101, 1}, {5, 3, 141101, 3}, {6, 1, 141101, 2}, {5, 4, -1, -1}};
    for (const auto& c : cases) {
        int configId = -1, star = -1;
        next_configid_star(configId, star, c.quality, c.star, 141101);
        EXPECT_EQ(configId, c.newConfigId) << c.quality << "/" << c.star;
        EXPECT_EQ(star, c.newStar) << c.quality << "/" << c.star;
    }
}

TEST_F(CardFormulaTest, ValuesOutsideTheRulesGetAPlainAnswer) {
    EXPECT_EQ(compute_card_max_level(0, 1), 1);
    // The level is held at 120, and so large a star must not make the sum overflow.
    EXPECT_EQ(compute_card_max_level(1, INT_MAX), 120);
    EXPECT_EQ(compute_card_max_star(7), 1);
    // Quality 9 has no highest level, so even 500 experience leaves the card at level 1.
    EXPECT_EQ(compute_card_level(500, 9, 1), 1);
    EXPECT_EQ(compute_strengthen_cost(6, 5, 1), 0);
    EXPECT_EQ(compute_evolve_cost(7, 1, false), 0);
    // Levels above 120 count as 120 here, while the fast lookup below gives 0 for 121. The loop
    // that compares the two stops at 120.
    EXPECT_EQ(compute_card_upgrade_deduction(1, 500), compute_card_upgrade_deduction(1, 120));
    EXPECT_EQ(GlobalConfig::GetInstance()->compute_card_upgrade_deduction_fast(3, 121), 0);
    // 12 x INT_MAX doesn't fit an int, so the result stops at INT_MAX instead of wrapping round.
    EXPECT_EQ(compute_strengthen_exp_contribution(1, INT_MAX, 0), INT_MAX);
}
