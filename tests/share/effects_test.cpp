// The tables of a battle's effects: skill effects, sounds, sprite sheets, animation sounds.
#include <gtest/gtest.h>

#include "share/include/EffectConfig.h"
#include "share/include/PerformConfigManager.h"
#include "share/include/SequencePackageConfig.h"
#include "share/include/SoundConfig.h"
#include "tests/support/table_file.h"

TEST(EffectConfig, HasThreeLevelsOfDetail) {
    EffectConfig table;
    // Two rows share skill 5, and the later one with its two phases is the one found. The first
    // phase names no duration, which reads as 0.
    ASSERT_TRUE(
        table.LoadConfig(tableFile("<e skill_id=\"5\" effect_type=\"1\"/>"
                                   "<e skill_id=\"5\" effect_type=\"2\" halo_id=\"9\">"
                                   "<phase name=\"launch\"/><phase name=\"explode\" duration=\"0.5\" "
                                   "speed=\"2\" animation=\"7\" sound_id=\"8\"/></e>")));
    ASSERT_TRUE(table.LoadOptimConfig(tableFile("<e skill_id=\"5\" effect_type=\"3\"/>")));
    // A row without effect_type is refused, and the row of type 3 loaded before it can still be
    // found below.
    EXPECT_FALSE(table.LoadOptimConfig(tableFile("<e skill_id=\"5\"/>")));
    const S_EffectConfig* effect = table.FindConfig(5);
    ASSERT_NE(effect, nullptr);
    EXPECT_EQ(effect->effect_type, 2);
    ASSERT_EQ(effect->phrases.size(), 2u);
    EXPECT_EQ(effect->phrases[0].duration, 0);
    EXPECT_EQ(effect->phrases[1].sound_id, 8);
    EXPECT_EQ(table.FindConfigWithOptim(5)->effect_type, 3);
    // No file was loaded for the lowest detail, and the lookup doesn't fall back on the other two
    // tables.
    EXPECT_EQ(table.FindConfigWithLowest(5), nullptr);
    ASSERT_TRUE(table.LoadOptimConfig(tableFile("<e skill_id=\"6\" effect_type=\"3\"/>")));
    EXPECT_NE(table.FindConfigWithOptim(5), nullptr) << "a second file must add to the table";
    // LoadConfig empties the optimised table as well, so it has to come before LoadOptimConfig;
    // the other way round, those rows would be lost.
    ASSERT_TRUE(table.LoadConfig(tableFile("<e skill_id=\"7\" effect_type=\"1\"/>")));
    EXPECT_EQ(table.FindConfig(5), nullptr);
    EXPECT_EQ(table.FindConfigWithOptim(5), nullptr) << "all begin anew with the first file";
}

TEST(SoundConfig, FindsSoundsByIdAndFile) {
    SoundConfig table;
    // The row with id 0 is skipped without failing the load, whereas a row without an id, further
    // down, fails it.
    ASSERT_TRUE(table.LoadConfig(
        tableFile("<s id=\"73\" filename=\"click.ogg\"/>"
                  "<s id=\"74\" filename=\"home.ogg\" repeat=\"1\"/><s id=\"0\" filename=\"x\"/>")));
    EXPECT_EQ(table.FindConfig(73)->repeat, 0);
    EXPECT_EQ(table.FindConfigByFilename("home.ogg")->id, 74);
    EXPECT_EQ(table.FindConfig(0), nullptr);
    EXPECT_FALSE(table.LoadConfig(tableFile("<s filename=\"click.ogg\"/>")));
    EXPECT_NE(table.FindConfig(73), nullptr) << "a bad file leaves the old sounds";
    ASSERT_TRUE(table.LoadConfig(tableFile("<s id=\"1\" filename=\"new.ogg\"/>")));
    // The sounds are found by id and by file name, and a new file must clear the old entries from
    // both.
    EXPECT_EQ(table.FindConfig(73), nullptr);
    EXPECT_EQ(table.FindConfigByFilename("click.ogg"), nullptr);
}

TEST(SequencePackageConfig, ListsEachPackageOnce) {
    SequencePackageConfig table;
    ASSERT_TRUE(
        table.LoadConfig(tableFile("<p id=\"30\" filename=\"a\"/><p id=\"10\" filename=\"b\"/>"
                                   "<p id=\"30\" filename=\"c\"/>")));
    // The ids come back in rising order, not in the order of the file, and 30 is listed once
    // although it has two rows.
    EXPECT_EQ(table.GetAllID(), (std::vector{10, 30}));
    EXPECT_EQ(table.FindConfig(30)->filename, "c");
}

TEST(PerformConfigManager, NamesTheSoundOfAnAnimation) {
    PerformConfigManager table;
    ASSERT_TRUE(
        table.LoadConfig(tableFile("<p animation=\"4\" sound=\"5\"/><p animation=\"4\" sound=\"6\"/>")));
    // The later of two rows counts. For an unknown animation the sound is 0, while the lookup of
    // the row gives a null pointer.
    EXPECT_EQ(table.GetSoundIdByAnimationID(4), 6);
    EXPECT_EQ(table.GetSoundIdByAnimationID(5), 0);
    EXPECT_EQ(table.FindConfigByAnimationID(5), nullptr);
}
