// Which places and stages are open, how often a stage can be fought, and what is offered after a defeat.
#include <gtest/gtest.h>

#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/ui/ActivityHours.h"
#include "Classes/ui/LoseGuide.h"
#include "Classes/ui/StageChances.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/UnlockLevels.h"
#include "tests/support/screen_test.h"
#include "tests/support/ui_test.h"

namespace {

// Checks the rules that open places and stages, and then the list of stages as a player meets it
// after a defeat. The first tests call the rules directly, on place records made here or on the
// game's tables together with pveState(). The guide tests set experience, level and the lost
// battle first and show the scene afterwards, since its news and advice follow from them. Days of
// the week are numbered from Sunday as 0, like tm_wday.
constexpr TimeWait::Unit kDays = TimeWait::days, kHours = TimeWait::hours;
constexpr int kSunday = 0, kMonday = 1, kTuesday = 2, kThursday = 4, kSaturday = 6;

// No value means the place is open now, and the closing hour still counts as open. A wait under 24
// hours is told in hours, a longer one as the difference in calendar days: Tuesday 22:00 to
// Wednesday 20:00 gives 22 hours, Tuesday 10:00 to the same evening gives 1 day. After closing on
// its only day a place waits 7 days. An empty TimeWait belongs to a place without any opening day.
TEST(ActivityHours, TellWhenAPlaceOpens) {
    const FieldConfig evenings{.beginTime = 20, .endTime = 22, .date = {1, 3}};
    const FieldConfig mornings{.beginTime = 8, .endTime = 9, .date = {0}};
    const struct {
        const FieldConfig& field;
        int day, hour;
        std::optional<TimeWait> wait;
    } cases[] = {{evenings, kMonday, 20, {}},
                 {evenings, kMonday, 22, {}},
                 {evenings, kMonday, 19, TimeWait{1, kHours}},
                 {evenings, kMonday, 23, TimeWait{2, kDays}},
                 {evenings, kTuesday, 20, TimeWait{1, kDays}},
                 {evenings, kTuesday, 22, TimeWait{22, kHours}},
                 {evenings, kTuesday, 10, TimeWait{1, kDays}},
                 {evenings, kThursday, 12, TimeWait{4, kDays}},
                 {mornings, kSunday, 10, TimeWait{7, kDays}},
                 {mornings, kMonday, 10, TimeWait{6, kDays}},
                 {mornings, kSaturday, 23, TimeWait{9, kHours}},
                 {{}, kMonday, 0, TimeWait{}}};
    for (const auto& [field, day, hour, wait] : cases) {
        std::tm now{};
        now.tm_wday = day;
        now.tm_hour = hour;
        EXPECT_EQ(checkTimeInActivity(field, now), wait) << "on day " << day << " at " << hour;
    }
}

struct ProgressTest : UiTest {
    PveState& pve = pveState();
};

TEST_F(ProgressTest, StagesOpenOneAfterTheOther) {
    EXPECT_TRUE(pve.ifBattleCanOpen(10100101));
    EXPECT_FALSE(pve.ifBattleCanOpen(10100102));
    EXPECT_FALSE(pve.ifBattleCanOpen(7));
    const FieldConfig& first = *BattleConfigClient::GetInstance()->findField(101, 1);
    const FieldConfig& second = *BattleConfigClient::GetInstance()->findField(101, 2);
    // The checks run before each stage is entered as finished, so even with four of the five done
    // the second place must be closed and the first not yet won.
    for (int id = 10100101; id <= 10100105; ++id) {
        EXPECT_FALSE(pve.ifFieldCanOpen(second));
        EXPECT_FALSE(pve.progressIn(first, kNormalStages).isWon);
        pve.finishedBattles.insert(id);
        // Stage 3 gets only two stars. That is enough to win the place but not to master it, until
        // the third star is added below.
        pve.stars[id] = id == 10100103 ? 2 : 3;
    }
    EXPECT_TRUE(pve.ifFieldCanOpen(second));
    EXPECT_TRUE(pve.progressIn(first, kNormalStages).isWon);
    EXPECT_FALSE(pve.progressIn(first, kNormalStages).isMastered);
    pve.stars[10100103] = 3;
    EXPECT_TRUE(pve.progressIn(first, kNormalStages).isMastered);
    // The two kinds of stages keep separate progress, so the five normal victories count for
    // nothing here.
    EXPECT_FALSE(pve.progressIn(first, kEliteStages).isWon);

    pve.selectField(101, 2);
    pve.selectField(101, 7);  // ignored: this map has no place 7
    EXPECT_EQ(pve.selectFieldId, 2);
}

TEST_F(ProgressTest, FightsAndResetsAreCountedByTheTables) {
    // A copy, so that the limit can be set to 0 further down without touching the table that other
    // tests read.
    BattleConfigStruct stage = *BattleConfigClient::GetInstance()->FindBattle(10100101);
    EXPECT_EQ(chancesOn(stage).fights, stage.challengeLimit);
    EXPECT_EQ(chancesOn(stage).resets, 0) << "not without a VIP level";
    // Uses up the plain limit exactly. The fights that open again below come from the VIP
    // experience alone, as this count stays the same.
    pve.battleCounts[stage.id] = stage.challengeLimit;
    EXPECT_TRUE(chancesOn(stage).isUsedUp());
    g_my_player_info.vipExp = 1'000'000;
    EXPECT_FALSE(chancesOn(stage).isUsedUp()) << "VIPs fight more often";
    const int resets = chancesOn(stage).resets;
    pve.resetCounts[stage.id] = 1;
    EXPECT_EQ(chancesOn(stage).resets, resets - 1);
    // A limit of 0 means no limit, so even 1000 fights leave the stage open.
    stage.challengeLimit = 0;
    pve.battleCounts[stage.id] = 1000;
    EXPECT_FALSE(chancesOn(stage).isUsedUp()) << "there is no limit";
}

struct GuidesTest : ScreenTest {
    // Opens the list of stages as after a defeat, for a player of this level.
    void comeBack(int level) {
        const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
        // Raises the experience point by point until the table gives the wanted level, so that
        // experience and level agree. The loop ends only for a level that the table reaches.
        for (int& exp = g_my_player_info.exp = 0; levels.GetPlayerLevel(exp) < level;)
            ++exp;
        g_my_player_info.level = level;
        // Must be set before the scene is shown, as the advice is meant for a player who has just
        // lost.
        battleState().isLosed = true;
        show(SCENE_BATTLE_MENU);
    }
};

// The news of the level comes first and holds the advice back until it is closed with "Later".
TEST_F(GuidesTest, AdviceWaitsForTheNewsOfALevelAndLeadsWhereItIsOpen) {
    comeBack(unlock_level(SCENE_PVP));
    EXPECT_TRUE(sight::sees(formatText(LocalizedText("unlock_pvp"), g_my_player_info.level)));
    EXPECT_FALSE(sight::find<LoseGuide>());
    fingers::tap(*sight::button("Later"));
    play(0.5);
    ASSERT_TRUE(sight::find<LoseGuide>());

    comeBack(5);
    // Goes back as far as the list allows, so that the test starts from the first advice whichever
    // one was on view.
    for (int i = 0; i < 5; ++i)
        fingers::drag(Point{200, 700}, Point{400, 700});
    EXPECT_TRUE(sight::sees("Feed your heroes"));
    fingers::drag(Point{400, 700}, Point{200, 700});
    EXPECT_TRUE(sight::sees("Find new heroes")) << "skills are closed still";
}

TEST_F(GuidesTest, ANewPlaceInTheTeamIsOfferedWhileItIsFree) {
    // Counted from 0, so a team of kThird heroes has two members and its third place is free; one
    // hero more takes it. The level is the same in both rounds, so only the free place decides
    // about the offer.
    constexpr unsigned kThird = 2;
    for (const bool isFree : {false, true}) {
        becomeSamplePlayer(isFree ? kThird : kThird + 1);
        comeBack(g_unlock_team_slot_level[kThird]);
        EXPECT_EQ(sight::sees(formatText(LocalizedText("unlock_team_slot_info"), g_my_player_info.level)),
                  isFree);
    }
}

}  // namespace
