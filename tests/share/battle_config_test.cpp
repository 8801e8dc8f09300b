// The server's table of battles against the computer.
#include "share/include/BattleConfig.h"

#include "tests/support/table_file.h"

namespace {

// Builds a row that names no need_level, so a level found on the loaded battle must come from the
// field around it.
std::string battle(int id, int type, std::string_view inside = "") {
    return "<battle id=\"" + std::to_string(id) +
           "\" name=\"b\" iconName=\"i\" need_power=\"5\" give_exp=\"9\" " +
           "challengeLimit=\"3\" battle_type=\"" + std::to_string(type) +
           "\" difficult=\"1\" prev_battles=\"0,7\">" + std::string(inside) + "</battle>";
}
std::string map(std::string_view battles) {
    return "<map id=\"1\"><field id=\"2\" beginTime=\"0\" endTime=\"23\" date=\"0,1\" need_level=\"4\" "
           "type_1_award=\"7\">" +
           std::string(battles) + "</field></map>";
}

}  // namespace

TEST(BattleConfig, HoldsWavesGroupsAndTheTower) {
    BattleConfig table;
    const std::string card = R"( level="1" boss="0" star="1" drop_id="0,8"/>)";
    // Wave one offers four cards: one that is kept, a second at the taken position 4, one at
    // position 10 and one with id 0 and nothing else. The empty second wave still counts as a
    // wave.
    ASSERT_TRUE(table.LoadBattleConfig(tableFile(
        map(battle(10, 1,
                   "<wave><card id=\"5,6\" position=\"4\"" + card + "<card id=\"9\" position=\"4\"" + card +
                       "<card id=\"9\" position=\"10\"" + card + "<card id=\"0\"/></wave><wave/>") +
            battle(5001, 3) + battle(5002, 3)))));
    const S_BattleConfig* row = table.FindBattle(10);
    ASSERT_NE(row, nullptr);
    ASSERT_EQ(row->waves.size(), 2u);
    ASSERT_EQ(row->waves[0].size(), 1u) << "each position from 1 to 9 holds one card at most";
    EXPECT_EQ(row->waves[0][0].ids, (std::vector{5, 6}));
    // Zeros in lists are dropped: "0,8" gives {8} and, below, "0,7" gives {7}.
    EXPECT_EQ(row->waves[0][0].drop_ids, std::vector{8});
    EXPECT_EQ(row->prev_battles, std::vector{7});
    EXPECT_EQ(row->need_level, 4) << "the field's";
    EXPECT_EQ(table.FindFieldConfig(1, 2, 1)->award, 7);
    // Battles 5001 and 5002 are of type 3, so the field's entry for type 1 lists battle 10 alone.
    EXPECT_EQ(table.FindFieldConfig(1, 2, 1)->battles, std::vector{10});
    EXPECT_EQ(table.GetLayerByTowerBattleID(5002), 2);
    EXPECT_EQ(table.GetLayerByTowerBattleID(4999), 0);

    // Row 11 lacks the other attributes, so the load fails as a whole and the table read before
    // stays in use.
    EXPECT_FALSE(table.LoadBattleConfig(tableFile(map("<battle id=\"11\"/>"))));
    EXPECT_NE(table.FindBattle(10), nullptr);
    EXPECT_EQ(table.FindBattle(11), nullptr);
}
