// The stories of skills and equipment, step by step.
#include "Classes/screens/tutorial/GodMemoryLayer.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/State.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/SkillRow.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/director.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// Plays one of two stories, about skills or about equipment, as a list of lesson steps. The choice
// has to be made with setMainStage before the layer is constructed, because the constructor reads
// it to pick the steps, the player's figures and the scene that follows; without a choice the
// skill story plays. The steps work on fixed items and change only what the pages show. Acts that
// play animations pass done along their callbacks, and the next step relies on the page as they
// leave it.
struct StoryState {
    ENUM_GOD_MEMORY mainStage = GOD_MEMORY_SKILL;
};

// --- story of skills: a skill is improved

constexpr int kSkill = 141, kFirstMaterial = 76;
constexpr std::string_view kMaterials[] = {"spt2", "spt3", "spt4", "spt5"};

void showSkill(LessonPage& page) {
    page.setPicture("spt1", skillIcon(kSkill));
    // The items have consecutive ids in the order of kMaterials: 76 goes to spt2, 79 to spt5.
    int item = kFirstMaterial;
    for (const std::string_view place : kMaterials)
        page.setPicture(place, CItemConfig::GetInstance()->GetItemIconByID(item++));
    // These parts belong to later moments: trainSkill shows the four texts during the flight, and
    // showTrained shows spt8.
    page.hide({"spt8", "ttf1", "ttf2", "ttf3", "ttf4"});
}

void fadeMaterials(const LessonPage& page, bool in) {
    // The pictures are faded, not removed, so the same nodes can come back later. A place missing
    // from the layout is skipped.
    for (const std::string_view place : kMaterials)
        if (Node* const material = page.part(place))
            material->runAction(in ? fadeIn(0.3f) : fadeOut(0.3f));
}

void trainSkill(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    playSound(kSkillUpSound);
    page.hide({"mask"});
    // The pictures on the page fade while takeIn plays the flight from their places; onFlight
    // brings them back.
    fadeMaterials(page, false);
    takeIn(page, page.placesOf(kMaterials), page.placeOf("spt1"),
           {.swallow = "skill_swallow",
            .flight = "skill_swallow_to",
            .shine = "skill_upgrade",
            .flightAfter = 0.3f,
            .onFlight =
                [&page] {
                    // The page holds its texts for both states. Those from before the training,
                    // ttf5 to ttf8 and purse, give way to ttf1 to ttf4 and rest.
                    fadeMaterials(page, true);
                    page.show({"ttf1", "ttf2", "ttf3", "ttf4", "rest"});
                    page.hide({"ttf5", "ttf6", "ttf7", "ttf8", "purse"});
                },
            .onArrival =
                [&page, done] {
                    page.bounce("spt1");
                    // Leaves half a second for the bounce before the next step changes the page.
                    page.after(0.5f, done);
                }});
}

// Darkens all but the skill's new values and the button to tap.
void showTrained(LessonPage& page) {
    page.show({"spt8", "mask"});
    page.hide({"spt9"});
    // The order of the names matters: the mask gets 2, the button 3 and its text 4, so both stay
    // above the darkness. A missing node uses up no number.
    int order = 2;
    for (const char* const name : {"mask", "btn2_bt", "btn2_ttf"})
        if (Node* const node = page.part(name))
            node->setZ(order++);
}

std::vector<LessonStep> skillStory() {
    return {{.page = "boot_9.27_1", .talk = {"4_15_2"}, .tap = kGoOn},
            {.page = "boot_9.27_2",
             .draw = showSkill,
             .tap = {.button = {"btn1_bt", "btn1_ttf", "btn1_spt"}, .fromAbove = true},
             .act = trainSkill},
            {.draw = showTrained, .tap = {.button = {"btn2_bt", "btn2_ttf"}, .frame = 2}}};
}

// --- story of equipment: a first piece is drawn, worn and strengthened

constexpr int kStick = 31, kSceptre = 35, kCoinsOrder = 113;
const LessonTap kGoOnUnframed{.button = {"done_btn"}, .frame = 0};

void showGear(LessonPage& page, std::string_view place, int kind) {
    page.setPicture(place, EquipConfig::GetInstance()->GetIconPath(kind));
}

void floatStick(LessonPage& page, std::string_view place) {
    showGear(page, place, kStick);
    if (Node* const stick = page.part(place))
        floatBetween(*stick, 35, 55);
}

void blink(LessonPage& page, std::initializer_list<std::string_view> places) {
    for (const std::string_view place : places)
        if (Node* const node = page.part(place))
            node->runAction(blinking());
}

void drawStick(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    const Size window = director().designSize();
    const Point middle{window.width / 2, window.height / 2};
    playSound(kDrawSound);
    showAnimation(page, "gem_lottery_particle", middle + Point{0, 115});
    // The coins are mere decoration: if they can't be created, the draw goes on, because its
    // timers belong to the page.
    if (const auto coins = CreateAnimation(LookupAnimationConfigByName("dropMoneyEffect"), 0, 0.8f)) {
        coins->setScale(1.5f);
        coins->setPosition(middle);
        page.addChild(coins, kCoinsOrder);
    }
    // The flash reveals the picture that this step's draw function had set and hidden. The six
    // seconds are counted from inside this callback, so the step ends about 7.1 seconds after it
    // began.
    page.after(1.1f, [&page, done] {
        page.flash([&page] { page.show({"spt1"}); });
        page.after(6, done);
    });
}

void feedSceptre(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    playSound(kStrengthenedSound);
    page.hide({"mask"});
    // The single material flies from spt5 to the stick at spt3. The sceptre's own picture, spt10,
    // is taken off the page by onFlight, since it is used up.
    takeIn(page, {page.placeOf("spt5")}, page.placeOf("spt3"),
           {.swallow = "equip_swallow",
            .flight = "equip_swallow_to",
            .shine = "equip_up",
            .onFlight =
                [&page] {
                    page.show({"rest"});
                    page.hide({"spt10", "purse"});
                },
            .onArrival =
                [&page, done] {
                    page.bounce("spt3");
                    // The bar starts together with the bounce. The call of done is nested in the
                    // bar's callback, so the step ends 0.2 seconds after the bar has reported
                    // back, not while it is growing.
                    page.growBar(page.placeOf("spt4") + Point{5, -10}, {0.375f, 2}, 0.8f,
                                 [&page, done] { page.after(0.2f, done); });
                }});
}

const LessonTap kTakeIt{.button = {"btn1_bt", "btn1_ttf", "btn1_spt"}, .frame = 2, .seen = {"btn2_bt"}};

std::vector<LessonStep> equipmentStory() {
    return {{.page = "boot_4.16_1", .talk = {"4_16_2"}, .tap = kGoOnUnframed},
            {.page = "boot_4.16_2", .tap = kGoOn},
            {.page = "boot_4.16_3", .tap = kGoOn},
            {.page = "boot_4.16_4",
             .draw =
                 [](LessonPage& page) {
                     // The picture is set while the page is being drawn and then hidden, so
                     // drawStick only has to show it.
                     showGear(page, "spt1", kStick);
                     page.hide({"spt1"});
                 },
             .act = drawStick},
            {.page = "boot_4.16_5", .tap = kGoOn},
            {.page = "boot_9.27_3",
             .talk = {"4_16_3"},
             .draw = [](LessonPage& page) { page.hide({"mask"}); },
             .ready = [](LessonPage& page) { page.show({"mask"}); },
             .tap = kGoOnUnframed},
            {.page = "boot_9.27_4", .draw = [](LessonPage& page) { blink(page, {"spt1"}); }, .tap = kGoOn},
            {.page = "boot_9.27_5", .tap = kGoOn},
            {.page = "boot_9.27_6", .tap = kGoOn},
            {.page = "boot_9.27_7", .talk = {"4_16_4"}, .tap = kGoOn},
            {.page = "boot_9.27_8", .tap = kGoOn},
            {.page = "boot_9.27_9",
             .draw =
                 [](LessonPage& page) {
                     // The stick's place moves up and down, while the other five places blink.
                     floatStick(page, "spt6");
                     blink(page, {"spt1", "spt2", "spt3", "spt4", "spt5"});
                 },
             .tap = kGoOn},
            {.page = "boot_9.27_10",
             .draw = [](LessonPage& page) { page.hide({"spt1"}); },
             .tap = {.button = {"btn2_bt"}}},
            {.draw =
                 [](LessonPage& page) {
                     // Still on boot_9.27_10, where spt1 was hidden at first: the tap on btn2_bt
                     // swaps the two pictures, and the tap then moves to the parts of btn1.
                     page.show({"spt1"});
                     page.hide({"spt2"});
                 },
             .tap = kTakeIt},
            {.page = "boot_9.27_12",
             .draw =
                 [](LessonPage& page) {
                     floatStick(page, "spt3");
                     showGear(page, "spt10", kSceptre);
                     // Kept back for the last step, which shows ttf2 in place of ttf1.
                     page.hide({"ttf2"});
                     blink(page, {"spt5", "spt6", "spt7", "spt8", "spt9"});
                 },
             .tap = {.button = {"btn1_bt", "btn1_ttf", "btn1_spt"}},
             .act = feedSceptre},
            {.draw =
                 [](LessonPage& page) {
                     // Builds on what feedSceptre left: the mask it had hidden comes back, now
                     // with the second text.
                     page.hide({"spt1", "ttf1"});
                     page.show({"mask", "ttf2"});
                 },
             .tap = {.button = {"btn2_bt", "btn2_ttf"}, .frame = 2}}};
}

}  // namespace

GodMemoryLayer::GodMemoryLayer()
    : Lesson(state<StoryState>().mainStage == GOD_MEMORY_SKILL ? skillStory() : equipmentStory()) {
    // The base class needs its steps before this body runs, so the choice is read once in the
    // initializer and once more here.
    const bool isSkill = state<StoryState>().mainStage == GOD_MEMORY_SKILL;
    // The equipment story shows made-up figures, level 2 with 100 gold and 10000 gems, while the
    // skill story shows the player's own.
    player = isSkill ? playerHimself() : MockPlayer{.level = 2, .name = "god", .gold = 100, .gems = 10000};
    // Skipping leads to the same scene as finishing. The choice is captured by value, so a later
    // setMainStage can't change where an open story leads.
    ended = skipped = [isSkill] { JumpScene(isSkill ? SCENE_SKILLS : SCENE_EQUIPMENT); };
}

void GodMemoryLayer::setMainStage(ENUM_GOD_MEMORY stage) {
    // Counts for the next layer to be constructed; one that is already open keeps its steps.
    state<StoryState>().mainStage = stage;
}
