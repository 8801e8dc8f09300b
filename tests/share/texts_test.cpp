// Texts, resource names, and the small helpers that tables and server share.
#include "engine/base/clock.h"
#include "share/include/LocaleConfig.h"
#include "share/include/VaskUtility.h"
#include "share/include/client_res_config.h"
#include "tests/support/table_file.h"

TEST(Texts, ABadFileLeavesTheOldTexts) {
    LocaleConfig& texts = *LocaleConfig::GetInstance();
    // The instance is shared through GetInstance, so texts loaded by earlier tests are cleared
    // first; a lookup then gives an empty text.
    texts.cleanConfig();
    EXPECT_EQ(LocalizedText("ok"), "");
    // A repeated key is no error: the later row wins, so "ok" becomes "Fine". An empty value is
    // accepted too.
    EXPECT_TRUE(texts.LoadConfig(
        tableFile(R"(<t key="ok" value="OK"/><t key="ok" value="Fine"/><t key="none" value=""/>)")));
    EXPECT_EQ(LocalizedText("ok"), "Fine");
    EXPECT_EQ(LocalizedText("absent"), "");
    // Neither a malformed file nor a missing one may touch the texts already loaded.
    EXPECT_FALSE(texts.LoadConfig(tableFile("<t key=")));
    EXPECT_FALSE(texts.LoadConfig("nowhere.xml"));
    EXPECT_EQ(LocalizedText("ok"), "Fine");
    LocaleConfig::ReleaseInstance();
}

TEST(Texts, ResourceKeysAreSeenByTheirOwnTypeOnly) {
    client_res_config table;
    ASSERT_TRUE(table.LoadConfig(tableFile(R"(<r key="a" value="x,y,z"/><r key="b" value="12abc" type="int"/>
        <r key="c" value="1,2,,4" type="int[]"/><r key="d" value="0.5" type="float"/>)")));
    EXPECT_EQ(table.FindByKey("a"), "x,y,z");
    // Only index 1 yields a piece. Indexes 3 and -1 lie outside the three pieces 0 to 2 and add
    // empty texts, so the sum is "y".
    EXPECT_EQ(table.FindByKey("a", 1) + table.FindByKey("a", 3) + table.FindByKey("a", -1), "y");
    EXPECT_EQ(table.FindByKeyAsInt("b"), 12);
    EXPECT_EQ(table.FindByKey("b"), "");
    EXPECT_EQ(table.FindByKeyAsInts("c"), (std::vector<int>{1, 2, 0, 4}));
    EXPECT_EQ(table.FindByKeyAsFloat("d"), 0.5f);
}

TEST(Texts, HelpersOfTheServerAndTheTables) {
    EXPECT_EQ(StringReplace("aaa", "a", "aa"), "aaaaaa");
    // 123456 gives its last three digits, but 2345 gives 0 and not 345, so the remainder by 1000
    // is not the whole rule.
    for (const auto& [id, type] : {std::pair(123456, 456), {2345, 0}, {100, 0}, {1001, 1}, {-5, 0}})
        EXPECT_EQ(GetHeroType(id), type) << id;
    // tm_mon counts from 0 and tm_year from 1900, so this is 1 March 2014, 03:00.
    const std::int64_t night = engine::momentOf({.tm_hour = 3, .tm_mday = 1, .tm_mon = 2, .tm_year = 114});
    // With days starting at 5, 03:00 still belongs to 28 February; starting at 3, that very hour
    // opens the new day.
    EXPECT_EQ(GetDayNumber(night, 5), 20140228);
    EXPECT_EQ(GetDayNumber(night, 3), 20140301);
    EXPECT_EQ(FormatTime("from 2014.03.01 03:00 on"), night);
    EXPECT_EQ(FormatTime("soon"), -1);
    // Reversed bounds give back the first argument.
    EXPECT_EQ(RandValueBetween(7, 3), 7);
    EXPECT_EQ(DrawInClosedInterval(1, 0), 1);
    std::string signature;
    EXPECT_TRUE(MakeReceiptDataSignature(R"({"signature" = "ab"; "purchase-info" = " cd";})", signature));
    EXPECT_EQ(signature, "ab&cd");
}
