// Widgets that many screens use: paged lists, rows of heads, experience bars.
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/ExperienceSteps.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/PagedList.h"
#include "Classes/ui/Workshop.h"
#include "tests/support/fingers.h"
#include "tests/support/ui_test.h"

namespace {

using SharedPiecesTest = UiTest;

// Drives paged lists, head strips and an experience bar on a bare stage, mostly with simulated
// fingers. A widget is added to the stage, filled with `show`, and given time with `play` where a
// movement must end before the result is read. The lists keep their page number in a variable of
// the test, so that variable shows what the player would find on returning.
TEST_F(SharedPiecesTest, ASidewaysSwipeTurnsThePage) {
    unsigned page = 7;
    std::vector<int> touched;
    const auto list = create<PagedList>(page, Point{20, 200}, Size{20, 48});
    const auto sign = TextLabel::make("", "Arial", 20);
    list->setSigns({.page = sign});
    list->rows<Node>([](Node&, int) {});
    list->touched = [&](int index) { touched.push_back(index); };
    stage->addChild(list);
    list->show(23);
    play(1);
    // The 23 rows make pages of 10, 10 and 3.
    EXPECT_EQ(sign->text(), "3/3");  // there is no page 7: the list shows its last page
    EXPECT_EQ(list->numberOfCells(*list->table()), 3);

    const Point from{300, 600};
    const struct {
        Point way;
        // Each swipe starts from the page that the one before it left, so the order matters. A
        // swipe to the right goes back and one to the left goes on, both round the ends: 3, 2, 1,
        // 3, 1. Then 60 sideways is too short and 150 upwards isn't sideways, so page 1 stays, and
        // the last swipe leads to page 2.
        const char* page;
    } kSwipes[] = {{{200, 0}, "2/3"}, {{200, 10}, "1/3"}, {{200, 0}, "3/3"}, {{-200, 0}, "1/3"},
                   {{60, 0}, "1/3"},  {{5, 150}, "1/3"},  {{-200, 0}, "2/3"}};
    for (const auto& [way, expected] : kSwipes) {
        fingers::drag(from, from + way);
        play(1);
        EXPECT_EQ(sign->text(), expected) << way.x << " " << way.y;
        // The table must come back to its place after a swipe that turned no page, too.
        EXPECT_EQ(list->table()->position(), Point(20, 200));
    }
    EXPECT_TRUE(touched.empty());
    // This is 200 below the top of the view, in the second row. Page 2 begins with index 10, so
    // the row reports 11: indices count through all pages.
    fingers::tap(Point{300, 200 + list->table()->viewSize().height - 200});
    EXPECT_EQ(touched, std::vector<int>{11});
    touched.clear();
    list->show(2);
    play(1);
    fingers::tap(Point{300, 300});
    EXPECT_TRUE(touched.empty()) << "below the last row";
    list->show(4);
    // The shorter lists have cut the page from 2 to 1 in the caller's variable as well.
    EXPECT_EQ(page, 1u);
}

TEST_F(SharedPiecesTest, ASwipeThatBeginsOnARowsButtonTurnsThePage) {
    unsigned page = 1;
    int pressed = 0;
    const auto list = create<PagedList>(page, Point{20, 200}, Size{20, 48});
    list->rows<Node>([&](Node& row, int) {
        const auto button = create<ControlButton>();
        button->setPreferredSize({80, 80});
        button->setPosition(400, 60);
        // The list must notice the swipe although the button has a touch number of its own.
        button->setTouchNumber(-1000);
        button->onClick([&] { ++pressed; });
        row.removeAllChildren();
        row.addChild(button);
    });
    stage->addChild(list);
    list->show(23);
    play(1);
    // The button's place in the second row, turned into a place on the screen. Page 2 is full as
    // well, so the later tap at the same place meets a button again.
    const Point button = list->table()->cellsInUse()[1]->toWorld(Point{400, 60});
    fingers::drag(button, button + Point{-200, 5});
    play(1);
    EXPECT_EQ(page, 2u);
    // The finger went down on the button, but a swipe mustn't also press it.
    EXPECT_EQ(pressed, 0);
    fingers::tap(button);
    EXPECT_EQ(page, 2u);
    EXPECT_EQ(pressed, 1);
}

TEST_F(SharedPiecesTest, AStripsArrowsBringMoreHeads) {
    const auto strip = create<HeadStrip>(Size{570, 154});
    const auto left = create_sprite("t_png"), right = create_sprite("t_png");
    for (const auto& [arrow, x] : {std::pair{left, 16.0f}, {right, 624.0f}}) {
        // Makes the arrow 30 wide whatever the size of its picture.
        arrow->setScale(30 / arrow->contentSize().width);
        arrow->setPosition(x, 600);
        stage->addChild(arrow);
    }
    strip->dress = [](Node& head, int) { HeadStrip::dressWith(head, create_sprite("card_icon_png"), ""); };
    strip->setArrows({left, right});
    strip->setPosition(35, 510);
    stage->addChild(strip);
    // Waits until the strip has come to rest, then tells which arrows are visible: "<>" means that
    // there are more heads on both sides.
    const auto shown = [&] {
        play(0.5);
        return std::string(left->isVisible() ? "<" : "") + (right->isVisible() ? ">" : "");
    };
    strip->show(3, 0);
    EXPECT_EQ(shown(), "");
    strip->show(12, 0);
    EXPECT_EQ(shown(), ">");
    fingers::tap(*right);
    EXPECT_EQ(shown(), "<>");
    // One tap moves the strip by four heads.
    EXPECT_EQ(strip->cellsInUse().front()->index(), 4);
    fingers::tap(*right);
    EXPECT_EQ(shown(), "<");
    fingers::tap(engine::Point{42, 600});  // near the left arrow, but on a head
    EXPECT_EQ(shown(), "<");
    // The second step was cut short by the end of the strip, so head 7 is at the left edge and not
    // head 8. The strip begins at x = 35, which puts the tap 7 inside it.
    EXPECT_EQ(strip->choice(), 7);
    fingers::tap(*left);
    // Two steps of four lead from head 7 past the beginning, where the strip stops and hides its
    // left arrow.
    fingers::tap(*left);
    EXPECT_EQ(shown(), ">");
}

TEST_F(SharedPiecesTest, ATapOnAnArrowTurnsThePage) {
    unsigned page = 1;
    const auto list = create<PagedList>(page, Point{20, 200}, Size{20, 48});
    const auto left = create_sprite("t_png"), right = create_sprite("t_png");
    const Point before{100, 90}, after{400, 90};
    for (const auto& [arrow, place] : {std::pair{left, before}, std::pair{right, after}}) {
        arrow->setScale(40 / arrow->contentSize().width);
        arrow->setPosition(place);
        stage->addChild(arrow);
    }
    list->setSigns({.arrows = {left, right}});
    list->rows<Node>([](Node&, int) {});
    stage->addChild(list);
    list->show(23);
    // Arrows go round the ends like swipes: 1, 2, 3, 1, then back to 3. The last tap lies between
    // the arrows and changes nothing.
    const std::pair<Point, unsigned> kTaps[] = {
        {after, 2}, {after, 3}, {after, 1}, {before, 3}, {{250, 90}, 3}};
    for (const auto& [place, expected] : kTaps) {
        fingers::tap(place);
        EXPECT_EQ(page, expected);
    }
    // Four rows fit on one page, so the arrow has nowhere to lead.
    list->show(4);
    fingers::tap(after);
    EXPECT_EQ(page, 1u);
}

TEST_F(SharedPiecesTest, AHeadStripShowsAndChangesTheChoice) {
    const auto strip = create<HeadStrip>(HeadStrip::usualSize());
    std::vector<int> chosen;
    strip->chosen = [&](int index) { chosen.push_back(index); };
    stage->addChild(strip);
    strip->show(20, 10);
    fingers::tap(Point{180, 80});  // head 10, the chosen one, is at the left edge; head 11 beside it
    // The choice that was passed to `show` isn't reported, just the one made by a tap.
    EXPECT_EQ(chosen, std::vector<int>{11});
    EXPECT_EQ(strip->choice(), 11);
    strip->show(3, 2);
    // Three heads fit into the strip, so it isn't scrolled to the chosen one.
    EXPECT_EQ(strip->offset(), Point());
    fingers::tap(Point{500, 80});
    EXPECT_EQ(chosen.size(), 1u) << "beside the last head";
}

TEST_F(SharedPiecesTest, ARowOfOwnedCardsKeepsItsScrollPosition) {
    IdList ids;
    for (std::uint32_t id = 1; id <= 20; ++id) {
        ids.push_back(id);
        my_card_data_manager.AddByID(id, {.id = id});
    }
    const auto strip = create<CardStrip>(Point{}, [](std::uint32_t) {});
    stage->addChild(strip);
    EXPECT_EQ(strip->showOwned(ids, 6), 6u);
    const Point pushed{-300, 0};
    strip->setOffset(pushed);
    // Removes the cards 16 to 20. Card 6 is still in sight at the old offset, so the strip has no
    // reason to move.
    ids.erase(ids.end() - 5, ids.end());
    EXPECT_EQ(strip->showOwned(ids, 6), 6u);
    EXPECT_EQ(strip->offset(), pushed);
    EXPECT_EQ(strip->showOwned(ids, 3), 3u) << "which comes into sight";
    // Card 3 has index 2, so two cells must be pushed out to the left to bring it to the edge.
    EXPECT_EQ(strip->offset().x, -2 * strip->cellSize(*strip).width);
    // The cards are in a global manager, which outlives this test.
    my_card_data_manager.Clean();
}

TEST_F(SharedPiecesTest, AnExperienceBarPassesEveryLevel) {
    const auto bar = create<LevelProgressBar>(Size{100, 10}, "bar_long_gold.png");
    stage->addChild(bar);
    std::vector<int> levels;
    ExperienceSteps steps(*bar, [&](int level) { levels.push_back(level); });
    // Level 1 begins at 0 experience, level 2 at 100, and so on up to level 5 at 400. Thus 30 is
    // in level 1 and 250 in level 3, and the bar passes levels 2 and 3 on its way.
    const ExperienceScale scale{[](int experience) { return std::min(5, experience / 100 + 1); },
                                [](int level) { return (level - 1) * 100; }, 5};
    steps.start(scale, 30, 250);
    play(5);
    EXPECT_TRUE(steps.isDone());
    EXPECT_EQ(levels, (std::vector{2, 3}));
    levels.clear();
    steps.start(scale, 280, 9999);  // more experience than the highest level needs
    play(5);
    EXPECT_TRUE(steps.isDone());
    EXPECT_EQ(levels, (std::vector{4, 5}));
    levels.clear();
    steps.start(scale, 30, 250);
    play(0.1);
    // The bar hasn't reached level 2 after 0.1 s, and once stopped it must not report it later.
    steps.stop();
    play(5);
    EXPECT_TRUE(levels.empty());
}

}  // namespace
