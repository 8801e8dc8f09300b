// The server's tables and settings, compared with values worked out by hand.
#include <cstdlib>

#include "share/include/GameConfig.h"
#include "share/include/LbsConfig.h"
#include "share/include/LotteryConfig.h"
#include "share/include/PvpConfig.h"
#include "share/include/TowerConfig.h"
#include "share/include/VaskUtility.h"
#include "tests/support/table_file.h"

// Checks the server's step tables, player ratings and seasons, random draws, tower teams, folders
// and start-up settings. The tables are loaded from files written on the spot and asked for values
// on both sides of their limits. Where a draw is random, the rows are chosen so that the tested
// result is certain, or the test checks just the number and the difference of what was drawn.
// Environment variables belong to the whole process, so the tests that set them also remove them
// at their end.
TEST(OrderedKeyValues, AnswerByStep) {
    OrderedKeyValues steps;
    // Without steps the answer is 0, the same as for a number below the first key.
    EXPECT_EQ(steps.BiggestMatch(5), 0);
    for (const auto& [key, value] : {std::pair(1, 10), {4, 8}, {11, 5}})
        EXPECT_TRUE(steps.AddKeyValue(key, value));
    // Keys have to arrive in rising order: 3 after 11 is refused and changes nothing.
    EXPECT_FALSE(steps.AddKeyValue(3, 99));
    // The greatest key not above the number decides, so 7 takes the value of key 4, which is 8.
    for (const auto& [x, value] : {std::pair(0, 0), {1, 10}, {7, 8}, {100, 5}})
        EXPECT_EQ(steps.BiggestMatch(x), value) << x;
    // Repeating the last key is allowed and replaces its value.
    EXPECT_TRUE(steps.AddKeyValue(11, 6));
    EXPECT_EQ(steps.BiggestMatch(11), 6);
}

TEST(PvpConfig, RatesAndPays) {
    const std::string file = tableFile(
        R"(<r key="need_item_id" value="31"/><r key="k" value="32"/><r key="mode" value="0"/>
        <r key="season_start_date" value="2030.01.01 00:00"/><r key="pvp_season" value="7"/>
        <r key="pvp_award_base" value="100"/><r key="pvp_award_k1" value="2"/><r key="pvp_award_k_r" value="0.5"/>
        <r key="pvp_award_k_win" value="1.5"/><r key="pvp_award_k_lose" value="0.25"/>
        <r key="pvp_award_k_a" value="2"/><r key="pvp_award_k_b" value="0.5"/><r key="pvp_award_k_c" value="1.5"/>
        <r key="pvp_award_blue_rate" value="10000"/><r key="need_token_count_fill_pvpsword" value="20"/>
        <r key="sword_token_add" rank="2" count="5"/><r key="sword_token_add" rank="1" count="9"/><r odd="1"/>)");
    PvpConfig client;
    ASSERT_TRUE(client.LoadPvpConfigClient(file));
    EXPECT_EQ(client.need_item_id, 31);
    // The client's loader reads the same file but leaves k at 0, although the file says 32.
    EXPECT_EQ(client.k, 0);

    PvpConfig table;
    ASSERT_TRUE(table.LoadPvpConfig(file));
    // Between equals a victory brings 16 points. A defeat costs 8, but nothing with 500 points or fewer. For
    // a player who is 400 points ahead, a victory brings only 32 / 11, rounded up to 3.
    for (const auto& [own, other, win, factor, rating] : {std::tuple(1000, 1000, true, 1.0f, 1016),
                                                          {1000, 1000, false, 1.0f, 992},
                                                          {400, 400, false, 1.0f, 400},
                                                          {1000, 1000, true, 1.5f, 1024},
                                                          {1400, 1000, true, 1.0f, 1403},
                                                          {1400, 1000, false, 1.0f, 1385}})
        EXPECT_EQ(table.GetRankValueAdjust(own, other, win, factor), rating) << own << ' ' << win;
    table.mode = 1;
    table.k = 3;
    // The gain is raised to 2 first and then multiplied by the factor 2, which makes 4.
    EXPECT_EQ(table.GetRankValueAdjust(1400, 1000, true, 2.0f), 1404) << "a win brings at least 2";

    // The 20 is 10 * pvp_award_k1 and the 2.5 is 5 * pvp_award_k_r. The win factor 1.5 multiplies
    // the whole sum, and the fraction is cut off.
    EXPECT_EQ(table.GetGiveGold(10, true, 5), 183);  // (100 + 20 + 2.5) * 1.5 = 183.75
    EXPECT_EQ(table.GetGiveGold(10, false, 5), 30);  // 30.625, rounded down
    // The 4 is 16 to the power of pvp_award_k_b, 0.5, so the sum is 25.5 and loses its fraction.
    EXPECT_EQ(table.GetSeasonAward(3, 16), 25);      // 3 * 2 * 4 + 1.5
    EXPECT_EQ(table.GetFillSwordNeedToken(1), 20);
    // The step of rank 2 adds 5 to the base of 20. The row of rank 1 comes after it in the file
    // and does not count, or rank 1 above would cost 29.
    EXPECT_EQ(table.GetFillSwordNeedToken(3), 25);
    // Blue has a rate of 10000 and has to drop on every run. Purple has no rate in the file and
    // must not.
    EXPECT_TRUE(table.IfDropPvpCard(ECQ_BLUE));
    EXPECT_FALSE(table.IfDropPvpCard(ECQ_PURPLE));

    const std::int64_t start = FormatTime("2030.01.01 00:00"), week = 7 * 86400;
    // Season 0 covers the time before the start as well as the first 7 days. The number changes
    // exactly at start + week, not a second earlier.
    for (const auto& [time, season] : {std::pair(start - 1, 0), {start + week - 1, 0}, {start + week, 1}})
        EXPECT_EQ(table.GetSeason(time), season);
    // A season length of 0 gives season 0 instead of a division by zero.
    EXPECT_EQ(PvpConfig::GetSeasonNum(start, start + week, 0), 0);
    EXPECT_EQ(table.GetNextSeasonLeftSeconds(start + week + 10), week - 10);
}

TEST(PvpConfig, NeedsTheFirstDayOfItsSeasons) {
    const std::string noDate = tableFile(R"(<r key="season_start_date" value=""/>)");
    PvpConfig table;
    // Removed first, so that a value set outside the test cannot supply the date.
    unsetenv("vask_season_start_date");
    EXPECT_FALSE(table.LoadPvpConfig(noDate));
    // A date that cannot be read fails the load, just as an empty one does without the variable.
    EXPECT_FALSE(table.LoadPvpConfig(tableFile(R"(<r key="season_start_date" value="soon"/>)")));
    setenv("vask_season_start_date", "2030.01.01 00:00", 1);
    EXPECT_TRUE(table.LoadPvpConfig(noDate));
    // The file has no pvp_season row, so 3 is the default length.
    EXPECT_EQ(table.pvp_season, 3);
    unsetenv("vask_season_start_date");
}

TEST(LotteryConfig, DrawsByWeight) {
    CLotteryConfig table;
    // Type 1 has a pool with a real rate beside the one marked -1. Type 2 has just the marked
    // pool, which serves as its default.
    const std::string dates = tableFile(R"(<r lottery_type="1" lottery_pool_id="10" rate="50"/>
        <r lottery_type="1" lottery_pool_id="11" rate="-1"/><r lottery_type="2" lottery_pool_id="11" rate="-1"/>)");
    const std::string pools = tableFile(R"(<r pools_id="10" itemtype="3" itemid="7" rate="1"/>
        <r pools_id="10" itemtype="0" itemid="8" rate="0"/><r pools_id="11" itemtype="0" itemid="5" rate="4"/>)");
    for (int load = 0; load < 2; ++load)
        ASSERT_TRUE(table.LoadLotteryConfig(dates, pools));
    // One draw would prove little. Over 50 draws, an item of weight 0 or the default pool turning
    // up for type 1 would most likely be seen.
    for (int draw = 0; draw < 50; ++draw) {
        int id = 0;
        EXPECT_EQ(table.GetCardOrItemByLottery(1, id), 3);
        EXPECT_EQ(id, 7);
        EXPECT_EQ(table.GetCardOrItemByLottery(2, id), 0) << "the default pool";
        EXPECT_EQ(id, 5);
        // A type without any pools gives -1, which differs from item type 0.
        EXPECT_EQ(table.GetCardOrItemByLottery(3, id), -1);
    }
    // The first card is looked up by order and not by weight, so item 8 counts although its rate
    // is 0.
    EXPECT_EQ(table.GetFirstCardId(*table.FindLotteryByType(1)), 8);
    EXPECT_EQ(table.GetFirstEquipId(*table.FindLotteryByType(2)), 0);
}

TEST(LbsConfig, DrawsFromDifferentPlaces) {
    LbsConfig table;
    std::string rows;
    // The passes load 0, 1, 2 and 3 battle rows, and at most two places are drawn. The "other" row
    // is there each time and must not be drawn, but it lets the first load succeed.
    for (const std::size_t count : {0, 1, 2, 2}) {
        ASSERT_TRUE(table.LoadLbsConfig(tableFile(R"(<r key="other" battle_id="9"/>)" + rows)));
        std::vector<int> drawn = table.GetRandomLBSBID();
        EXPECT_EQ(drawn.size(), count);
        EXPECT_TRUE(drawn.size() < 2 || drawn[0] != drawn[1]);
        // The length of the text so far serves as the battle id. It grows with each pass, so no id
        // repeats.
        rows += R"(<r key="PVEBattle" battle_id=")" + std::to_string(rows.size()) + "\"/>";
    }
    EXPECT_FALSE(table.LoadLbsConfig(tableFile("")));
}

TEST(ServerTables, TeamsAndFolders) {
    TowerConfig tower;
    EXPECT_EQ(tower.GetRandTowerTeam(3), nullptr);
    ASSERT_TRUE(tower.LoadTowerConfig(tableFile(
        R"(<t id="7" pos_2="1001" pos_9="1002"/><t id="8"/><t pos_1="5"/><t id="9" pos_1="1"/><t id="10" pos_1="1"/>)")));
    // Five rows leave three teams: number 8 has no members, and the third row has no id.
    EXPECT_EQ(tower.GetTeamCount(), 3);
    // Positions count from 1 in the file and from 0 in the array, and unnamed ones hold 0.
    EXPECT_EQ(tower.GetTowerTeam(0)->members, (std::array{0, 1001, 0, 0, 0, 0, 0, 0, 1002}));
    // A negative argument does not fail but gives the first team.
    EXPECT_EQ(tower.GetRandTowerTeam(-1)->id, 7);
    EXPECT_EQ(tower.GetTowerTeam(3), nullptr);
    DirectoryConfig folders;
    ASSERT_TRUE(folders.LoadDirectoryConfig(tableFile(
        R"(<dic d_key="a" d_value="first"/><dic d_key="a" d_value="second"/><x d_key="b" d_value="c"/>)")));
    // The first of two rows with the same key counts, unlike in many of the other tables. The
    // element x is not read at all.
    EXPECT_STREQ(folders.FindSpecialDirectoies("a"), "first");
    EXPECT_EQ(folders.FindSpecialDirectoies("b"), nullptr);
}

TEST(GameConfig, EnvironmentFillsWhatIsEmpty) {
    // Writes the same path each time, so a load has to follow its own write before the next call
    // replaces the file.
    const auto load = [](CGameConfig& config, const std::string& content) {
        const std::string path = testing::TempDir() + "server.xml";
        EXPECT_TRUE(engine::writeFile(path, "<serverconfig>" + content + "</serverconfig>"));
        return config.LoadGameConfig(path);
    };
    setenv("VASK_MYSQL_HOST", "db.local", 1);
    // One variable has an upper-case name and the other a lower-case one, and both must be found.
    setenv("vask_mysql_port", "3306", 1);
    CGameConfig config;
    const std::string database = R"(<dbinfo dbip="" dbid="me" dbpsw="" dbname="game" dbport="0"/>)";
    ASSERT_TRUE(load(config, database + R"(<log online="5"/>)"));
    EXPECT_EQ(config.GetDBConfig().host, "db.local");
    // A port of 0 counts as empty, just like the empty host, so the variable fills it.
    EXPECT_EQ(config.GetDBConfig().port, 3306);
    // The file has no common element, so this is the default limit.
    EXPECT_EQ(config.GetCommonConfig().max_online_count, 10000);
    // The log element needs its online attribute, and the dbinfo element must be there too.
    EXPECT_FALSE(load(config, database + "<log/>"));
    EXPECT_FALSE(load(config, R"(<log online="5"/>)"));
    ASSERT_TRUE(load(config, R"(<dbinfo dbip="a" dbid="" dbpsw="" dbname="" dbport="3307"/><log online="5"/>
        <common server_id="s1" max_online_count="7"/>)"));
    // The port variable still says 3306, but a value in the file goes first.
    EXPECT_EQ(config.GetDBConfig().port, 3307);
    EXPECT_EQ(config.GetServerId(), "s1");
    EXPECT_EQ(config.GetCommonConfig().max_online_count, 7);
    unsetenv("VASK_MYSQL_HOST");
    unsetenv("vask_mysql_port");
}
