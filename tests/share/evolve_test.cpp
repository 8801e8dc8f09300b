// What evolving a card takes, and why it may be refused.
#include <gtest/gtest.h>

#include "share/include/EvolveFormula.h"
#include "tests/support/own_tables.h"

namespace {

CardData card(std::uint32_t id, std::uint32_t configId, std::uint32_t star, std::uint32_t level) {
    CardData card;
    card.id = id;
    card.configId = configId;
    card.star = star;
    card.level = level;
    return card;
}

ItemData item(int id, int count) {
    ItemData item;
    item.itemId = id;
    item.count = count;
    return item;
}

class EvolveTest : public OwnTablesTest {
protected:
    // Quality 3 has its highest level at 10 for one star, which is the level the evolving card
    // must reach. Quality 1 has needs for stars 1 and 3 but none for 2, to show where the reading
    // stops.
    void SetUp() override {
        loadLevels();
        loadGlobal(globalRow("card_max_lv_base_Q3", 10) + globalRow("max_star_Q3", 3) +
                   globalRow("evolve_money_Q3S1", 500) + globalRow("evolve_money_Q3S2", 500) +
                   globalRow("evolve_need_Q3S1", " C0Q2S0L5X2  I2001X3abc nonsense C1Q I2001X1", "string") +
                   globalRow("evolve_need_Q1S1", "I1X1", "string") +
                   globalRow("evolve_need_Q1S3", "I1X1", "string"));
        // LoadConfig takes no file: the needs come from the evolve_need rows of the global table,
        // so loadGlobal has to run first.
        EvolveConfig::GetInstance()->LoadConfig();
    }
    // Returns why card 1, a 131101 of quality 3 with one star, can't evolve, or `EVOLVE_POSSIBLE`.
    int reasonFor(int level, int gold, std::vector<CardData> cards, const std::vector<ItemData>& items) {
        int reason = -1;
        const bool possible = check_for_evolve(1, 131101, 3, 1, level, gold, cards, items, cost, reason);
        // The return value and the reason must tell the same story in each call, so this is
        // checked here for all the tests that use the helper.
        EXPECT_EQ(possible, reason == EVOLVE_POSSIBLE);
        return reason;
    }
    int cost = -1;
};

}  // namespace

TEST_F(EvolveTest, ReadsTheRequirementsOfAKey) {
    const EvolveConfig& table = *EvolveConfig::GetInstance();
    // "C0Q2S0L5X2" reads as id 0, quality 2, star 0, level 5, two cards. The extra blanks, the
    // "abc" after a count, the word and the unfinished "C1Q" are passed over.
    EXPECT_EQ(table.FindCardLimitedFor(3, 1), (std::vector<CardLimited>{{0, 2, 0, 5, 2}}));
    EXPECT_EQ(table.FindItemLimitedFor(3, 1), (std::vector<ItemLimited>{{2001, 3}, {2001, 1}}));
    EXPECT_TRUE(table.FindItemLimitedFor(1, 3).empty()) << "stars end at the first that is missing";
    EXPECT_TRUE(table.FindCardLimitedFor(6, 1).empty());
}

TEST_F(EvolveTest, TellsWhyACardCannotEvolve) {
    const std::vector<CardData> food = {card(1, 121101, 1, 10), card(2, 121101, 1, 5), card(3, 121101, 1, 7)};
    const std::vector<ItemData> stones = {item(2001, 3)};
    // Level 9 is one short of 10. The refusal comes before the price is set, so cost keeps its -1;
    // when gold is short, the price is set and can be shown.
    EXPECT_EQ(reasonFor(9, 500, food, stones), EVOLVE_LEVEL_TOO_LOW);
    EXPECT_EQ(cost, -1);
    EXPECT_EQ(reasonFor(10, 499, food, stones), EVOLVE_GOLD_TOO_LOW);
    EXPECT_EQ(cost, 500);
    // Card 1 is of the right kind too, but it can't be used up, since it is the one that evolves.
    EXPECT_EQ(reasonFor(10, 500, {food[0], food[1]}, stones), EVOLVE_CARDS_MISSING);
    EXPECT_EQ(reasonFor(10, 500, food, {item(2001, 2)}), EVOLVE_ITEMS_MISSING);
    EXPECT_EQ(reasonFor(10, 500, food, stones), EVOLVE_POSSIBLE);
    int reason = 0;
    std::vector<CardData> none;
    // Quality 9 has no rows at all, and evolving is refused.
    EXPECT_FALSE(check_for_evolve(1, 191101, 9, 1, 10, 500, none, {}, cost, reason));
}

TEST_F(EvolveTest, ConsumesTheLowestCardsFirstAndEachOnce) {
    const std::vector<CardData> cards = {card(1, 7, 1, 12), card(2, 7, 1, 5), card(3, 7, 1, 5)};
    std::vector<std::vector<std::uint32_t>> picked;
    // The first pattern takes card 2, the first of the two at level 5. The second needs level 6 or
    // more, which leaves card 1. A zero in a pattern sets no condition.
    EXPECT_TRUE(FillCardsForPatterns(cards, {{7, 0, 0, 0, 1}, {7, 0, 1, 6, 1}}, picked));
    EXPECT_EQ(picked, (std::vector<std::vector<std::uint32_t>>{{2}, {1}}));
    picked.clear();
    // The first pattern uses up the single card, so nothing is left for the second, whose huge
    // count must simply fail.
    EXPECT_FALSE(FillCardsForPatterns({cards[0]}, {{7, 0, 0, 0, 1}, {7, 0, 0, 0, 2'000'000'000}}, picked));
}

TEST_F(EvolveTest, ARequirementNamesTheSameFamilyAtItsOwnQuality) {
    // The result is the first digit, the needed quality and the third to sixth digits of the id:
    // 141101 at quality 3 gives 1, 3, 1101. A lone 7 has no further digits and gives 73, and the
    // seventh digit of 1411011 is left out.
    const std::pair<int, int> cases[] = {{141101, 131101}, {7, 73}, {1411011, 131101}};
    for (const auto& [configId, expected] : cases) {
        CardLimited need = {0, 3, 0, 0, 1};
        GetEvolveCardConfigID(configId, need);
        EXPECT_EQ(need.config_id, expected);
    }
}
