// Training a card, and drawing names for new players.
#include <gtest/gtest.h>

#include "share/include/NameConfig.h"
#include "share/include/TrainConfig.h"
#include "tests/support/own_tables.h"

using TrainTest = OwnTablesTest;

TEST_F(TrainTest, ATrainedAttributeGrowsByItsShare) {
    // The book's id comes from the global table, not from the training row; 502 returns below as
    // bookId.
    loadGlobal(globalRow("train_attack_item", 502));
    TrainConfig& table = *TrainConfig::GetInstance();
    EXPECT_EQ(table.GetFinalAttr(999, TRAIN_LIFE, 0), 999);
    // Rates of 0 and 100 make the outcome certain, so both kinds of training can be checked
    // without depending on chance.
    ASSERT_TRUE(table.LoadTrainConfig(tableFile(
        "<t level=\"1\" add_life=\"0.1\" add_attack=\"0.2\" add_magic_attack=\"0.3\" need_life_book=\"1\" "
        "need_attack_book=\"2\" need_magic_attack_book=\"3\" normal_rate=\"0\" normal_need_gold=\"100\" "
        "special_rate=\"100\" special_need_token=\"9\"/>")));
    EXPECT_EQ(table.GetFinalAttr(999, TRAIN_LIFE, 1), 1098);  // 1098.9, rounded down
    // Level 2 has no row, so the value comes back unchanged.
    EXPECT_EQ(table.GetFinalAttr(100, TRAIN_ATTACK, 2), 100);
    EXPECT_EQ(table.GetTrainScale(static_cast<e_TrainAttr>(4), 1), 0);

    const S_TrainLevelConfig& level = *table.FindTrainLevelConfig(1);
    S_TrainResult result;
    ASSERT_TRUE(level.BuildTrainResult(TRAIN_NORMAL, TRAIN_ATTACK, result));
    EXPECT_FALSE(result.success);
    EXPECT_EQ(result.gold, 100);
    EXPECT_EQ(result.bookId, 502);
    EXPECT_EQ(result.bookCount, 2);
    ASSERT_TRUE(level.BuildTrainResult(TRAIN_SPECIAL, TRAIN_LIFE, result));
    EXPECT_TRUE(result.success);
    EXPECT_EQ(result.token, 9);
    EXPECT_FALSE(level.BuildTrainResult(static_cast<e_TrainType>(3), TRAIN_LIFE, result));
}

TEST(NameConfig, JoinsPartsToNamesOfAtMost24Bytes) {
    NameConfig names;
    EXPECT_EQ(names.GetCfgName(), "");
    // The last part has 28 bytes, over the limit even on its own, so it must not turn up in a
    // drawn name.
    ASSERT_TRUE(
        names.LoadNameConfig(tableFile("<n type=\"0\" value=\"Ash\"/><n type=\"1\" value=\"Oak\"/>"
                                       "<n type=\"2\" value=\"Elm\"/><n type=\"3\" value=\"Fir\"/>"
                                       "<n type=\"2\" value=\"a-part-of-more-than-24-bytes\"/>")));
    std::set<std::string> drawn;
    // Names are random; 300 draws make it practically certain that the four possible ones appear.
    for (int i = 0; i < 300; ++i)
        drawn.insert(names.GetCfgName());
    // Parts join in the order of types 0, 1, 2, and at most one of them is left out. "Fir", of
    // type 3, is not used.
    EXPECT_EQ(drawn, (std::set<std::string>{"AshOakElm", "OakElm", "AshElm", "AshOak"}));
    // Two parts of 13 bytes make 26, over the limit of 24, so no combination fits.
    ASSERT_TRUE(names.LoadNameConfig(
        tableFile("<n type=\"0\" value=\"thirteen-byte\"/><n type=\"1\" value=\"thirteen-byte\"/>"
                  "<n type=\"2\" value=\"thirteen-byte\"/>")));
    EXPECT_EQ(names.GetCfgName(), "") << "the draws end even when no name fits";
}
