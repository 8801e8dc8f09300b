// The global table: look-ups by type, and the settings that are read from groups of its keys.
#include <gtest/gtest.h>

#include "engine/base/text_format.h"
#include "share/include/GlobalConfig.h"
#include "share/include/VaskUtility.h"
#include "tests/support/table_file.h"

namespace {

// Loads small XML tables into a GlobalConfig and compares what its look-ups return with expected
// values. Each fixture test joins key, value and type rows made by row(), turns them into a file
// with tableFile and passes that to LoadConfig before asking anything. GoogleTest builds a new
// fixture per test, so a table carries nothing over from one test to the next, while a second load
// inside a test meets the contents of the first. The price list at the end needs no table.
std::string row(std::string_view key, std::string_view value, std::string_view type) {
    return engine::formatText("<row key=\"%s\" value=\"%s\" type=\"%s\"/>", key, value, type);
}

class GlobalConfigTest : public testing::Test {
protected:
    GlobalConfig table;
};

}  // namespace

TEST_F(GlobalConfigTest, TheDeclaredTypeDecidesWhichLookUpSeesAKey) {
    // The key "count" comes twice with type int and the later row counts, so the answer is 13. The
    // "lonely" row has neither value nor type, and the load must still succeed.
    ASSERT_TRUE(table.LoadConfig(tableFile(row("count", "12abc", "int") + row("word", "abc", "int") +
                                           row("ratio", "1.5", "float") + row("list", "3,5,8", "int[]") +
                                           row("names", "Ash,Birch", "string") + row("capital", "7", "Int") +
                                           row("count", "13", "int") + "<row key=\"lonely\"/>")));
    EXPECT_EQ(table.FindByKeyAsInt("count"), 13);
    // Text without a number reads as 0, the same answer as for a key that is absent.
    EXPECT_EQ(table.FindByKeyAsInt("word"), 0);
    // A key declared as int is invisible to the text look-up, which answers with an empty string.
    EXPECT_EQ(table.FindByKey("count"), "");
    EXPECT_FLOAT_EQ(table.FindByKeyAsFloat("ratio"), 1.5f);
    EXPECT_EQ(table.FindByKeyAsInt("ratio"), 0);
    EXPECT_EQ(table.FindByKeyAsInts("list"), (std::vector{3, 5, 8}));
    EXPECT_TRUE(table.FindByKeyAsInts("absent").empty());
    // Types match by exact case: "Int" is not "int", so the text look-up finds this key.
    EXPECT_EQ(table.FindByKey("capital"), "7");
    EXPECT_EQ(table.FindByKey("names", 1), "Birch");
    // The index counts from 0 in the comma-separated list, so "Ash,Birch" ends at 1. Past the end
    // and below zero both give an empty string.
    EXPECT_EQ(table.FindByKey("names", 2), "");
    EXPECT_EQ(table.FindByKey("names", -1), "");
}

TEST_F(GlobalConfigTest, ANewFileReplacesTheOldOneAndABadFileLeavesIt) {
    ASSERT_TRUE(
        table.LoadConfig(tableFile(row("old", "1", "int") + row("reset_battle_shilianzhita", "5,x", ""))));
    // The element is never closed, so parsing fails. The checks below then need the contents of
    // the first load.
    EXPECT_FALSE(table.LoadConfig(tableFile("<row key=\"old\"")));
    EXPECT_FALSE(table.LoadConfig("/nowhere/global.xml"));
    EXPECT_EQ(table.FindByKeyAsInt("old"), 1);
    EXPECT_EQ(table.getDeadModeResetExpend(0), 5);
    // The "x" in "5,x" holds its place as 0, while -1 means that the index lies outside the list.
    EXPECT_EQ(table.getDeadModeResetExpend(1), 0);
    EXPECT_EQ(table.getDeadModeResetExpend(2), -1);
    EXPECT_EQ(table.getDeadModeResetExpend(-1), -1);
    // A successful load starts from nothing: "old" disappears, and the reset costs go with it.
    ASSERT_TRUE(table.LoadConfig(tableFile(row("new", "2", "int"))));
    EXPECT_EQ(table.FindByKeyAsInt("old"), 0);
    EXPECT_EQ(table.getDeadModeResetExpend(0), -1);
}

TEST_F(GlobalConfigTest, MakesSettingsOfGroupsOfKeys) {
    ASSERT_TRUE(table.LoadConfig(tableFile(
        row("not_lottery_card", "0,15,22", "string") + row("lottery_change_needs", "1,2;3;4,5", "string") +
        row("reset_battle_tokenB1C1", "0", "string") + row("vip_bag_expend_rmb", "10,20", "int[]") +
        row("card_transform_filtrate", "141122", "int[]") + row("pvp_life_scale", "2.5", "string") +
        row("skill_battle_q2_level_value", "1.25", "string"))));
    const S_LotteryLevel& lottery = table.GetLotteryLevel();
    // The 0 in "0,15,22" is not kept as a card.
    EXPECT_EQ(lottery.notLotteryCard, (std::set{15, 22}));
    // The middle piece "3" has one number instead of two and is left out, so {4,5} moves up to
    // index 1.
    EXPECT_EQ(lottery.changeNeeds, (std::vector<S_MyPoolChangeNeed>{{1, 2}, {4, 5}}));
    // An index past the end takes the last pair. With no pairs at all the answer is a default one.
    EXPECT_EQ(lottery.get_change_lottery_need(7), (S_MyPoolChangeNeed{4, 5}));
    EXPECT_EQ(S_LotteryLevel().get_change_lottery_need(0), S_MyPoolChangeNeed());
    EXPECT_EQ(lottery.pvpLifeScale, 2.5);
    EXPECT_EQ(table.GetResetBattleToken(1, 1), 0);
    // A loaded 0 is a real value, so a key that the file lacks has to answer -1.
    EXPECT_EQ(table.GetResetBattleToken(1, 2), -1);
    EXPECT_EQ(table.GetVipBagConfig().expendRmb, (std::vector{10, 20}));
    EXPECT_FALSE(table.isCardAbleToTransform(141122));
    EXPECT_TRUE(table.isCardAbleToTransform(141123));
    EXPECT_EQ(table.GetBattlePowerConfig()->skill[2].level, 1.25);
    // No row here sets this time, so 30 is the default.
    EXPECT_EQ(table.GetFriendPushConfig().poolRefreshTime, 30);
}

TEST_F(GlobalConfigTest, PlayersBelongToTheLastPoolOfTheirLevel) {
    const auto pool = [](int number, int least, int greatest) {
        return row(str_n("pool_%d_min_level", number), std::to_string(least), "int") +
               row(str_n("pool_%d_max_level", number), std::to_string(greatest), "int");
    };
    ASSERT_TRUE(
        table.LoadConfig(tableFile(pool(1, 1, 20) + pool(2, 15, 40) + pool(3, 0, 50) + pool(4, 60, 70))));
    const S_FriendPushConfig& push = table.GetFriendPushConfig();
    // Pool 3 starts at level 0 and does not count, nor does pool 4 behind it. That leaves level 41
    // without a pool, though 0 to 50 would cover it.
    EXPECT_EQ(push.pools.size(), 2u);
    EXPECT_EQ(push.belongsToPool[14], 1);
    // Levels 15 to 20 lie in both pools, and the later pool takes them.
    EXPECT_EQ(push.belongsToPool[15], 2);
    EXPECT_EQ(push.belongsToPool[41], 0);
    // The highest level is 120: a pool whose row names a higher one ends there.
    ASSERT_TRUE(table.LoadConfig(tableFile(pool(1, 119, 2'000'000'000))));
    EXPECT_EQ(table.GetFriendPushConfig().belongsToPool[120], 1);
}

TEST(GlobalConfig, PurchasesBeyondThePriceListCostItsLastPrice) {
    const std::vector<int> prices = {20, 40, 60};
    // The second argument is the number of purchases already made, so 0 picks the first price. An
    // empty list costs 0.
    EXPECT_EQ(priceAfter(prices, 0), 20);
    EXPECT_EQ(priceAfter(prices, 2), 60);
    EXPECT_EQ(priceAfter(prices, 2'000'000'000), 60);
    EXPECT_EQ(priceAfter({}, 0), 0);
}
