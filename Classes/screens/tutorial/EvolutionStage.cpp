// Tutorial: the player's leader evolves from green to blue.

#include <algorithm>

#include "Classes/core/Sounds.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Workshop.h"

namespace {

// Shows the evolution of the leader: an introduction, the row of his materials, a comparison of
// both forms, and the same page rearranged around the result. The old form comes from baseLeader()
// and the new one from selectedHeroId, which is set before the stage begins, so evolve changes the
// money and the page but not the hero. Its animation has to finish before the last step rearranges
// the nodes.
constexpr int kCost = 20000, kMaterials = 5, kTopLevel = 60;
// The arrays run in parallel: ttf1 belongs to spt1, and so on. kTwin is one of the material places
// too; showBoth puts a head of the old form there.
constexpr std::string_view kPictures[kMaterials] = {"spt1", "spt2", "spt3", "spt4", "spt5"},
                           kCounts[kMaterials] = {"ttf1", "ttf2", "ttf3", "ttf4", "ttf5"}, kTwin = "spt2";

// The layout has a row for each starter hero. Shows only the leader's row; if he isn't one of them, all rows
// stay visible.
void showOwnRow(LessonPage& page) {
    // The order has to match kPictures: hero 131014 is at index 1, so for him only spt2 stays
    // visible.
    constexpr int kRows[] = {132036, 131014, 133076, 131200, 132201};
    const auto* const own = std::ranges::find(kRows, fresherState().selectedHeroId);
    for (std::size_t i = 0; i < std::size(kRows) && own != std::end(kRows); ++i)
        page.show({kPictures[i]}, kRows[i] == *own);
}

void showBoth(LessonPage& page) {
    const int before = baseLeader(), after = fresherState().selectedHeroId;
    page.writeOn("name", CardConfig::GetInstance()->GetName(after));
    page.writeOn("money", std::to_string(fresherState().money));
    // Both forms are compared at level 60, the old one with three stars and the new one with one,
    // in agreement with the card and the heads put on the page below.
    writeStats(page, before, {kTopLevel, 3}, after, {kTopLevel, 1});
    page.put(SuperCard::CreateCard(before, 3), "headPic", 0.65f);
    page.put(SuperCard::CreateHead(before, 3), "spt6");
    page.put(SuperCard::CreateHead(after, 1), "spt7");
    page.put(SuperCard::CreateHead(before, 1), kTwin, 0.8f);
}

void evolve(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    // The balance stops at zero: 30065 becomes 10065, but 15000 becomes 0.
    fresherState().money = std::max(0, fresherState().money - kCost);
    page.writeOn("money", std::to_string(fresherState().money));
    page.hide({"mask", "ttf6", kTwin});
    playSound(kEvolvedSound);
    // The card is veiled before the materials fly and unveiled on their arrival. The arrival
    // callback runs after this function has returned, so it keeps its own copy of the stage, and
    // it is mutable because unveiling may change that copy.
    CardStage stage{.card = SuperCard::CreateCard(fresherState().selectedHeroId, 1)};
    page.put(stage.card, "headPic", stage.scale);
    stage.veil();
    for (int i = 0; i < kMaterials; ++i)
        for (const std::string_view name : {kPictures[i], kCounts[i]})
            if (Node* const node = page.part(name))
                node->runAction(fadeOut(0.5f));
    // The materials fly to spt6, the head of the old form, which is hidden once they have arrived.
    takeIn(page, page.placesOf(kPictures), page.placeOf("spt6"),
           {.swallow = "evo_swallow",
            .flight = "evo_swallow_to",
            .shine = "evo_before",
            .flightAfter = 0.3f,
            .onArrival = [&page, done, stage]() mutable {
                stage.unveil();
                page.hide({"spt6"});
                // The burst belongs to the new head, which moves to the left in the next step.
                if (Node* const newForm = page.part("after"))
                    showAnimation(*newForm, "evo_after", page.placeOf("spt7"));
                page.bounce("spt7");
                page.after(0.3f, done);
            }});
}

}  // namespace

std::vector<LessonStep> evolution() {
    return {{.page = "boot_4.20", .talk = {"4_20_1"}, .ready = showBaseLeader, .tap = kShowMeFromAbove},
            {.page = "boot_4.20_1", .draw = showOwnRow, .tap = {.button = {"btn1"}}},
            {.page = "boot_4.20_2", .draw = showBoth, .tap = {.button = {"btn1", "btn2"}}, .act = evolve},
            {.draw =
                 [](LessonPage& page) {
                     page.writeOn("name", CardConfig::GetInstance()->GetName(fresherState().selectedHeroId));
                     page.writeOn("money", std::to_string(fresherState().money));
                     // Still on boot_4.20_2: with the old form's nodes gone, the node of the new
                     // form can slide into their place on the left.
                     page.hide({"before", "next"});
                     page.show({"mask", "now"});
                     if (Node* const newForm = page.part("after"))
                         newForm->runAction(moveTo(0.3f, {-171, 0}));
                 },
             .tap = {.button = {"btn2_1", "btn2_2"}, .frame = 2}}};
}
