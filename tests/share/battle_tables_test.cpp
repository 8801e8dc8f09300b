// The tables of stages, buffs, animations, stories, broadcasts, bets and drops.
#include "share/include/AnimationConfig.h"
#include "share/include/AnnounceConfig.h"
#include "share/include/BattleCardConfig.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/BattleDropsConfig.h"
#include "share/include/BetDataConfig.h"
#include "share/include/BuffConfig.h"
#include "share/include/DropConfig.h"
#include "share/include/PlotDialogueConfig.h"
#include "tests/support/own_tables.h"

namespace {

class BattleTablesTest : public OwnTablesTest {};

TEST_F(BattleTablesTest, AnimationsKnowHowLongTheyLast) {
    AnimationConfig& table = *AnimationConfig::GetInstance();
    // Row 2 plays for 2, but its repeat of -1 makes it endless. So is the particle in row 3, which
    // names no duration.
    ASSERT_TRUE(table.LoadConfig(tableFile(R"(
        <a id="1" type="sequence" filename="f" play_time="0.5" repeat="4"/>
        <a id="2" type="sequence" filename="f" play_time="2" repeat="-1"/>
        <a id="3" name="light" type="particle" filename="f"/>
        <a id="4" type="moveto" duration="1" from="1,2" to="3,4" children="1,2"/>
        <a id="1" type="group" duration="7"/>)")));
    EXPECT_EQ(table.FindConfig(1)->duration, 7) << "of two rows with the same id, the later one counts";
    EXPECT_EQ(table.FindConfig(2)->duration, S_Animation::kEndless);
    EXPECT_EQ(table.FindConfigByName("light")->duration, S_Animation::kEndless);
    EXPECT_EQ(table.FindConfig(4)->to, std::pair(3, 4));
    EXPECT_EQ(table.FindConfig(5), nullptr);
    // Unlike the particle, a sequence that gives no times at all is refused, and the load fails.
    EXPECT_FALSE(table.LoadConfig(tableFile(R"(<a id="9" type="sequence" filename="f"/>)")));
    EXPECT_NE(table.FindConfig(4), nullptr) << "a bad file changes nothing";
}

TEST_F(BattleTablesTest, StagesCountTheirWavesAndKnowTheirBosses) {
    BattleConfigClient& table = *BattleConfigClient::GetInstance();
    // The 0 in prev_battles is left out of previousBattles. The first card has no id and isn't
    // listed as a boss. The second wave is empty but still counts, which is why a waveCount of 2
    // is expected.
    const std::string battle =
        R"(<battle id="11" name="n" iconName="i" need_power="5" give_exp="1" challengeLimit="3"
        battle_type="0" need_level="0" ground_repeat="g" ground_boss="" prev_battles="101,0,102">
        <wave><card position="2"/><card position="8" id="7" star="2" level="3"/></wave><wave/></battle>)";
    const std::string field =
        R"(<field id="1" name="f" beginTime="0" endTime="23" type_0_award="0" type_1_award="0" date="1,3,5">)" +
        battle + "</field>";
    // Map 5 is split: its second part brings field 3 with an empty name and map_type 0. The checks
    // below expect the name "m" and the type 1 of the first part to stay, so the map is listed
    // among the activity maps and not among the ordinary ones.
    const std::string file = tableFile(
        R"(<map id="5" ccbiName="c" name="m" map_type="1">)" + field +
        R"(</map><map id="5" ccbiName="" name="" map_type="0"><field id="3" name="more" beginTime="0"
        endTime="0" type_0_award="0" type_1_award="0" date=""/></map>)");
    // The same file is loaded twice so that the sizes below also show that a second load doesn't
    // add the waves, bosses and map ids again.
    ASSERT_TRUE(table.LoadBattleConfig(file) && table.LoadBattleConfig(file));
    const BattleConfigStruct* const stage = table.FindBattle(11);
    ASSERT_NE(stage, nullptr);
    EXPECT_EQ(stage->waveCount, 2);
    EXPECT_EQ(stage->previousBattles, (std::vector{101, 102}));
    ASSERT_EQ(stage->bosses.size(), 1u);
    EXPECT_EQ(stage->bosses[0].id, 7);
    EXPECT_EQ(table.getActivityMapIdList(), std::vector{5});
    EXPECT_TRUE(table.getOrdinaryMapIdList().empty());
    EXPECT_EQ(table.findField(5, 2), nullptr);
    EXPECT_NE(table.findField(5, 3), nullptr) << "a map may be told in two parts";
    EXPECT_EQ(table.getMapName(5), "m");
}

TEST_F(BattleTablesTest, TextsAreReplacedByANewerFile) {
    const std::string lines = tableFile(R"(<l location="1" key="a" battle_id="3" configid="1" value="Before"/>
                                           <l location="2" key="b" battle_id="3" configid="2" value="After"/>)");
    PlotDialogueConfig& story = *PlotDialogueConfig::GetInstance();
    ASSERT_TRUE(story.LoadConfig(lines) && story.LoadConfig(lines));
    // Both loads bring the same line for battle 3, yet one entry is expected: the second load
    // replaces the first.
    EXPECT_EQ(story.GetLocaleContentBefore(3)->size(), 1u);
    EXPECT_EQ(story.GetLocaleContentAfter(4), nullptr);

    // These rows are lines made of a key, an @ and a text instead of XML, so the test writes the
    // file itself.
    const std::string path = testing::TempDir() + "announce.xml";
    ASSERT_TRUE(engine::writeFile(path, "k@a@b\nrich@<font>%s</font>\xEF\xBC\x81 and more\nempty@@\n@x"));
    AnnounceConfig& announce = *AnnounceConfig::GetInstance();
    ASSERT_TRUE(announce.LoadAnnounceConfig(path));
    std::string text = "as it was";
    // The text of k holds a further @, and getTextWithKey reports failure for it. The old value in
    // text shows that a failed lookup leaves the output alone.
    EXPECT_FALSE(announce.getTextWithKey("k", text));
    EXPECT_EQ(text, "as it was");
    EXPECT_TRUE(announce.getTemplateWithKey("rich", text));
    // The template ends right after the three-byte character behind the closing font tag; " and
    // more" is cut off.
    EXPECT_EQ(text, "<font>%s</font>\xEF\xBC\x81");
    // An empty key can be looked up too: it finds the line "@x".
    EXPECT_TRUE(announce.getTextWithKey("", text));
    EXPECT_EQ(text, "x");
}

TEST_F(BattleTablesTest, BuffsBetsAndAttributesAreLookedUp) {
    const char* const buff = R"(<b id="4" overlay="0" overlay_count="1" good_or_bad="2" buff_type="3"/>)";
    BuffConfig& buffs = *BuffConfig::GetInstance();
    // A file without rows is a valid table of low buffs. The lookup of low buff 4 below then finds
    // nothing and doesn't fall back on the normal buff 4.
    ASSERT_TRUE(buffs.LoadBuffConfig(tableFile(buff)) && buffs.LoadLowBuffConfig(tableFile("")));
    EXPECT_EQ(buffs.GetPointToBuffId(4), 4);
    EXPECT_EQ(buffs.FindLowBuffConfig(4), nullptr);

    CBetDataConfig& bets = *CBetDataConfig::GetInstance();
    // Both rows share level 30 and round 1. The answer is the 50000 of the first row, not the
    // 80000 of the second, and a round without a row gives 0.
    ASSERT_TRUE(bets.LoadBetDataConfig(
        tableFile(R"(<b level="30" round="1" token="50000"/><b level="30" round="1" token="80000"/>)")));
    EXPECT_EQ(bets.GetMaxBetToken(30, 1), 50000);
    EXPECT_EQ(bets.GetMaxBetToken(30, 2), 0);
    // The first number goes above the lower 32 bits: 2 x 4294967296 + 15 = 8589934607.
    EXPECT_EQ(BuildKey(2, 15), 8589934607);
}

TEST_F(BattleTablesTest, DropsCoverRangesOfLevels) {
    BattleDropsConfig drops;
    // The checks below compare exact items, so they rely on a row with a single item at 10000
    // dropping it on each draw.
    const auto row = [](int level, int id) {
        return engine::formatText(R"x(<d item="(%d,10000)" field_type="1" field_level="%d" boss="0"/>)x", id,
                                  level);
    };
    // The rows are out of order on purpose of the cases below, which fit ranges running from one
    // past the previous row's level to the row's own. Row 20 covers 11 to 20, row 15 would run
    // from 21 to 15 and covers nothing, and row 25 starts at 16 and takes 16 to 20 over from item
    // 2.
    ASSERT_TRUE(drops.LoadBattleDropsConfig(
        tableFile(row(INT_MIN, 9) + row(10, 1) + row(20, 2) + row(15, 3) + row(25, 4))));
    constexpr struct {
        unsigned level;
        int item;
    } kCases[] = {{1, 1}, {10, 1}, {11, 2}, {15, 2}, {16, 4}, {25, 4}};
    for (const auto& [level, item] : kCases)
        EXPECT_EQ(drops.FindCardDrop(1, level, false)->GetDroppedItem(), item) << level;
    // Level 26 lies past the last range, and no row was given for bosses, so both lookups find
    // nothing.
    EXPECT_EQ(drops.FindCardDrop(1, 26, false), nullptr);
    EXPECT_EQ(drops.FindCardDrop(1, 5, true), nullptr);

    CDropConfig lists;
    ASSERT_TRUE(lists.LoadDropConfig(
        tableFile(R"(<d drop_id="3" drop_type="1" drop_item="9" drop_num="2" drop_rate="10000"/>)")));
    // The list is handed to both calls: the unknown id 4 adds nothing and leaves the entry found
    // for id 3 in place.
    std::vector<stDropData> drawn;
    lists.GetDropInfoByID(3, drawn);
    lists.GetDropInfoByID(4, drawn);
    ASSERT_EQ(drawn.size(), 1u);
    EXPECT_EQ(drawn[0].item, 9);
}

}  // namespace
