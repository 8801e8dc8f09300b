// Attributes, battle values, fighting power and the price of a trade between heroes, against values worked
// out by hand.
#include <gtest/gtest.h>

#include "share/include/CardAttributeFormula.h"
#include "share/include/TrainConfig.h"
#include "share/include/TransformCost.h"
#include "tests/support/own_tables.h"

namespace {

SkillData skill(std::uint32_t id, std::uint32_t level) {
    SkillData skill;
    skill.skillId = id;
    skill.skillLevel = level;
    return skill;
}

// The rows differ in id, type and what `more` adds; the attributes are the same, so cards of
// different types can be compared on equal values.
std::string cardRow(int id, int type, std::string_view more = "") {
    return engine::formatText(
        "<c id=\"%d\" type=\"%d\" quality=\"1\" name=\"Ash\" desc=\"\" comefrom=\"\" useDes=\"\" "
        "leader=\"0\" "
        "extra_exp=\"0\" extra_gold=\"0\" recommend=\"0\" strength=\"10\" agile=\"20\" wisdom=\"5\" "
        "strength_growth=\"1.5\" agile_growth=\"1\" wisdom_growth=\"0\" life=\"100\" life_growth=\"7\" "
        "attack=\"30\" attack_growth=\"2\" defend=\"10\" defend_growth=\"1\" magic_attack=\"0\" "
        "magic_attack_growth=\"0\" magic_defend=\"0\" magic_defend_growth=\"0\" advance=\"0\" sell=\"0\" "
        "hot=\"0\" "
        "icon=\"i\" image=\"\" thin=\"\" icon_bg=\"b\" image_bg=\"\" thin_bg=\"\" normal_attack_id=\"1\" "
        "star_2_strength=\"0.25\" %s/>",
        id, type, more);
}

class CardPowerTest : public OwnTablesTest {
protected:
    // A failed ASSERT in here keeps the test body from running, so the tests can use the tables
    // without checking that they were loaded.
    void SetUp() override {
        loadLevels();
        const auto text = [](std::string_view key, const char* value) {
            return globalRow(key, value, "string");
        };
        // The factors differ from one another so that a result shows which one was used. The third
        // entry of card_transform_cost, 300, pays for the step from grade 3 to 4, and there is no
        // fourth entry for a step to grade 5.
        loadGlobal(globalRow("card_max_lv_base_Q1", 10) + text("power_to_attack", "2") +
                   text("power_to_life", "10") + text("agile_to_attack", "5") +
                   text("agile_to_defend", "0.3") + text("wisdom_to_attack", "7") +
                   text("wisdom_to_magic_attack", "3") + text("card_battle_strength_value", "2") +
                   text("card_battle_agile_value", "3") + text("card_battle_wisdom_value", "4") +
                   text("skill_battle_q2_base_value", "10") + text("skill_battle_q2_level_value", "1.5") +
                   text("turn_need_token", "1,1,1,2,1,9,3,1,4,0.5") +
                   globalRow("card_transform_cost", "100,200,300", "int[]"));
        // The types 1, 2 and 4 cover attack from strength, attack from agility and attack with no
        // attribute added.
        ASSERT_TRUE(CardConfig::GetInstance()->LoadCardConfig(tableFile(
            cardRow(111101, 1, "skills=\"0,1201,,-5,1202\"") + cardRow(111102, 2) + cardRow(111104, 4))));
        ASSERT_TRUE(
            CardConfig::GetInstance()->LoadCardCompose(tableFile("<c id=\"7\" composeNum=\"120\"/>")));
        ASSERT_TRUE(TrainConfig::GetInstance()->LoadTrainConfig(tableFile(
            "<t level=\"1\" add_life=\"0.1\" add_attack=\"0.2\" add_magic_attack=\"0.3\" "
            "need_life_book=\"1\" "
            "need_attack_book=\"1\" need_magic_attack_book=\"1\" normal_rate=\"1\" normal_need_gold=\"1\" "
            "special_rate=\"1\" special_need_token=\"1\"/>")));
        // Skill 1201 is of quality 2, which selects the skill_battle_q2 factors above. Skill 1202
        // is named by a card but has no row here.
        ASSERT_TRUE(SkillConfig::GetInstance()->LoadSkillConfig(tableFile(
            "<s id=\"1201\" name=\"\" icon=\"\" desc=\"\" func=\"\" type=\"3\" start_at=\"0\" "
            "target_type=\"1\" "
            "target_rand_count=\"0\" self_target_type=\"0\" self_target_rand_count=\"0\" "
            "self_target_row=\"0\" "
            "attack_seq=\"1\" attack_type=\"2\" hurt_measure=\"0\" param_mean=\"0\" quality=\"2\"/>")));
    }
    // The card's row is looked up by configId on each call, so a test can change the type of a
    // card by changing that id.
    static double fighting(const CardData& card) {
        return ShareGetCardFighting(
            &card, CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId)),
            *SkillConfig::GetInstance());
    }
};

}  // namespace

TEST_F(CardPowerTest, AttributesGrowWithLevelAndStar) {
    const S_CardConfig& card = *CardConfig::GetInstance()->FindCardConfig(111101);
    // Of "0,1201,,-5,1202" the zero, the blank and the negative entry are skipped, and the order
    // of the others is kept.
    ASSERT_EQ(card.m_skills.size(), 2u);
    EXPECT_EQ(card.m_skills[1].id, 1202);
    EXPECT_EQ(ShareGetCardStrength(card, 3, 1), 13);  // 10 + 2 x 1.5
    // The second star adds 0.25 to the growth of 1.5, so level 3 gives 10 + 2 x 1.75 = 13.5 and
    // level 5 gives 10 + 4 x 1.75 = 17. Level 0 adds no growth and doesn't take any away.
    EXPECT_EQ(ShareGetCardStrength(card, 3, 2), 13);  // 13.5, rounded down
    EXPECT_EQ(ShareGetCardStrength(card, 5, 2), 17);
    EXPECT_EQ(ShareGetCardStrength(card, 0, 2), 10);
    EXPECT_EQ(ShareGetCardLife(card, 3, 13), 244);          // 100 + 2 x 7 + 130
    EXPECT_EQ(ShareGetCardDefend(card, 1, 22), 16);         // 10 + 6.6
    EXPECT_EQ(ShareGetCardAttack(card, 3, 13, 22, 5), 60);  // 30 + 2 x 2 + 13 x 2
    // Type 2 takes agility: 30 + 2 x 2 + 22 x 5 = 144. Type 4 below takes no attribute and stays
    // at 34.
    EXPECT_EQ(ShareGetCardAttack(*CardConfig::GetInstance()->FindCardConfig(111102), 3, 13, 22, 5), 144);
    EXPECT_EQ(ShareGetCardAttack(*CardConfig::GetInstance()->FindCardConfig(111104), 3, 13, 22, 5), 34);
    // Type 3 takes wisdom: 5 x 7.
    EXPECT_EQ(ShareGetBaseAttToAttack(3, 13, 22, 5), 35);
    // A level of -3 counts as no growth, so the 7 per level doesn't lower the life.
    EXPECT_EQ(GetCardLife(100, 7, -3, 13, 10.5), 236);  // 100 + 13 x 10.5, rounded down
}

TEST_F(CardPowerTest, FightingPowerSumsAttributesSkillsAndTraining) {
    CardData card;
    card.configId = 111101;
    card.exp = 23;  // level 3
    card.star = 2;
    // The attributes are cut to whole numbers before they are weighed: strength is 13 and not
    // 13.5. Agility is 20 + 2 x 1 = 22, and the sum is 112.
    EXPECT_DOUBLE_EQ(fighting(card), 13 * 2 + 22 * 3 + 5 * 4);
    // The skills counted are those of the card record, not those in its table row. A skill without
    // a row adds nothing, even at level 50.
    card.skills = {skill(1201, 4), skill(999, 50)};  // the second skill is unknown
    EXPECT_DOUBLE_EQ(fighting(card), 112 + 10 + 1.5 * 4);
    card.trainLevel1 = card.trainLevel2 = card.trainLevel3 = 1;
    // Training adds 22 x 2 x 0.5 x 0.2 (from agility, since the card is of type 1), 13 x 10 x 0.5 x 0.1 and
    // 5 x 3 x 0.5 x 0.3.
    EXPECT_DOUBLE_EQ(fighting(card), 128 + 4.4 + 6.5 + 2.25);
    // The two rows share their attributes, so the 128 stays and the training part for attack is
    // what changes, from 4.4 to 6.5.
    card.configId = 111102;  // type 2 gains from strength: 13 x 5 x 0.5 x 0.2
    EXPECT_DOUBLE_EQ(fighting(card), 128 + 6.5 + 6.5 + 2.25);
    EXPECT_EQ(ShareGetCardFighting(&card, nullptr, *SkillConfig::GetInstance()), 0);
}

TEST_F(CardPowerTest, TransformingCostsByTheDifferenceOfTwoHeroes) {
    // Training is compared kind by kind: 2 against 0 and 0 against 1 make 3. Comparing the totals
    // of 2 and 1 would give 1.
    CardData first, second;
    first.quality = 4, first.star = 3, first.level = 40;
    first.skills = {skill(1, 5), skill(2, 1)};
    first.trainLevel1 = 2;
    second.quality = 5, second.star = 1, second.level = 30;
    second.skills = {skill(1, 3)};
    second.trainLevel2 = 1;
    // A card's grade follows from its quality and stars. The step from grade 3 to 4 costs 300. Added to it
    // are |2^(3 - 1) - 2^(4 - 1)| for the grades, 10 x 2 for levels, (2 + 1) x 3 for skills and (2 + 1) x 4
    // for training.
    EXPECT_EQ(compute_transform_cost(first, second), 345);
    // The price doesn't depend on which hero is named first, and a hero against itself costs
    // nothing.
    EXPECT_EQ(compute_transform_cost(second, first), 345);
    EXPECT_EQ(compute_transform_cost(first, first), 0);
    second.configId = 7;  // made of 120 fragments: lowers the price only if its grade is the lower one
    EXPECT_EQ(compute_transform_cost(first, second), 345);
    // Now the card of grade 3, the lower one, is the one made of fragments, and the price falls by
    // 150 from 345 to 195.
    std::swap(first.configId, second.configId);
    EXPECT_EQ(compute_transform_cost(first, second), 195);
    first.star = 1, second.star = 2;  // grades 1 and 5: no step to grade 5 has a price
    EXPECT_EQ(compute_transform_cost(first, second), -1);
    first.quality = 3;
    EXPECT_EQ(compute_transform_cost(first, second), -1);
}

TEST_F(CardPowerTest, CardsHaveARaceAndTheirFragments) {
    // The answer 999 belongs to particular ids: 141121 has it, but 141122, one higher, gives 1. An
    // id of five digits gives 0.
    const std::pair<int, int> races[] = {{141121, 999}, {151121, 999}, {141122, 1},
                                         {300000, 0},   {599999, 5},   {99999, 0}};
    for (const auto& [card, race] : races)
        EXPECT_EQ(CardConfig::getCardRace(card), race);
    CardConfig& table = *CardConfig::GetInstance();
    ASSERT_TRUE(table.LoadCardDecompose(tableFile("<d quality=\"2\" star=\"1\" min=\"7\" max=\"3\"/>")));
    // The row's min of 7 and max of 3 are given back as they stand; the table doesn't put them in
    // order. A pair of quality and star without a row gives 0.
    EXPECT_EQ(table.GetCardDecomposePatch(2, 1), 7);
    EXPECT_EQ(table.GetMaxDecomposeFragment(2, 1), 3);
    EXPECT_EQ(table.GetCardDecomposePatch(2, 2), 0);
    EXPECT_EQ(table.getCardQuality(5), 0);
    // SetUp has already loaded card 7, so a size of 1 also shows that a new file replaces the list
    // instead of adding to it.
    ASSERT_TRUE(table.LoadCardCompose(tableFile("<c id=\"8\" composeNum=\"10\"/>")));
    EXPECT_EQ(table.GetComposeList().size(), 1u) << "a reload must not list a card twice";
}
