// The pages of the gallery.
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/CCBOwner.h"
#include "Classes/ui/Carousel.h"
#include "Classes/ui/CursorTextField.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/DownBarCell.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/ExperienceSteps.h"
#include "Classes/ui/GraySprite.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/PagedList.h"
#include "Classes/ui/PlayerInfoLayer.h"
#include "Classes/ui/PlayerInfoPopBox.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/SCTextField.h"
#include "Classes/ui/ScrollLabel.h"
#include "Classes/ui/SuperAnimation.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/TalkBox.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/nine_slice.h"
#include "tests/gallery/battles.h"
#include "tests/gallery/gallery.h"

namespace {

// Fills gallery pages with widgets set to fixed sample values, so that their states can be looked
// at or photographed. `galleryPages()` lists a fill function for each page, with its name, playing
// time and title height; `openGallery` calls that function with an empty layer. The page layer
// owns what is added to it, and moving parts that need an owner are wrapped in small nodes so that
// they live as long as the page.
constexpr int kHero = 121014;  // a hero of the second quality; his id in the next quality is larger by 10,000
const char* const kLongText =
    "The gate of Emberhold has been painted, oiled and sworn at, and still it does not close. Whoever mends "
    "it may "
    "keep the hammer.";

// Order 50 draws the text above the widgets, which `put` adds without an order.
void write(Layer& page, const std::string& text, Point place) {
    const auto label = TextLabel::make(text, "Helvetica", 18);
    label->setPosition(place);
    page.addChild(label, 50);
}
// Places a node and returns it for further use. The caption belongs to the page and not to the
// node, so `scale` leaves it alone; for a node at y 700 it stands at 622.
Ref<Node> put(Layer& page, const Ref<Node>& node, Point place, float scale = 1,
              const std::string& caption = "") {
    // A picture that could not be made leaves a gap on the page, and its caption is dropped too.
    if (!node)
        return node;
    node->setPosition(place);
    node->setScale(scale);
    page.addChild(node);
    if (!caption.empty())
        write(page, caption, place - Point{0, 78});
    return node;
}

void bars(Layer& page) {
    page.addChild(create<PlayerInfoLayer>());
    page.addChild(create<DownBar>());
    page.addChild(create<DownBarCell>(), 10);
    const char* const kCounts[] = {"none", "few", "many"};
    // The badges stand at x 160, 320 and 480 with the counts 0, 3 and 42.
    for (int i = 0; i < 3; ++i)
        put(page,
            create<CountBadge>(i == 0   ? 0
                               : i == 1 ? 3
                                        : 42),
            {160.0f + 160 * static_cast<float>(i), 700}, 1, kCounts[i]);
}

void details(Layer& page) {
    page.addChild(create<PlayerInfoLayer>());
    const auto box = create<PlayerInfoPopBox>([] {});
    page.addChild(box);
    // These values are given straight to the box, so they need not agree with the sample player
    // shown in the layer behind it.
    box->setPlayerName("Emberhand");
    box->setPlayerLevel("28");
    box->setId(1001);
    box->setCurrentExperience("69000");
    box->setNeedExperience("1497");
    box->setCurrentPower("96/120");
    box->setRecoverTime("04:31");
    box->setPowerAdd("+12%");
    box->setAgileAdd("+8%");
    box->setIntelligenceAdd("+5%");
    box->setPlayerGold("128400");
    box->setPlayerDiamond("2650");
    box->setLastDay(12);
    box->setIsShowing(true);
}

void cards(Layer& page) {
    for (int quality = 1; quality <= 5; ++quality) {
        const float x = 70 + 125 * static_cast<float>(quality - 1);
        // Each quality adds 10,000 to the kind: quality 1 gives 111014 at x 70, quality 5 gives
        // 151014 at x 570.
        const int kind = 111014 + 10'000 * (quality - 1);
        put(page, SuperCard::CreateCard(kind, quality), {x, 980}, 0.28f);
        put(page, SuperCard::CreateHead(kind, quality), {x, 800});
        // A second head is made because `ShowHeadFragment` changes the one it is called on.
        const auto piece = SuperCard::CreateHead(kind, 1);
        piece->ShowHeadFragment();
        put(page, piece, {x, 670});
    }
    write(page, "cards, heads and fragments", {320, 590});
    const auto piece = SuperCard::CreateCard(141014, 1), faded = SuperCard::CreateCard(151014, 5),
               dark = SuperCard::CreateCard(131014, 3);
    piece->ShowBigFragment();
    faded->setOpacityForEvery(120);
    dark->SetColor({90, 90, 90});
    const char* const kCaptions[] = {"fragment", "locked", "faded", "dark"};
    int i = 0;
    // The order must match `kCaptions`, since `i` picks both the caption and the place. The card
    // made from -1 is the locked one.
    for (const auto& card : {piece, SuperCard::CreateCard(-1, 0), faded, dark}) {
        const float x = 85 + 157 * static_cast<float>(i);
        put(page, card, {x, i == 1 ? 358.0f : 440}, 0.32f);
        write(page, kCaptions[i++], {x, 325});
    }
}

void things(Layer& page) {
    constexpr struct {
        Thing kind;
        int id;
    } kThings[] = {{Thing::gold, 0},  {Thing::gems, 0},      {Thing::honor, 0},     {Thing::card, kHero},
                   {Thing::item, 40}, {Thing::item, 111014}, {Thing::equipment, 13}};
    int i = 0;
    for (const auto& [kind, id] : kThings) {
        // Three columns, with the row from whole-number division: the fifth thing has i = 4 and
        // stands at x 320, y 740.
        const Point place{120.0f + 200 * static_cast<float>(i % 3), 940 - 200 * static_cast<float>(i / 3)};
        put(page, pictureOf(kind, id), place, 1, nameOf(kind, id));
        ++i;
    }
    put(page, GraySprite::create("card_icon_h001.png"), {320, 540}, 1, "without colours");
    // One row for each number of stars, from y 440 down to 240.
    for (int stars = 1; stars <= 5; ++stars)
        put(page, create<StarControls>("card_star_png", stars),
            {60, 440 - 50 * static_cast<float>(stars - 1)});
}

void lists(Layer& page) {
    // Static, so the variable outlives the page and is still there when the page is opened again.
    static unsigned current = 1;
    auto strip = create<HeadStrip>(HeadStrip::usualSize());
    strip->setPosition(10, 900);
    // Set before `show`, so that the heads can be dressed when they appear. Positions count from 0
    // and the card ids used here from 1; a head without a card is left as it is.
    strip->dress = [](Node& head, int index) {
        if (const CardData* card = my_card_data_manager.GetByID(static_cast<std::uint32_t>(index + 1)))
            HeadStrip::dressAsCard(head, *card);
    };
    page.addChild(strip);
    strip->show(7, 1);

    auto list = create<PagedList>(current, Point{23, 170}, Size{20, 48});
    list->rows<Node>([](Node& row, int index) {
        // Emptying the row first lets the same node be filled again for another index without the
        // old text staying underneath.
        row.removeAllChildren();
        if (const auto back = create_sprite("t_png")) {
            back->setAnchor({0, 0});
            row.addChild(back);
        }
        const auto text = TextLabel::make("Row " + std::to_string(index + 1), "Helvetica-Bold", 26);
        text->setPosition(280, 74);
        row.addChild(text);
    });
    const auto label = TextLabel::make("", "Helvetica-Bold", 24);
    label->setPosition(320, 130);
    page.addChild(label);
    // The page owns the arrow, and the returned reference lets the list use it as a sign.
    const auto arrow = [&](const char* file, float x) {
        auto sprite = Sprite::fromFile(file);
        sprite->setPosition(x, 130);
        page.addChild(sprite);
        return sprite;
    };
    list->setSigns({.page = label, .arrows = {arrow("arrow_left.png", 220), arrow("arrow_right.png", 420)}});
    page.addChild(list);
    list->show(23);
}

void texts(Layer& page) {
    const auto paper = NineSlice::fromFile("panel_paper.png");
    paper->setPreferredSize({560, 280});
    put(page, paper, {320, 910});
    // Three copies of the text with blank lines between them give the label something to scroll.
    put(page,
        create<ScrollLabel>(std::string(kLongText) + "\n\n" + kLongText + "\n\n" + kLongText, "Helvetica", 24,
                            HorizontalAlignment::left, Size{500, 220}),
        {70, 800});
    const char* const kTyped[] = {"", "Emberhand", "secret"};
    // One field shows the placeholder, one a plain name and one a password. They stand at y 640,
    // 520 and 400.
    for (int i = 0; i < 3; ++i) {
        const auto field = SCTextField::textFieldWithPlaceHolder("Your name", "Helvetica", 26);
        const auto frame = NineSlice::fromFile("inset.png");
        frame->setPreferredSize({420, 64});
        field->setBgImg(frame);
        field->setTextCompose(2);
        field->setIsPwd(i == 2);
        // The first field gets no text at all, which leaves its placeholder showing.
        if (*kTyped[i])
            field->setString(kTyped[i]);
        put(page, field, {320, 640 - 120 * static_cast<float>(i)});
    }
}

void cursorFields(Layer& page) {
    const auto line = create<CursorTextField>("Ten characters", "Helvetica", 40);
    line->insertText("Emberhand");
    put(page, line, {320, 800});
    // Added before the text box so that it lies behind it. Both are centred on the same point,
    // which leaves a margin of 20 on each side of the 400 by 160 box.
    const auto back = NineSlice::fromFile("inset.png");
    back->setPreferredSize({440, 200});
    put(page, back, {320, 560});
    const auto box = create<MultiLineCursorTextField>("Several lines", "Helvetica", 28, Size{400, 160});
    // The words below come to 43 characters, well within the limit.
    box->setLimitLength(200);
    for (const char* const word : {"The gate ", "of Emberhold ", "still ", "does not ", "close."})
        box->insertText(word);
    put(page, box, {320, 560});
}

void movements(Layer& page) {
    const Point card{320, 760}, slot{130, 500}, other{500, 500};
    put(page, SuperCard::CreateHead(kHero, 2), card);
    put(page, SuperCard::CreateHead(kHero + 10'000, 2), slot);
    put(page, SuperCard::CreateHead(kHero + 20'000, 2), other);
    const auto frame = put(page, Sprite::fromFile("card_icon_higlight.png"), card);
    pulse(*frame);
    if (const auto finger = Sprite::fromFile("finger.png")) {
        put(page, finger, other);
        // Child 2 is the third head, the one at `other`, because the heads are the first things
        // put on the page. Adding anything before them would move the finger's target.
        pointAt(*finger, *page.children()[2]);
    }
    // The flight starts at once and repeats after a pause of 2.2 seconds. The action runs on the
    // page itself, so the captured reference is good for as long as the action runs.
    page.runAction(forever(sequence({call([&page, slot, card] {
                                         takeIn(page, {slot}, card,
                                                {.swallow = "strengthen_swallow",
                                                 .flight = "strengthen_swallow_to",
                                                 .shine = "strengthen_up"});
                                     }),
                                     delay(2.2f)})));
    const auto bar = create<LevelProgressBar>(Size{400, 24}, "bar_long_gold.png");
    put(page, bar, {120, 360});
    const auto level = TextLabel::make("1", "Helvetica-Bold", 26);
    put(page, level, {80, 360});
    // Puts the steps into the node tree, so they live as long as the page that holds the bar. The
    // callback keeps its own reference to the label.
    struct Steps : Node {
        Steps(LevelProgressBar& bar, const Ref<TextLabel>& level)
            : steps(bar, [level](int reached) { level->setText(std::to_string(reached)); }) {}
        ExperienceSteps steps;
    };
    const auto steps = create<Steps>(*bar, level);
    page.addChild(steps);
    // A level takes 100 experience: 30 is level 1, while 350 is level 4, which starts at 300. The
    // two functions must stay each other's counterpart, one giving the level and the other its
    // first point.
    steps->steps.start(
        {[](int experience) { return experience / 100 + 1; }, [](int start) { return (start - 1) * 100; }, 9},
        30, 350);
}

void doors(Layer& page) {
    // Gives the doors an owner on the page, since they must outlast this function for the movement
    // to finish.
    struct Shutters : Node {
        SlidingDoors doors;
    };
    const auto shutters = create<Shutters>();
    page.addChild(shutters);
    const auto door = [&](const char* key, float anchor) {
        const auto sprite = create_sprite(key);
        sprite->setAnchor({0.5f, anchor});
        page.addChild(sprite);
        return sprite;
    };
    // The first door hangs by its top edge and the second stands on its bottom edge, so when shut
    // they meet at y 568, the middle of the screen. Open, they have moved to y 0 and 1136, out of
    // sight.
    shutters->doors = SlidingDoors({door("door_01_png", 1), {320, 568}, {320, 0}},
                                   {door("door_02_png", 0), {320, 568}, {320, 1136}});
    // The callback takes a plain pointer to the node, because a counted reference kept by the
    // node's own doors would hold the node alive.
    shutters->doors.shut(0.4f, [&page, node = shutters.get()] {
        put(page, CreateAnimation(LookupAnimationConfigByName("doortext")), {320, 568});
        node->doors.open(2, 0.4f);
    });
}

void members(Layer& page) {
    const auto owner = create<CCBOwner>();
    owner->LoadCCBFile("members.xml");
    page.addChild(owner);
}

void ring(Layer& page) {
    const auto carousel = Carousel::create({640, 600}, {320, 560}, 230, 60, 5);
    page.addChild(carousel);
    // Four cards and one member with the id -1 make five. The middle one is chosen only after all
    // have been added.
    for (int id = 1; id <= 4; ++id)
        carousel->addMemberWithCardId(id, false, 0, 0, true);
    carousel->addMemberWithCardId(-1, false, 0, 0, false);
    carousel->setMiddleMember(1, false);
}

// Shared by the four pop box pages, so each kind is seen with the same long text.
void box(Layer& page, const Ref<PopBox>& shown) {
    shown->setTexts(kLongText);
    page.addChild(shown);
}

void talk(Layer& page) {
    auto talks = create<TalkBox>();
    talks->AddContent({.speaker = kHero, .text = kLongText});
    page.addChild(talks);
}

// Uses the hero 141014, two qualities above the one who speaks on the talk page.
void question(Layer& page) {
    auto asks = create<TalkBox2>();
    asks->SetConfigId(kHero + 20'000);
    asks->SetText(kLongText);
    page.addChild(asks);
}

}  // namespace

// The order here is the order in which the arrows turn the pages. The battles must stay last,
// because a finished battle returns to the last index.
const std::vector<GalleryPage>& galleryPages() {
    // Entries that name no time or title height get 1 second and 1104. The toast is photographed
    // after 0.3 seconds, while its notice of 1 second is still up, and the movements after 0.8,
    // within the first 2.2 second round.
    static const std::vector<GalleryPage> pages = {
        {"bars", bars, 1, 960},
        {"details", details, 1, 960},
        {"cards", cards},
        {"things", things},
        {"lists", lists},
        {"texts", texts},
        {"cursor_fields", cursorFields},
        {"movements", movements, 0.8f},
        {"doors", doors, 1},
        {"ring", ring},
        {"members", members},
        {"box_sure", [](Layer& page) { box(page, create<SurePopBox>()); }},
        {"box_yes_no", [](Layer& page) { box(page, create<PopBoxYesOrNo>()); }},
        {"box_three", [](Layer& page) { box(page, create<PopBox_3>("First", "Second", "Third")); }},
        {"box_four", [](Layer& page) { box(page, create<PopBox_4>()); }},
        {"toast", [](Layer&) { LightweightNotification::show("The bag is full.", 1); }, 0.3f},
        {"waiting", [](Layer& page) { WaitProgress::cover(page)->setDelayTime(0); }, 3},
        {"talk", talk},
        {"question", question},
        {"battles", showBattles},
    };
    return pages;
}
