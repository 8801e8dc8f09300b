// The tables of events, rewards, recipes, exchanges, sharing and prices, against values worked out by hand.
#include "engine/base/text_format.h"
#include "share/include/Activity.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/ExchangeConfig.h"
#include "share/include/FriendGift.h"
#include "share/include/LeagureRewardConfig.h"
#include "share/include/Lotterry10RewardConfig.h"
#include "share/include/MaterialPrice.h"
#include "share/include/SocialConfig.h"
#include "share/include/TujianPlusConfig.h"
#include "share/include/VaskUtility.h"
#include "tests/support/table_file.h"

// Checks how the reward and price tables choose a row, split lists of pairs and deal with repeated
// or broken rows. Small lambdas write the rows and leave open the few values that a test varies.
// Loading a changed file into the same object then shows which row counts. Most tables here take
// the newer row, while the sharing table keeps the earlier one. After a refused file the tests
// look again at the old answers, or check that the new id is absent.
TEST(Activities, HaveTimesAndTiers) {
    // The rest argument carries the consume section, so passing an empty string gives a file
    // without it. The two daily hot spring windows run from 12 to 13 and from 18 to 19 o'clock.
    const auto file = [](std::string_view tiers, std::string_view rest) {
        return tableFile(engine::formatText(
            R"(<power><act_power fir_time_min="12" fir_time_max="13" sec_time_min="18" sec_time_max="19"
                add_power_max="30"/></power>
            <first_recharge><frecharge begin_time="2030.01.02 03:04"/></first_recharge>
            <recharge_single begin_time="2030.01.01 00:00" end_time="2030.02.01 00:00">%s</recharge_single>%s)",
            tiers, rest));
    };
    // The card list has an empty piece and a piece without a count on purpose. Both are skipped,
    // which leaves card 1001 with count 2.
    const auto tier = [](int price, int gold) {
        return engine::formatText(R"(<sinrecharge price="%d" gold="%d" token="0" count="1" card="1001,2;;1002"
            equip="7,1" item="5,3;6,4" desc="100% yours"/>)",
                                  price, gold);
    };
    const std::string consume =
        R"(<act_consume begin_time="2030.01.01 00:00" end_time="2030.02.01 00:00">
        <consume total="500" gold="9" token="0" desc="" card="" equip="" item=""/></act_consume>)";
    CActivity table;
    ASSERT_TRUE(table.LoadActivity(file(tier(60, 1) + tier(300, 1) + tier(980, 1), consume)));
    // The tier with the greatest price not above the payment counts: 500 falls to 300 and 980
    // matches itself. With 59 there is no tier, and the null pointer is turned into 0 for the
    // comparison.
    for (const auto& [price, found] : {std::pair(500, 300), {980, 980}, {59, 0}})
        EXPECT_EQ(table.GetSingleRechargeByPrice(price) ? table.GetSingleRechargeByPrice(price)->price : 0,
                  found);
    const S_SingleRecharge& first = table.GetSingleRechargeInfo().tiers.at(60);
    EXPECT_EQ(first.cards, (std::map<int, int>{{1001, 2}}));
    EXPECT_EQ(first.items.size(), 2u);
    EXPECT_EQ(table.GetConsumeToken(500)->gold, 9);
    // The consume tiers need the exact total. 501 does not fall back to 500 as a recharge price
    // would.
    EXPECT_EQ(table.GetConsumeToken(501), nullptr);
    // Both sides go through FormatTime, so the comparison does not depend on how it treats the
    // time zone.
    EXPECT_EQ(table.GetDoubleRechargeBeginTime(), FormatTime("2030.01.02 03:04"));
    EXPECT_TRUE(table.IsSingleRechargeActivity(FormatTime("2030.01.15 00:00")));
    // One minute after the end time the event is over.
    EXPECT_FALSE(table.IsSingleRechargeActivity(FormatTime("2030.02.01 00:01")));
    // The wait runs to the start of the next window and is 0 inside one. From 10:30 to 12:00 it is
    // 90 minutes, from 15:00 to 18:00 it is 180, and from 20:00 to noon of the next day it is 16
    // hours, or 960 minutes. The function answers in seconds, hence the factor 60.
    for (const auto& [clock, minutes] :
         {std::pair("10:30", 90), {"12:59", 0}, {"15:00", 180}, {"20:00", 960}})
        EXPECT_EQ(table.GetNextHotSpringTime(FormatTime("2030.01.15 " + std::string(clock))), minutes * 60)
            << clock;

    // Without the consume section the load fails, although its recharge tier could be read. The
    // gold of 5 must not show afterwards.
    EXPECT_FALSE(table.LoadActivity(file(tier(60, 5), "")));
    EXPECT_EQ(table.GetSingleRechargeByPrice(60)->gold, 1) << "a bad file leaves the old tiers";
    EXPECT_TRUE(table.LoadActivity(file(tier(60, 5), consume)));
    EXPECT_EQ(table.GetSingleRechargeByPrice(60)->gold, 5) << "the new file wins";
}

TEST(LeagueRewards, HoldItemsAndEquipment) {
    // The blue list contains a 0 on purpose, which the loader drops, leaving ids 3001 and 3002.
    const auto row = [](int round, std::string_view items) {
        return tableFile(
            engine::formatText(R"(<r round="%d" gold="1" token="2" item="%s" equip_blue="3001,0,3002"
            equip_purple="" equip_orange="" equip_purple_path="" equip_orange_path="" equip_blue_count="4"
            equip_purple_count="0" equip_orange_count="0" equip_purple_path_count="0" equip_orange_path_count="0"/>)",
                               round, items));
    };
    CLeagureRewardConfig table;
    ASSERT_TRUE(table.LoadLeagureReward(row(1, "1001,2;1002,5")));
    EXPECT_EQ(table.GetLeagureReward(1)->items[1].count, 5);
    EXPECT_EQ(table.GetLeagureReward(1)->blue.ids, (std::vector{3001, 3002}));
    // A piece must have exactly two numbers. One too few or one too many refuses the file, where
    // the event table above merely skips a short piece.
    for (const char* bad : {"1001,2;1002", "1001,2,3"})
        EXPECT_FALSE(table.LoadLeagureReward(row(2, bad))) << bad;
    EXPECT_EQ(table.GetLeagureReward(2), nullptr);
    ASSERT_TRUE(table.LoadLeagureTime(tableFile(R"(<r round="6" hour="20"/>)")));
    // Round 7 is refused while round 6 is accepted, and the time of round 6 is still there
    // afterwards.
    EXPECT_FALSE(table.LoadLeagureTime(tableFile(R"(<r round="7" hour="20"/>)")));
    // The hour is given back as seconds since midnight: 20 * 3600 = 72000.
    EXPECT_EQ(table.GetLeagureTimeByRound(6), 72000);
}

TEST(EquipCompose, ListsEachRecipeOnce) {
    // Components 2 to 5 have amount 0 and need neither id nor type. The used ones stand first and
    // last, so a reader that stopped at the first 0 would lose component 6.
    const auto recipe = [](int id) {
        return engine::formatText(
            R"(<r compose_id="%d" component1_amount="2" component1_id="7" component1_type="1"
            component2_amount="0" component3_amount="0" component4_amount="0" component5_amount="0"
            component6_amount="3" component6_id="8" component6_type="2"/>)",
            id);
    };
    EquipComposeConfig table;
    // Recipe 9999 comes twice in the file and the file is loaded twice, yet each list below must
    // name its id once.
    for (int load = 0; load < 2; ++load)
        ASSERT_TRUE(table.LoadConfig(tableFile(recipe(9999) + recipe(10000) + recipe(9999))));
    EXPECT_EQ(table.getComposableAllId(), std::vector{9999});
    // The two ids lie on either side of a border: 9999 is listed as composable and 10000 as a
    // blueprint.
    EXPECT_EQ(table.getBluePrintAllId(), std::vector{10000});
    EXPECT_EQ(table.GetComposeByID(10000)->units.size(), 2u);
    EXPECT_EQ(table.GetComposeByID(1), nullptr);
    // Amounts are added up, 2 + 3, instead of counting the two components.
    EXPECT_EQ(table.GetMatiralsNum(9999), 5);
    EXPECT_EQ(table.GetMatiralBluePrint(9999).count, 2);
    // The components are the same as those of 9999, but a recipe from the blueprint list reports
    // no blueprint among its materials.
    EXPECT_EQ(table.GetMatiralBluePrint(10000).count, 0);
    // The row lacks the other component amounts, so the file is refused and recipe 5 must not
    // appear.
    EXPECT_FALSE(table.LoadConfig(tableFile(R"(<r compose_id="5" component1_amount="0"/>)")));
    EXPECT_EQ(table.GetComposeByID(5), nullptr);
}

TEST(ExchangeConfig, TakesCardsForACard) {
    ExchangeConfig table;
    for (int load = 0; load < 2; ++load)
        ASSERT_TRUE(table.LoadExchangeConfig(
            tableFile(R"(<r ex_id="1"><c type="2" configid="5" num="3"/><c type="1" configid="6" num="1"/>
            <c type="3" configid="9" num="1"/><c type="1" configid="7" num="1"/></r>)")));
    // The last element is the card that the player receives. Of the three before it just one
    // remains as a material, and the second load must not add it again.
    EXPECT_EQ(table.GetExchangeById(1).result.configId, 7);
    EXPECT_EQ(table.GetExchangeById(1).materials.size(), 1u);
    EXPECT_EQ(table.GetMatiralsNum(1), 1);
    // An unknown id gives an exchange whose exId is 0, while the number of materials is -1, so it
    // differs from an exchange that needs none.
    EXPECT_EQ(table.GetExchangeById(2).exId, 0);
    EXPECT_EQ(table.GetMatiralsNum(2), -1);
}

TEST(SocialConfig, OffersSomeEvents) {
    // The "%s" passed as an argument lands in default_text, so the stored text still has a
    // placeholder after formatting.
    const auto row = [](int event, std::string_view values, int offset) {
        return engine::formatText(R"(<r event_type="%d" frequence_type="0" trigger_value="%s"
            default_text="I got %s!" frequence_offset="%d"/>)",
                                  event, values, "%s", offset);
    };
    SocialConfig table;
    // Event 1 has two rows and the first one counts, so 9 does not trigger. The -1 inside the
    // first list does not trigger either.
    ASSERT_TRUE(table.LoadSocialconfig(
        tableFile(row(1, "5,-1,7", 0) + row(1, "9", 0) + row(2, "", 0) + row(3, "0", 3600))));
    for (const auto& [type, value, triggers] : {std::tuple(kSharePlayerLevel, 7, true),
                                                {kSharePlayerLevel, -1, false},
                                                {kSharePlayerLevel, 9, false},
                                                {kShareProgress, 0, true},
                                                {kShareEquipUpgrade, 0, false}})
        EXPECT_EQ(table.isPullTheTrigger(type, value), triggers) << type << ' ' << value;
    EXPECT_EQ(table.getDefaultTextByEvent(kSharePlayerLevel), "I got %s!");
    // A file without rows is refused, and the offset of the earlier load stays.
    EXPECT_FALSE(table.LoadSocialconfig(tableFile("")));
    EXPECT_EQ(table.getLoginOffset(), 3600);
    // The later file names 60 for the same event, but the 3600 loaded first remains. Do not expect
    // the newer row to win in this table.
    ASSERT_TRUE(table.LoadSocialconfig(tableFile(row(3, "0", 60))));
    EXPECT_EQ(table.getLoginOffset(), 3600);
    // Without any rows the offset is one day in seconds.
    EXPECT_EQ(SocialConfig().getLoginOffset(), 86400);
}

TEST(SmallTables, TakeTheNewerRow) {
    FriendGift gifts;
    CMaterialPrice prices;
    TujianPlusConfig album;
    Lotterry10RewardConfig rewards;
    // The second pass loads the same keys with the value 2. The checks below want that value and a
    // single row, so a load has to overwrite and not append.
    for (const int value : {1, 2}) {
        // The row itself is the format text, so it needs exactly one %d.
        const auto file = [value](std::string_view row) { return tableFile(engine::formatText(row, value)); };
        ASSERT_TRUE(gifts.LoadFriendGift(file(R"(<g id="4" type="2" count="%d" quality="3"/>)")));
        ASSERT_TRUE(prices.LoadMaterialPriceConfig(file(R"(<p item="4" price="%d"/>)")));
        ASSERT_TRUE(album.LoadTujianPlusConfig(
            file(R"(<t quality="2" card_type="1" life_plus="%d" gongsu_plus="0" fashang_plus="0"/>)")));
        ASSERT_TRUE(rewards.LoadLotterry10Reward(file(R"(<r id="1" type="2" count="%d"/>)")));
    }
    // This row has no quality, so it is refused and the list of gifts still has one entry.
    EXPECT_FALSE(gifts.LoadFriendGift(tableFile(R"(<g id="5" type="2" count="1"/>)")));
    EXPECT_EQ(gifts.getAllGift().size(), 1u);
    EXPECT_EQ(gifts.FindFriendGift(4)->count, 2);
    EXPECT_EQ(prices.GetMaterialPrice(4), 2);
    EXPECT_EQ(prices.GetMaterialPrice(5), 0);
    EXPECT_EQ(album.FindTujianPlusConfig(2, 1)->life_plus, 2);
    // The key is quality first and card type second, so swapping them finds nothing. GetTujianPlus
    // gives an entry of zeros for the same pair, where the Find method returns a null pointer.
    EXPECT_EQ(album.FindTujianPlusConfig(1, 2), nullptr);
    EXPECT_EQ(album.GetTujianPlus(1, 2).life_plus, 0);
    EXPECT_EQ(rewards.getReward().size(), 1u);
}
