// The tables of levels, VIP, gear, items, new players and the camp war, against values worked out by hand.
#include "engine/base/log.h"
#include "engine/base/text_format.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/VIPConfig.h"
#include "tests/support/table_file.h"

// Feeds hand-written rows to the loaders of the player tables and checks the numbers that come
// out, including those for unknown ids and values outside the range. The tests build their own
// table objects, and a load has to come before the look-ups that depend on it. Several tests load
// a second file into the same object, to show whether old rows stay, are replaced or survive a
// failed load. The log sink is the one thing set outside those objects, so the test that changes
// it also puts it back.
TEST(PlayerTables, LevelsFollowFromExperience) {
    // Numbers the levels from 1 in the order of the list, so the position of a value decides which
    // level it belongs to.
    const auto file = [](std::initializer_list<int> experience) {
        std::string rows;
        int level = 0;
        for (const int exp : experience)
            rows += engine::formatText(
                R"(<level level="%d" levelup_exp="%d" leader="1" bag="2" power="3" friend="4"
                add_strength="0" add_agile="0" add_wisdom="0"/>)",
                ++level, exp);
        return tableFile(rows);
    };
    PlayerLevelConfig levels;
    // Without any levels loaded the answer is 0, not level 1.
    EXPECT_EQ(levels.GetPlayerLevel(5), 0);
    ASSERT_TRUE(levels.InitPlayerLevelConfig(file({100, 200, 0})));
    // Level 1 takes 100 to leave and level 2 another 200, so level 3 starts at 300. Its own cost
    // of 0 ends the table, and 5000 stays at level 3.
    for (const auto& [exp, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 3}, {5000, 3}})
        EXPECT_EQ(levels.GetPlayerLevel(exp), level) << exp;
    EXPECT_EQ(levels.GetLevelMaxExp(2), 200);
    // Experience inside the current level: 150 less the 100 spent on level 1 is 50.
    EXPECT_EQ(levels.GetLevelCurExp(150), 50);
    // The total from the start, 100 + 200, whereas GetLevelMaxExp gives the cost of one level
    // alone.
    EXPECT_EQ(levels.LevelToExp(3), 300);
    EXPECT_EQ(levels.GetLevelUpBag(9), 0);

    // A plain running sum in int would fail here: INT_MAX + INT_MIN is -1, and adding INT_MIN once
    // more leaves the range of int.
    ASSERT_TRUE(levels.InitPlayerLevelConfig(file({INT_MAX, INT_MIN, INT_MIN, INT_MIN})));
    EXPECT_EQ(levels.GetLevelMaxExp(4), 0) << "no level takes experience away";
}

TEST(PlayerTables, VipParametersHoldUntilTheNextOne) {
    VIPConfig vip;
    ASSERT_TRUE(vip.LoadVIPConfig(tableFile(R"(<a>
        <r key="vip_level_info" vip_level="1" vip_needexp="10" vip_privilege_id="1,4"/>
        <r key="vip_level_info" vip_level="4" vip_needexp="90" vip_privilege_id="4,8"/>
        <r key="vip_privilege" id="4" vip_level="1" param="2"/><r key="vip_privilege" id="4" vip_level="5" param="6"/>
        <r key="vip_privilege" id="1" vip_level="1" param="150"/><r key="vip_privilege" id="8" vip_level="6" param="1"/></a>
        <b><l><d key="one"/><d key="two"/></l><l/></b>)")));
    EXPECT_EQ(vip.GetLevel(9), 0);
    EXPECT_EQ(vip.GetLevel(90), 4);
    // Experience 90 gives VIP level 4. Privilege 4 has parameters for levels 1 and 5, so level 4
    // still has the 2 of level 1.
    EXPECT_EQ(vip.GetVipAddBuyPowerCount(90), 2);
    EXPECT_EQ(vip.GetVipAddBuyPowerCount(0), 0);
    EXPECT_EQ(vip.GetPrivilegeParam(4, 7), 6);
    // Level 101 gets -1 and does not go on with the 6 of level 5.
    EXPECT_EQ(vip.GetPrivilegeParam(4, 101), -1);
    EXPECT_EQ(vip.GetFieldResetCount(90, 0), -1);
    // The parameter is a percentage: 150 becomes the factor 1.5.
    EXPECT_EQ(vip.GetVipGiveExpTime(10), 1.5f);
    // The answer comes from the level rows, where level 4 is the first to list privilege 8. The
    // parameter row of that privilege names level 6.
    EXPECT_EQ(vip.GetPrivilegeNeedVipLevel(8), 4);
    // Descriptions carry no id. The first list, with its two entries, answers for privilege 1.
    EXPECT_EQ(vip.GetPrivilegeDescript(1).size(), 2u);
    EXPECT_TRUE(vip.GetPrivilegeDescript(9).empty());
}

TEST(PlayerTables, EquipmentGrowsWithItsExperience) {
    EquipConfig table;
    // The element stays open here so that the loop can append the attributes. The closing "/>" is
    // added when the file is made.
    std::string row =
        R"(<e ID="7" quality="2" extra_exp="0" name="Axe" sell_gold="20" icon="a.png" desc="" source=""
        upgradeFor="" skill_id="5,0,x" type="1" mutex_num="0")";
    for (const char* name : {"strength", "agile", "wisdom", "attack", "advance", "attackspeed", "life",
                             "defend", "magic_attack", "magic_defend", "hp_recover"})
        row += engine::formatText(R"( %s="10" %s_growth="1.5")", name, name);
    ASSERT_TRUE(table.LoadEquipConfig(tableFile(row + "/>")));
    ASSERT_TRUE(table.LoadEquipLevelConfig(tableFile(
        R"(<l lv="1" base_up_exp="100"/><l lv="2" base_up_exp="300"/><l lv="3" base_up_exp="600"/>)")));
    ASSERT_TRUE(table.LoadEquipQualityCfg(
        tableFile(R"(<q Quality="2" Maxlevel="3" EvolveExpBase="40" EvolveCostBase="5" composecost="9"/>)")));
    // The base_up_exp values are totals, not steps: 100 ends level 1 and 300 ends level 2. Quality
    // 2 allows at most level 3, so 5000 goes no higher.
    for (const auto& [exp, level] : {std::pair(0, 1), {100, 2}, {299, 2}, {600, 3}, {5000, 3}})
        EXPECT_EQ(table.GetLevel(exp, 7), level) << exp;
    EXPECT_EQ(table.GetLevel(5000, 8), 0);
    // Level 3 begins where level 2 ends, at a total of 300.
    EXPECT_EQ(table.GetLevelNeedExp(3), 300);
    EXPECT_EQ(table.GetLevelNeedExp(10), -1);
    // Growth counts from the second level on: 10 + 1.5 * 2 = 13.
    EXPECT_EQ(table.GetStrength(7, 3), 13);
    EXPECT_EQ(table.GetStrength(8, 3), -1);
    // The gear row names quality 2, and the quality table supplies the 40.
    EXPECT_EQ(table.GetEvolveExpBase(7), 40);
    // A part that is not a number becomes 0 and keeps its place, so the list still has three
    // entries.
    EXPECT_EQ(table.FindEquipConfig(7)->skills, (std::vector<int>{5, 0, 0}));
    for (int load = 0; load < 2; ++load)
        ASSERT_TRUE(table.LoadEquipGlobal(tableFile(R"(<g key="EquipBagBuyNeedToken" value="10,20,50"/>)")));
    // The index starts at 0. Both 7 and -1 cost the last price, 50.
    for (const auto& [times, token] : {std::pair(0, 10), {2, 50}, {7, 50}, {-1, 50}})
        EXPECT_EQ(table.GetBuyEquipBagNeedToken(times), token) << times;
}

TEST(PlayerTables, BadRowsLeaveTheOldOnes) {
    CItemConfig items;
    // An unknown element is passed over when an item row follows, but a file with nothing except
    // unknown elements fails below.
    EXPECT_TRUE(items.LoadItemConfig(tableFile(R"(<skip/><item type="2" id="7"/>)")));
    EXPECT_FALSE(items.LoadItemConfig(tableFile(R"(<item type="1" id="8" icon="" name="" source=""/>)")));
    EXPECT_FALSE(items.LoadItemConfig(tableFile("<other/>")));
    EXPECT_TRUE(items.FindItemConfigByID(7)->isCardPiece());
    EXPECT_FALSE(items.FindItemConfigByID(8));
    InitialPlayerConfig player;
    // These attributes go on the root element, as the second argument of tableFile.
    const std::string root = R"(level="1" power="100" gold="5" bag="40" leader="10" rmb="3")";
    std::string complaint;
    engine::setLogSink([&](engine::LogLevel, std::string_view line) { complaint = line; });
    // The item with count 0 is dropped with a complaint and the load still succeeds. Item 5 names
    // no count and is kept, and loading twice must not list it twice.
    for (int load = 0; load < 2; ++load)
        EXPECT_TRUE(player.LoadInitialPlayerConfig(tableFile(
            R"(<item id="4" count="0"/><item id="5"/><card id="9" level="2" skill_levels="1,1,2"/>)", root)));
    // The sink refers to the local string, so it has to be removed before that string ends. A
    // later log line would otherwise write to a dead object.
    engine::setLogSink({});
    EXPECT_EQ(complaint, "initial player config error: item [4] count [0]!");
    EXPECT_EQ(player.GetItems().size(), 1u);
    EXPECT_EQ(player.GetCards()[0].skillLevels.size(), 3u);
    // Unlike an item with count 0, negative experience on a piece of gear refuses the whole file.
    EXPECT_FALSE(
        player.LoadInitialPlayerConfig(tableFile(R"(<init_equip id="1" count="1" exp="-1"/>)", root)));
    AncientRuinsConfig war;
    EXPECT_FALSE(war.LoadAncientRuinsConfig(
        tableFile(R"(<r key="level_limit" value="9"/><r key="season_start_date" value=""/>)")));
    // The row with 9 comes before the bad date, so values must not reach the table until the whole
    // file has passed.
    EXPECT_EQ(war.level_limit, 0);
    ASSERT_TRUE(war.LoadAncientRuinsConfig(tableFile(
        R"(<r key="win_honor" power="1" value="5"/><r key="win_honor" power="1" value="6"/><r key="win_honor" power="2" value="7"/>)")));
    ASSERT_TRUE(war.LoadAncientRuinsConfig(tableFile(R"(<r key="win_honor" power="1" value="8"/>)")));
    // Files merge by power: the last one replaces the entry of 1 and leaves the 7 of 2.
    EXPECT_EQ(war.win_honor, (std::map<int, int>{{1, 8}, {2, 7}})) << "the newer file counts";
}
