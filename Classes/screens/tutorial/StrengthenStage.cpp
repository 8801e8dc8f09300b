// Tutorial: the player feeds a wisp to his leader, which raises the leader from level 1 to 60.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/Sounds.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/ui/Effects.h"
#include "engine/base/text_format.h"

namespace {

// Supplies the steps of the strengthening lesson and draws its main page in three states.
// `showPage` makes the `draw` callback for a state: it writes the cost and experience, shows or
// hides the preview, and lets `showLeader` fill in the card and its statistics. Between the last
// two states `feedWisp` plays the animation and counts up a few levels. The tutorial's money is
// kept in `fresherState()`, and drawing the `fed` state reduces it.
constexpr int kCost = 125, kWisp = 223099, kExperience = 50000, kTopLevel = 60, kStars = 3;

constexpr Point kFullBar{0.375f, 2};  // scale of the full bar
// Shared by the growing bars and the full bar that stays after feeding, so that they lie in
// exactly the same place.
Point barPlace(const LessonPage& page) {
    return page.placeOf("spt3") + Point{5, -10};
}

// The page's states: no food chosen, the wisp chosen with a preview of its effect, and after feeding.
enum Feeding { nothing, wisp, fed };

void showLeader(LessonPage& page, Feeding feeding) {
    const int leader = baseLeader(), level = feeding == fed ? kTopLevel : 1;
    page.writeOn("name", CardConfig::GetInstance()->GetName(leader));
    page.writeOn("level", formatText("%d/%d", level, kTopLevel));
    page.writeOn("levelNum", std::to_string(level));
    // Left and right values by state: `nothing` gives levels 1 and 1, `wisp` 1 and 60, `fed` 60
    // and 60. The right-hand labels are visible only for `wisp`.
    writeStats(page, leader, {level, kStars}, leader, {feeding == nothing ? level : kTopLevel, kStars});
    page.put(SuperCard::CreateHead(leader, kStars), "spt2", 0.8f);
    page.put(SuperCard::CreateCard(leader, kStars), "spt1", 0.65f);
}

std::function<void(LessonPage&)> showPage(Feeding feeding) {
    return [feeding](LessonPage& page) {
        // Paid while drawing, so this state must be drawn just once in a lesson. It comes before
        // the money is written below, which therefore shows the reduced sum.
        if (feeding == fed)
            fresherState().money -= kCost;
        page.show({"mask"});
        // "gold" holds the cost here and "money" what the player has left. `Lesson::begin` has
        // just filled both from the player bar's values, and `draw` runs later and overwrites
        // them.
        page.writeOn("gold", std::to_string(feeding == wisp ? kCost : 0));
        page.writeOn("money", std::to_string(fresherState().money));
        page.writeOn("expAdd", std::to_string(feeding == wisp ? kExperience : 0));
        page.writeOn("fullExp", std::to_string(feeding == fed ? 0 : kExperience));
        page.show({"arrow1", "arrow2", "arrow3", "arrow4", "arrow5", "arrow6", "afterLife", "afterDamage",
                   "afterDefense", "afterStreng", "afterAgility", "afterBrains"},
                  feeding == wisp);
        // "useCardBtn" is only a marker for the picture here. Its name doesn't begin with "btn",
        // so `hideTapPlace` leaves it visible.
        if (feeding == wisp)
            page.put(SuperCard::CreateHead(kWisp, 1), "useCardBtn", 0.8f);
        // The bars of `growLevels` remove themselves, so a lasting full one is added.
        if (feeding == fed)
            page.addBar(barPlace(page), kFullBar);
        showLeader(page, feeding);
    };
}

// Fills the bar once for each level up to `kShownLevels`, a second each. The levels above aren't shown.
void growLevels(LessonPage& page, int level, const std::function<void()>& done) {
    constexpr int kShownLevels = 4;
    // Called first with level 2, this fills bars for 2, 3 and 4 and calls `done` at 5, after about
    // three seconds. The next step's `draw` then writes level 60.
    if (level > kShownLevels)
        return done();
    page.writeOn("level", formatText("%d/%d", level, kTopLevel));
    page.growBar(barPlace(page), kFullBar, 1, [&page, level, done] { growLevels(page, level + 1, done); });
}

void feedWisp(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    playSound(kStrengthenedSound);
    // Uncovers the page for the animation; `showPage(fed)` shows the mask again.
    page.hide({"mask"});
    takeIn(page, {page.placeOf("useCardBtn")}, page.placeOf("spt1"),
           {.swallow = "strengthen_swallow",
            .flight = "strengthen_swallow_to",
            .shine = "strengthen_up",
            .onFlight = [&page] { page.hide({"useCardBtn"}); },
            .onArrival = [&page] { page.bounce("spt1"); }});
    // `done` depends on the bars alone: the flight's callbacks just hide the wisp and bounce the
    // leader's card.
    growLevels(page, 2, done);
}

}  // namespace

void showBaseLeader(LessonPage& page) {
    page.put(SuperCard::CreateCard(baseLeader(), kStars), "spt1");
}

void writeStats(LessonPage& page, int now, Grade nowAt, int next, Grade nextAt) {
    const auto fill = [&page](int kind, Grade at, std::initializer_list<const char*> labels) {
        const S_CardConfig* const config = CardConfig::GetInstance()->FindCardConfig(kind);
        // A card without a configuration gets a default `CardStats`, so its labels are still
        // written.
        const CardStats stats = config ? cardStatsAt(*config, at.level, at.stars) : CardStats();
        // The order must match both label lists below, since values and labels are paired by
        // position: the third value, defence, goes to "defense" and "afterDefense". A list may
        // have at most six labels.
        const int values[] = {stats.life,     stats.attack, stats.defence,
                              stats.strength, stats.agile,  stats.wisdom};
        const int* value = values;
        for (const char* const label : labels)
            page.writeOn(label, std::to_string(*value++));
    };
    fill(now, nowAt, {"life", "damage", "defense", "streng", "agility", "brains"});
    fill(next, nextAt,
         {"afterLife", "afterDamage", "afterDefense", "afterStreng", "afterAgility", "afterBrains"});
}

std::vector<LessonStep> strengthening() {
    // The leader is drawn in `ready`, so he appears when the talk has closed. "boot_4.9_2" comes
    // up twice and is built anew the second time, so `showPage` has to fill in everything again.
    // The steps without a page continue on the one before them, which is how the result of feeding
    // appears in place.
    return {{.page = "boot_4.9_1", .talk = {"4_7_1"}, .ready = showBaseLeader, .tap = kShowMe},
            {.page = "boot_4.9_2",
             .talk = {"4_7_2"},
             .draw = showPage(nothing),
             .tap = {.button = {"btn1", "btn4"}, .fromAbove = true}},
            {.page = "boot_4.9_3",
             .draw = [](LessonPage& page) { page.hide({"spt2"}); },
             .tap = {.button = {"btn2_1"}}},
            {.draw =
                 [](LessonPage& page) {
                     // Swaps the two pictures on the page of the step before. "btn2_1", just
                     // pressed there, stays visible through `seen` but can't be pressed again.
                     page.hide({"spt1"});
                     page.show({"spt2"});
                 },
             .tap = {.button = {"btn1", "btn2"}, .frame = 2, .seen = {"btn2_1"}}},
            {.page = "boot_4.9_2",
             .draw = showPage(wisp),
             .tap = {.button = {"btn2_1", "btn2_2", "btn2_3"}, .frame = 2, .fromAbove = true},
             .act = feedWisp},
            {.draw = showPage(fed), .tap = {.button = {"btn3_1", "btn3_2"}, .frame = 3}}};
}
