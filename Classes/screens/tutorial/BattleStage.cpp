// Tutorial: the way to the player's first own battle, the battle, and its rewards.
#include "Classes/core/Sounds.h"
#include "Classes/core/Starters.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "engine/base/text_format.h"
#include "engine/particles.h"
#include "share/include/ItemConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Builds the steps that lead from the leader's introduction past a map and a team page to a
// recorded fight, the victory and the loot. A step that names no page goes on changing the page
// already open, so it relies on what the step before it left there. The cards follow the hero and
// the money kept in fresherState().
constexpr int kWonGold = 60, kFoe = 211028, kHelper = 121033;

void showMap(LessonPage& page) {
    page.put(Particles::fromFile(client_res_config::GetInstance()->FindByKey("UI_Effects_0049_plist")),
             "done_btn");
}

void showTeam(LessonPage& page) {
    page.put(SuperCard::CreateCard(baseLeader(), 3), "spt1", 0.4f);
    page.put(SuperCard::CreateHead(kHelper, 1), "spt2", 0.95f);
}

void fight(Lesson& lesson, const std::function<void()>& done) {
    // The record's file name contains the id of the leader's green card, so each starting hero
    // needs a record of his own among the game's files.
    playBattle(lesson, {.record = formatText("tutorial_%d_4_10_1.wv", baseLeader()), .canSkip = true}, done);
}

void showVictory(LessonPage& page) {
    // Changes only the tutorial's money: a balance of 30065 would become 30125.
    fresherState().money += kWonGold;
    playMusic(kTitleMusic);
    page.put(SuperCard::CreateCard(kFoe, 1), "spt2", 0.8f, {50, 430});
}

void fillExperienceBar(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    page.growBar(page.placeOf("spt1") + Point{-220, -5}, {0.91f, 1}, 1, done);
}

// The skill stones are those of the player's leader.
void showLoot(LessonPage& page) {
    // The test for the leader sits in the inner condition, so only his row fills the pictures spt6
    // to spt9, with firstStone and the three ids after it. If no row matches, the layout's
    // pictures stay.
    for (const Starter& leader : kStarters)
        for (int i = 0; i < 4 && leader.green == baseLeader(); ++i)
            page.setPicture(formatText("spt%d", 6 + i),
                            CItemConfig::GetInstance()->GetItemIconByID(leader.firstStone + i));
    page.put(SuperCard::CreateCard(kFoe, 1), "mask", 0.8f, {12, 58});
}

}  // namespace

std::vector<LessonStep> secondBattle() {
    return {{.page = "boot_4.10_1", .talk = {"4_10_1"}, .ready = showBaseLeader, .tap = kShowMeFromAbove},
            {.page = "boot_4.10_2", .draw = showMap, .tap = kGoOn},
            {.page = "boot_4.10_3",
             .draw = [](LessonPage& page) { page.hide({"spt2"}); },
             .tap = {.button = {"btn1"}}},
            {.draw =
                 [](LessonPage& page) {
                     // Works on boot_4.10_3, where the step before hid spt2: the first tap swaps
                     // the two pictures, the second goes on.
                     page.hide({"spt1"});
                     page.show({"spt2"});
                 },
             .tap = {.button = {"btn1"}}},
            {.page = "boot_4.10_3_2", .draw = showTeam, .tap = {.button = {"btn1"}}, .act = fight},
            {.page = "boot_4.10_5", .draw = showVictory, .act = fillExperienceBar},
            {.draw = [](LessonPage& page) { page.writeOn("levelNum", "2"); }, .tap = {.anywhere = true}},
            {.page = "boot_4.10_4", .draw = showLoot, .tap = {.anywhere = true}}};
}
