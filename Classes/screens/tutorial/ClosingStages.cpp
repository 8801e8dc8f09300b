// Tutorial: ten draws at once, tasks with their reward, and the farewell.
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/text_format.h"
#include "engine/control_button.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

namespace {

// Supplies the steps for a fixed ten-card draw, a look at the tasks, the claiming of a reward and
// the closing talk. Each list joins page layouts to functions that fill them and to the taps that
// lead on; where a step has an act, that act reports its end by calling done. The hero selected in
// fresherState() decides which leader is shown, and the reward is booked in that same state.
constexpr int kRewardGems = 20, kCupsOrder = 1;
// Every player draws the same cards here.
constexpr int kDrawn[] = {113069, 222053, 222051, 213098, 211100, 211100, 213024, 211028, 212029, 212082};

void showEvolvedLeader(LessonPage& page) {
    page.put(SuperCard::CreateCard(fresherState().selectedHeroId, 1), "spt1");
}

// Two cups clink in the middle.
void clink(LessonPage& page, const std::function<void()>& met) {
    const Size window = director().designSize();
    for (const float side : {-1.0f, 1.0f}) {
        const auto cup = create_sprite("jiubei_png");
        if (!cup)
            continue;
        cup->setFlippedX(side > 0);
        cup->setPosition(side < 0 ? 0 : window.width, window.height / 2);
        // In a window 640 wide the left cup runs from 0 to 270, then goes back to 240, forward to
        // 260 and back to 250. The factor side mirrors this for the right cup. After a pause of
        // 0.4 seconds each cup removes itself.
        cup->runAction(sequence({moveTo(0.1f, {window.width / 2 + side * 50, window.height / 2}),
                                 moveBy(0.05f, {side * 30, 0}), moveBy(0.02f, {side * -20, 0}),
                                 moveBy(0.02f, {side * 10, 0}), delay(0.4f), removeSelf()}));
        page.addChild(cup, kCupsOrder);
    }
    // The delay equals the length of the first move, so met is called as the cups reach the
    // middle. It stands outside the loop so that it is called once, and also when the picture of
    // the cup is missing.
    page.after(0.1f, met);
}

void drawTen(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    playSound(kDrawSound);
    // The callbacks run after this function has returned, so they hold a copy of done. They hold
    // the page by reference, so it has to stay open until done is called.
    clink(page, [&page, done] {
        const Size window = director().designSize();
        showAnimation(page, "friend_lottery_particle", {window.width / 2, window.height / 2 + 80});
        page.flash([&page] {
            for (std::size_t i = 0; i < std::size(kDrawn); ++i) {
                // The layout counts from 1: index 0 goes to spt1 and name1, index 9 to spt10 and
                // name10.
                page.put(SuperCard::CreateCard(kDrawn[i], 1), formatText("spt%d", i + 1), 0.35f);
                if (auto* const name = page.part<TextLabel>(formatText("name%d", i + 1)))
                    writeOnPlate(*name, CardConfig::GetInstance()->GetName(kDrawn[i]));
            }
        });
        // Set beside the flash, not inside its callback: the four seconds run from the moment the
        // cups meet and include the flash.
        page.after(4, done);
    });
}

void showChest(LessonPage& page) {
    showEvolvedLeader(page);
    const auto chest = CreateAnimation(LookupAnimationConfigByName("lingjiangbaoxiang"));
    page.put(chest, "spt2", 2.2f);
}

// Runs on boot_4.21_1, where the step before hid spt2. It turns the page from the claim to the
// result, and the tap moves from btn1 to btn2_1 and btn2_2.
void showReward(LessonPage& page) {
    page.hide({"spt1"});
    page.show({"spt2"});
    if (auto* const button = page.part<ControlButton>("btn1"))
        button->setTitle(LocalizedText("event_reward_taken"));
    ShowLightweightNotification(LocalizedText("task_success"));
    playSound(kRewardSound);
}

// Shows the player's leader on one side of the speaker, and a friend on the other.
void showFriends(LessonPage& page) {
    constexpr int kSisterTallow = 113083;
    // Both cards hang on one node, so a single put places the pair at spt1. The sign of x flips
    // after each card: the leader stands at -196, the friend at 196.
    const auto both = create<Node>();
    float x = -196;
    for (const int kind : {fresherState().selectedHeroId, kSisterTallow}) {
        const auto card = SuperCard::CreateCard(kind, 1);
        card->setScale(0.6f);
        card->setPosition(x, 60);
        both->addChild(card);
        x = -x;
    }
    page.put(both, "spt1");
}

}  // namespace

std::vector<LessonStep> tenDraws() {
    return {{.page = "boot_4.12", .talk = {"4_12_1"}, .ready = showEvolvedLeader, .tap = kShowMeFromAbove},
            {.page = "boot_4.12_2", .tap = kGoOn},
            {.page = "boot_4.12_3", .tap = kGoOn},
            {.page = "boot_ten_lottery", .act = drawTen},
            {.page = "boot_4.12_4", .tap = {.button = {"done_btn"}, .fromAbove = true}}};
}

std::vector<LessonStep> tasks() {
    return {{.page = "boot_4.13", .talk = {"4_13_1"}, .ready = showEvolvedLeader, .tap = kShowMe},
            {.page = "boot_4.13_1",
             .draw =
                 [](LessonPage& page) {
                     page.put(SuperCard::CreateHead(fresherState().selectedHeroId, 1), "spt1", 0.85f);
                 },
             .tap = kGoOn},
            {.page = "boot_4.13_2", .tap = kGoOn}};
}

std::vector<LessonStep> taskReward() {
    return {{.page = "boot_4.21", .talk = {"4_21_1"}, .ready = showChest, .tap = kShowMe},
            {.page = "boot_4.21_1",
             .draw = [](LessonPage& page) { page.hide({"spt2"}); },
             .tap = {.button = {"btn1"}},
             .act =
                 [](Lesson& lesson, const auto& done) {
                     // The tutorial's balance is raised first and then copied to the lesson's
                     // player, so both hold the same number: 0 gems become 20. There is no
                     // animation to wait for, so done is called at once.
                     fresherState().rmb += kRewardGems;
                     lesson.player.gems = fresherState().rmb;
                     done();
                 }},
            {.draw = showReward, .tap = {.button = {"btn2_1", "btn2_2"}, .frame = 2, .seen = {"btn1"}}}};
}

// Uses the layout of the first task page again, with a talk of its own and the pair of cards in
// place of the single leader.
std::vector<LessonStep> farewell() {
    return {{.page = "boot_4.13", .talk = {"4_14_1"}, .draw = showFriends}};
}
