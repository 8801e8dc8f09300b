// What training and skills cost, at which level skills open, and why training is refused.
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/screens/cards/Training.h"
#include "tests/support/sample_player.h"
#include "tests/support/ui_test.h"

namespace {

// Checks the rules for learning as plain numbers, without opening a page. A test builds a card,
// sets the purse and the items of the sample player, and asks nextTraining(), upgradeOf() or
// unlockLevelOf() for the result. The player is set up once per test, so a loop over cases must
// overwrite what it depends on.
struct LearningNumbersTest : UiTest {
    LearningNumbersTest() { becomeSamplePlayer(); }
};

// Shows the order of the refusals. Where the table has no further row there is no price, so the
// maximum is reported even with an empty purse. Otherwise missing gold comes before the limit set
// by the hero's level. Special training is paid in gems and ignores gold.
TEST_F(LearningNumbersTest, TrainingIsRefusedForTheFirstMissingThing) {
    const struct {
        const char* what;
        std::uint32_t level, trained;
        int gold, gems, books;
        e_TrainType type;
        const char* refusal;
    } kCases[] = {
        {"all there", 30, 29, 100'000, 0, 10, TRAIN_NORMAL, ""},
        {"too little gold", 30, 29, 1, 100, 10, TRAIN_NORMAL, "train_error_gold"},
        {"gold doesn't matter", 30, 29, 0, 100, 10, TRAIN_SPECIAL, ""},
        {"too few gems", 30, 29, 100'000, 1, 10, TRAIN_SPECIAL, "train_error_gem"},
        {"too few books", 30, 29, 100'000, 0, 0, TRAIN_NORMAL, "train_error_material"},
        {"as far as his level goes", 30, 30, 100'000, 0, 10, TRAIN_NORMAL, "train_error_max"},
        {"the purse is told first", 30, 30, 0, 0, 10, TRAIN_NORMAL, "train_error_gold"},
        {"further than his level, by a trade", 20, 30, 100'000, 0, 10, TRAIN_NORMAL, "train_error_max"},
        {"the table's end", 120, 120, 0, 0, 0, TRAIN_NORMAL, "train_error_max"},
        {"a level without a row", 999, 3, 100'000, 0, 10, TRAIN_NORMAL, "train_error_max"},
    };
    for (const auto& one : kCases) {
        CardData card = sampleCard(1, 153048, one.level);
        // The second trained level belongs to kTrainedAttributes[1], the attribute asked for
        // below.
        card.trainLevel2 = one.trained;
        g_my_player_info.gold = one.gold;
        g_my_player_info.gems = one.gems;
        holdItems({{21, 0}, {22, one.books}});
        EXPECT_EQ(nextTraining(card, kTrainedAttributes[1], one.type).refusal(one.type), one.refusal)
            << one.what;
    }
}

TEST_F(LearningNumbersTest, EverySkillThatCanGrowHasAPriceAndALevelToReach) {
    CardData card = sampleCard(1, 153048, 60);
    // Tries the levels 1 to 29 and leaves each skill at level 30, which the check after the loops
    // relies on.
    for (std::size_t skill = 0; skill < kCardSkills; ++skill)
        for (card.skills[skill].skillLevel = 1; card.skills[skill].skillLevel < 30;
             ++card.skills[skill].skillLevel) {
            const SkillUpgrade upgrade = upgradeOf(card, skill);
            EXPECT_FALSE(upgrade.isLast) << skill << " " << card.skills[skill].skillLevel;
            EXPECT_GT(upgrade.gold, 0);
            EXPECT_FALSE(upgrade.materials.empty());
            EXPECT_GT(upgrade.neededLevel, 0);
        }
    EXPECT_TRUE(upgradeOf(card, 0).isLast);  // the skill has reached level 30, the highest
    // Leaves the indexes 0 and 1, so skill 2 is not on the card; such a skill counts as finished
    // instead of being read.
    card.skills.resize(2);
    EXPECT_TRUE(upgradeOf(card, 2).isLast);
    card.skills[1].skillId = 99999;
    EXPECT_TRUE(upgradeOf(card, 1).isLast);
}

// The same fourth skill waits for level 30 at the card's own quality and is open from the start,
// at 0, once the quality is 4.
TEST_F(LearningNumbersTest, SkillsOfLesserHeroesOpenLater) {
    CardData card = sampleCard(1, 121014, 15);
    EXPECT_EQ(unlockLevelOf(card, 0), 0);
    EXPECT_EQ(unlockLevelOf(card, 3), 30);
    card.quality = 4;
    EXPECT_EQ(unlockLevelOf(card, 3), 0);
}

}  // namespace
