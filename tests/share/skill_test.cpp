// The table of skills: rows, levels, descriptions, and what the next level costs.
#include <gtest/gtest.h>

#include "engine/base/text_format.h"
#include "share/include/SkillConfig.h"
#include "share/include/SkillMaxLevelConfig.h"
#include "share/include/SkillTutorialConfig.h"
#include "tests/support/table_file.h"

namespace {

// Builds skill rows with fixed defaults, loads them into a SkillConfig and checks what comes back.
// A row gets its type and areas through the attributes, and its levels, buffs and changes through
// the children. Loads merge by skill id, so the order of files matters, and a refused file must
// change nothing. The tables for raising a skill, capping its level and showing a tip come last
// and use small rows of their own.
std::string skillRow(int id, std::string_view attributes, std::string_view children = "") {
    return engine::formatText(
        "<skill id=\"%d\" name=\"Ember\" icon=\"e.png\" desc=\"\" func=\"\" start_at=\"0\" target_type=\"1\" "
        "target_rand_count=\"0\" self_target_type=\"0\" self_target_rand_count=\"0\" self_target_row=\"0\" "
        "attack_seq=\"1\" attack_type=\"2\" hurt_measure=\"0\" param_mean=\"0\" quality=\"2\" %s>%s</skill>",
        id, attributes, children);
}

// The fixed param 5 and frequence 3 are the numbers that the test of descriptions expects for
// <param> and <cd>.
std::string level(int level, int attack) {
    return engine::formatText("<level level=\"%d\" attack=\"%d\" param=\"5\" frequence=\"3\"/>", level,
                              attack);
}

// The param is text so that a test can pass a fraction such as 35.26.
std::string buffLevel(int level, int rounds, const char* param, int trigger, int mean) {
    return engine::formatText(
        "<level level=\"%d\" rounds=\"%d\" param=\"%s\" trigger=\"%d\" buff_param_mean=\"%d\"/>", level,
        rounds, param, trigger, mean);
}

}  // namespace

TEST(SkillConfig, ReadsAreasBuffsAndChanges) {
    SkillConfig table;
    ASSERT_TRUE(table.LoadSkillConfig(tableFile(
        skillRow(1, "type=\"1\" fixed_area=\"1,5,9\"",
                 "<change to_card=\"141101\" rounds=\"2\"><attr_add attr=\"dodge\" add=\"7\"/>"
                 "<attr_add attr=\"luck\" add=\"1\"/></change><change to_card=\"1\" rounds=\"1\"/>") +
        skillRow(2, "type=\"2\" shape=\"(0,0)(-1,1)\"") + skillRow(3, "type=\"3\""))));
    const S_SkillConfig& first = *table.FindSkill(1);
    // Cells are numbered from 1 across a 3 by 3 field, so 5 is the middle {1, 1} and 9 the last
    // corner {2, 2}.
    EXPECT_EQ(first.fixed_area, (std::vector<S_BattleGrid>{{0, 0}, {1, 1}, {2, 2}}));
    // The row has two change elements and the first one counts.
    EXPECT_EQ(first.change.to_card, 141101);
    ASSERT_EQ(first.change.adds.size(), 2u);
    EXPECT_EQ(first.change.adds[0].type, ATTR_ADD_DODGE);
    // An unknown attribute such as "luck" keeps its place in the list, marked as ATTR_ADD_NONE.
    EXPECT_EQ(first.change.adds[1].type, ATTR_ADD_NONE);
    // A shape is a list of offsets, so negative numbers are allowed.
    EXPECT_EQ(table.FindSkill(2)->shape, (std::vector<S_BattleGrid>{{0, 0}, {-1, 1}}));
    EXPECT_EQ(table.FindSkill(3)->GetBuff(0), nullptr);
    EXPECT_EQ(table.FindSkill(4), nullptr);
}

TEST(SkillConfig, ABadFileLeavesTheSkillsAndALaterFileWins) {
    SkillConfig table;
    EXPECT_EQ(table.RandOneSkill(), nullptr);
    ASSERT_TRUE(table.LoadSkillConfig(tableFile(skillRow(1, "type=\"3\"") + skillRow(2, "type=\"3\""))));
    // Type 5 does not exist, and skill 3 lacks the area that type 1 has in the test above. Skill 1
    // must keep type 3 afterwards.
    EXPECT_FALSE(table.LoadSkillConfig(tableFile(skillRow(1, "type=\"5\"") + skillRow(3, "type=\"1\""))));
    // Type 2 needs a shape, which this row does not give.
    EXPECT_FALSE(table.LoadSkillConfig(tableFile(skillRow(3, "type=\"2\""))));
    EXPECT_EQ(table.FindSkill(1)->type, 3);
    ASSERT_TRUE(table.LoadSkillConfig(tableFile(skillRow(1, "type=\"4\""))));
    EXPECT_EQ(table.FindSkill(1)->type, 4);
    // Skill 2 is absent from the newest file and still has to be found.
    EXPECT_NE(table.FindSkill(2), nullptr);
    EXPECT_NE(table.RandOneSkill(), nullptr);
}

TEST(SkillConfig, ALevelGetsTheNumbersOfTheGreatestOneNotAboveIt) {
    SkillConfig table;
    // The buff levels are written as 10, 1, 5 on purpose, so the look-up must not rely on the
    // order in the file.
    ASSERT_TRUE(table.LoadSkillConfig(tableFile(skillRow(
        1, "type=\"3\"",
        level(1, 10) + level(5, 50) + level(10, 100) + "<self_buff id=\"7\">" + buffLevel(10, 3, "0", 0, 0) +
            buffLevel(1, 1, "0", 0, 0) + buffLevel(5, 2, "0", 0, 0) + "</self_buff>"))));
    const S_SkillConfig& skill = *table.FindSkill(1);
    // The greatest level not above the asked one counts: 7 gives 5 and 12 gives 10. Below the
    // lowest row, 0 still gives level 1 and not a null pointer.
    const std::pair<int, int> cases[] = {{0, 1}, {1, 1}, {4, 1}, {5, 5}, {7, 5}, {10, 10}, {12, 10}};
    for (const auto& [asked, found] : cases) {
        EXPECT_EQ(skill.GetSkillLevelConfig(asked)->level, found) << asked;
        EXPECT_EQ(skill.GetBuff(0)->GetBuffLevelConfig(asked)->level, found) << asked;
    }
    EXPECT_EQ(skill.max_level(), 10);
}

TEST(SkillConfig, DescriptionsShowTheNumbersOfTheLevel) {
    SkillConfig table;
    // Skill 2 has a buff but no level rows, so there is no number for its <param>.
    ASSERT_TRUE(table.LoadSkillConfig(tableFile(
        skillRow(1, "type=\"3\"",
                 level(1, 120) + "<self_buff id=\"1\">" + buffLevel(1, 2, "15", 0, 1) +
                     "</self_buff><self_buff id=\"2\">" + buffLevel(1, 4, "35.26", 50, 0) +
                     "</self_buff><enemy_buff id=\"3\">" + buffLevel(1, 6, "8", 25, 1) + "</enemy_buff>") +
        skillRow(2, "type=\"3\"", "<self_buff id=\"1\">" + buffLevel(1, 2, "15", 0, 1) + "</self_buff>"))));
    // Buffs count from 1 here but from 0 in GetBuff. A mean of 1 prints the parameter as a
    // percentage with one decimal, 15 as 15.0%, and a mean of 0 as a plain number, 35.26 as 35.3.
    // A trigger of 0 shows as 100.0%. A buff number that the skill lacks leaves nothing, while a
    // mark that is not understood, such as one with two digits, stays as it is. Percent signs in
    // the text must not be taken as format codes.
    const std::pair<const char*, const char*> cases[] = {
        {"Deals <attack> damage every <cd> rounds", "Deals 120 damage every 3 rounds"},
        {"<param>/<param>", "5/5"},
        {"<buff_1_rounds>, <buff_1_param>, <buff_1_trigger>", "2, 15.0%, 100.0%"},
        {"<buff_2_param><buff_2_trigger>", "35.350.0%"},
        {"<debuff_1_rounds> <debuff_1_param> <debuff_1_trigger>", "6 8.0% 25.0%"},
        {"[<buff_3_param>][<buff_0_param>][<debuff_2_rounds>]", "[][][]"},
        {"<buff_12_param> <buff_", "<buff_12_param> <buff_"},
        {"100% %s <nothing>", "100% %s <nothing>"}};
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(table.FindSkill(1)->GetSkillDescription(text, 1), expected);
    // Without level rows the mark stays in the text, but the buff marks are still filled.
    EXPECT_EQ(table.FindSkill(2)->GetSkillDescription("<param> <buff_1_rounds>", 1), "<param> 2");
}

TEST(SkillConfig, RaisingASkillNeedsALevelGoldAndMaterials) {
    SkillConfig table;
    ASSERT_TRUE(table.LoadSkillLevelUpConfig(
        tableFile("<r skilllevel=\"3\" white=\"10\" green=\"20\" blue=\"30\" purple=\"40\"/>")));
    // Quality 2 reads the second column, so a card needs level 20, and exactly 20 is enough.
    // Quality 3 needs 30. Qualities 0 and 5 have no column and skill level 4 has no row, so even
    // level 99 does not help.
    const struct {
        int cardLevel, skillLevel, quality;
        bool usable;
    } cases[] = {{25, 3, 2, true},  {20, 3, 2, true},  {25, 3, 3, false},
                 {99, 3, 0, false}, {99, 3, 5, false}, {99, 4, 2, false}};
    for (const auto& c : cases)
        EXPECT_EQ(table.IsSkillLock(c.cardLevel, c.skillLevel, c.quality), c.usable);

    // The row names the greatest level before the least, so the arguments are swapped against the
    // parameters.
    const auto material = [](int least, int greatest, const char* items, int gold) {
        return engine::formatText(
            "<r skillno=\"2\" clientshow=\"1\" skilllevelMax=\"%d\" skilllevelMin=\"%d\" "
            "gold=\"%d\" material=\"%s\" type=\"5\"/>",
            greatest, least, gold, items);
    };
    ASSERT_TRUE(
        table.LoadSkillMaterial(tableFile(material(1, 5, "(31,2)(32,1)", 10) + material(6, 10, "", 20))));
    // The arguments are skill level, skill number and type. Both ends of the range 1 to 5 belong
    // to it.
    EXPECT_EQ(table.FindMaterials(5, 2, 5)->size(), 2u);
    EXPECT_EQ(table.FindMaterials(5, 2, 5)->at(1).itemId, 32);
    // An empty list means that the level costs no materials. A null pointer, as for level 11,
    // means that there is no row, so callers have to tell the two apart.
    EXPECT_TRUE(table.FindMaterials(6, 2, 5)->empty());
    EXPECT_EQ(table.FindMaterials(11, 2, 5), nullptr);
    EXPECT_EQ(table.FindMaterials(5, 2, 1), nullptr);
    ASSERT_TRUE(table.LoadSkillMaterial(tableFile(material(1, 5, "", 99))));
    EXPECT_EQ(table.FindSkillUpMaterialConfig(5, 2, 5)->gold, 99) << "the newer file wins";
    EXPECT_EQ(table.FindSkillUpMaterialConfig(6, 2, 5)->gold, 20)
        << "rows that the newer file lacks must stay";
}

TEST(SkillTables, CapSkillsAndShowTheTip) {
    SkillMaxLevelConfig caps;
    ASSERT_TRUE(caps.LoadSkillMaxLevelConfig(tableFile("<r cardlevel=\"60\" white=\"5\" blue=\"8\"/>")));
    // The second row has no card level, which refuses the whole file. White therefore stays at 5
    // although the first row is complete.
    EXPECT_FALSE(
        caps.LoadSkillMaxLevelConfig(tableFile("<r cardlevel=\"60\" white=\"6\"/><r white=\"9\"/>")));
    EXPECT_EQ(caps.GetSkillMaxLevel(60, 1), 5);
    EXPECT_EQ(caps.GetSkillMaxLevel(60, 3), 8);
    // The green column is not in the row, so the cap falls back to 1, as it does for a card level
    // without a row.
    EXPECT_EQ(caps.GetSkillMaxLevel(60, 2), 1);
    EXPECT_EQ(caps.GetSkillMaxLevel(61, 1), 1);

    SkillTutorialConfig tip;
    EXPECT_FALSE(tip.LoadConfig(tableFile("")));
    ASSERT_TRUE(tip.LoadConfig(
        tableFile("<r player_lower_limit=\"10\" player_upper_limit=\"20\" card_trigger_level=\"30\"/>")));
    // Both player limits are included, and the card needs at least level 30. Card level 29 is too
    // low, and at player level 21 even card level 40 does not help.
    EXPECT_TRUE(tip.isTriggerTipCondition(10, 30));
    EXPECT_TRUE(tip.isTriggerTipCondition(20, 31));
    EXPECT_FALSE(tip.isTriggerTipCondition(15, 29));
    EXPECT_FALSE(tip.isTriggerTipCondition(21, 40));
}
