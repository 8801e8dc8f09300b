// The card level table.
#include <gtest/gtest.h>

#include "share/include/CardUpgradeConfig.h"
#include "tests/support/table_file.h"

TEST(CardUpgradeConfig, TurnsExperienceIntoLevels) {
    CardUpgradeConfig table;
    ASSERT_TRUE(
        table.LoadConfig(tableFile("<r lv=\"1\" base_up_exp=\"100\"/>"
                                   "<r lv=\"2\" base_up_exp=\"200\" max_defend_scale=\"1.5\"/>"
                                   "<r lv=\"3\" base_up_exp=\"300\"/>",
                                   "max_lv=\"3\"")));
    // Level 2 begins at 100 and level 3 at 100 + 200 = 300. The 300 of the last level leads no
    // further, so 600 and more stay at level 3.
    const std::pair<int, int> levels[] = {{-5, 1},  {0, 1},   {99, 1},  {100, 2},
                                          {299, 2}, {300, 3}, {600, 3}, {10000, 3}};
    for (const auto& [experience, level] : levels)
        EXPECT_EQ(table.GetCardLevel(experience), level) << experience;
    EXPECT_EQ(table.GetUpgradeExpBase(3), 300);
    // A level outside the table gives -1 here, but 0 from LevelToTotalExp below.
    EXPECT_EQ(table.GetUpgradeExpBase(0), -1);
    EXPECT_EQ(table.GetUpgradeExpBase(4), -1);
    // The total to reach level 2 is the step of level 1.
    EXPECT_EQ(table.LevelToTotalExp(2), 100);
    EXPECT_EQ(table.LevelToTotalExp(5), 0);
    EXPECT_EQ(table.GetMaxDefendScale(2), 1.5);
    // Row 1 names no max_defend_scale, which reads as 0.
    EXPECT_EQ(table.GetMaxDefendScale(1), 0);
}

TEST(CardUpgradeConfig, RejectsSizesAndLevelsOutOfRange) {
    CardUpgradeConfig table;
    ASSERT_TRUE(table.LoadConfig(tableFile("<r lv=\"1\" base_up_exp=\"100\"/>", "max_lv=\"1\"")));
    // This file and the next have no rows, so it is the size itself that is refused; the third has
    // a row above its own max_lv.
    EXPECT_FALSE(table.LoadConfig(tableFile("", "max_lv=\"2000000000\"")));
    EXPECT_FALSE(table.LoadConfig(tableFile("", "max_lv=\"-2\"")));
    EXPECT_FALSE(table.LoadConfig(tableFile("<r lv=\"4\" base_up_exp=\"1\"/>", "max_lv=\"3\"")));
    // After three refused files the first table is still whole.
    EXPECT_EQ(table.GetMaxLevel(), 1);
    EXPECT_EQ(table.GetUpgradeExpBase(1), 100);
}
