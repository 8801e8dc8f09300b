// Lists and scroll views: which rows exist, and how they follow the finger; and typing into text fields.
#include <cmath>
#include <map>

#include "engine/control_button.h"
#include "engine/table_view.h"
#include "engine/text_field.h"
#include "tests/support/fingers.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

struct Row : TableCell {
    int id = -1, idAtEnter = -1;
    void onEnter() override {
        TableCell::onEnter();
        idAtEnter = id;
    }
};

struct ListTest : StageTest, TableDataSource, TableDelegate {
    int count = 20, built = 0, made = 0, scrolls = 0, pressed = 0;
    Size cell{640, 100};
    std::vector<int> taps;
    Ref<TableView> list;
    int numberOfCells(TableView&) override { return count; }
    Size cellSize(TableView&) override { return cell; }
    Ref<TableCell> cellAt(TableView& table, int index) override {
        auto row = table.freeCell();
        if (!row) {
            row = create<Row>();
            ++made;
        }
        static_cast<Row&>(*row).id = index;
        ++built;
        return row;
    }
    void cellTouched(TableView&, TableCell& row, bool outOfView) override {
        taps.push_back(outOfView ? -1 : row.index());
    }
    void tableScrolled(TableView&) override { ++scrolls; }
    void make(Size view = {640, 500}) {
        list = create<TableView>(this, view);
        list->setDelegate(this);
        stage->addChild(list);
    }
    // Adds a loaded list to `parent`, with a button in its first row.
    void fill(Node& parent) {
        make();
        parent.addChild(list);
        list->reloadData();
        auto head = create<ControlButton>();
        head->setPreferredSize({80, 80});
        head->setPosition(50, 50);
        head->setTouchNumber(-1);
        head->onClick([this] { ++pressed; });
        list->cellAtIndex(0)->addChild(head);
    }
    ~ListTest() override { list = nullptr; }
};

}  // namespace

TEST_F(ListTest, OnlyVisibleRowsExistAndTheyEnterWithTheirId) {
    make();
    EXPECT_EQ(built, 0);
    list->reloadData();
    EXPECT_EQ(built, 5);
    EXPECT_EQ(static_cast<Row&>(*list->cellsInUse()[4]).idAtEnter, 4);
    EXPECT_NEAR(list->cellAtIndex(0)->toWorld(Point{0, 100}).y, 500, 0.01);  // row 0 at the top
    list->setOffset({0, list->smallestOffset().y + 250});
    EXPECT_EQ(list->cellsInUse().size(), 6u);
    EXPECT_EQ(list->cellsInUse().front()->index(), 2);
    EXPECT_EQ(static_cast<Row&>(*list->cellsInUse().back()).idAtEnter, 7);
    const int scrolled = scrolls;
    list->setOffset({0, 0}, 0.3f);
    list->setTouchEnabled(false);
    play(0.5);
    EXPECT_EQ(list->offset(), Point{});
    EXPECT_GT(scrolls, scrolled + 10);
    EXPECT_EQ(list->cellsInUse().back()->index(), 19);
}

TEST_F(ListTest, OffsetsKeepTheTopThroughReloadsAndFirstLoads) {
    make();
    count = 2;
    list->reloadData();
    EXPECT_EQ(list->offset().y, 300);  // a short list is aligned to the top
    count = 20;
    list->reloadData();
    EXPECT_EQ(list->offset().y, -1500);
    count = 19;
    list->reloadData();
    EXPECT_EQ(list->offset().y, -1400);
    for (const bool bounces : {true, false}) {
        make();
        list->setBounces(bounces);
        list->setOffset({0, 210});
        EXPECT_EQ(list->cellsInUse().size(), 0u);
        list->reloadData();
        EXPECT_EQ(list->offset().y, bounces ? 210 : 0);
    }
    make({640, 100});
    cell = {100, 100};
    count = 2;
    list->setDirection(ScrollDirection::horizontal);
    list->reloadData();
    EXPECT_EQ(list->offset(), Point{});
}

TEST_F(ListTest, FlingsScrollAndSpringBackAndTapsAreReported) {
    make();
    list->reloadData();
    fingers::look();
    fingers::fling({300, 450}, {308, 429});  // a thumb that rolls during a tap
    EXPECT_EQ(taps, std::vector<int>{0});
    EXPECT_EQ(list->offset(), list->smallestOffset());
    count = 2;
    list->reloadData();
    fingers::tap({300, 50});  // below the last row
    EXPECT_EQ(taps.back(), -1);
    taps.pop_back();
    count = 20;
    list->reloadData();
    fingers::down({300, 450});
    director().touches().cancelAll();  // as when a phone call comes
    EXPECT_EQ(taps.size(), 1u);
    fingers::fling({300, 100}, {300, 300});
    EXPECT_TRUE(taps.size() == 1);
    EXPECT_GT(list->offset().y, -1300);
    const float before = list->offset().y;
    play(0.2);
    EXPECT_GT(list->offset().y, before + 50);
    fingers::tap({300, 250});  // this tap only stops the scrolling
    EXPECT_EQ(taps.size(), 1u);
    list->setOffset(list->smallestOffset());
    // This drag pulls the first row down, at most by a fifth of the view's height.
    fingers::drag({300, 450}, {300, 250});
    EXPECT_GE(list->offset().y, -1600);
    play(1);
    EXPECT_EQ(list->offset().y, -1500);
    // The list is disabled during a drag. This causes no tap and no fling, and the next touch scrolls again.
    fingers::down({300, 100});
    fingers::move({300, 150});
    fingers::frame();
    list->setTouchEnabled(false);
    fingers::up({300, 250});
    const float stood = list->offset().y;
    play(0.3);
    EXPECT_EQ(list->offset().y, stood);
    list->setTouchEnabled(true);
    fingers::drag({300, 100}, {300, 200});
    EXPECT_GT(list->offset().y, stood + 50);
}

TEST_F(ListTest, TwoThumbsTapRowsInTurn) {
    make();
    list->reloadData();
    fingers::look();
    for (int row = 0; row < 5; ++row) {  // each finger touches before the other has lifted
        fingers::down({300, 450 - 100.0f * static_cast<float>(row)}, row % 2);
        play(0.05);
        if (row > 0)
            fingers::up({300, 550 - 100.0f * static_cast<float>(row)}, (row + 1) % 2);
        play(0.05);
    }
    EXPECT_EQ(taps, (std::vector<int>{0, 1, 2, 3}));
}

TEST_F(ListTest, WhileOneThumbRestsTheOtherScrolls) {
    make();
    list->reloadData();
    fingers::look();
    fingers::down({20, 450}, 1);
    fingers::drag({300, 100}, {300, 300});
    EXPECT_GT(list->offset().y, list->smallestOffset().y + 150);
    fingers::up({20, 450}, 1);
    EXPECT_TRUE(taps.empty()) << "the list has scrolled, so another row is under the finger";
}

// A finger may lift at any moment between two frames, and rolls back a little as it does. Equal flings must
// still scroll equally far.
TEST_F(ListTest, EqualFlingsGlideEquallyFar) {
    constexpr int kFlings = 20;
    constexpr double kFrame = 1.0 / 60, kSample = 1.0 / 120;
    TouchDispatcher& touches = director().touches();
    std::vector<float> ways;
    count = 1000;
    make();
    list->reloadData();
    for (int i = 0; i < kFlings; ++i) {
        list->setOffset(list->smallestOffset());
        double drawn = steadySeconds();
        const double begin = drawn + kFrame * i / kFlings;
        const auto seen = [&](int sample) {
            const double time = begin + kSample * sample;
            for (; drawn + kFrame <= time; drawn += kFrame)
                fingers::frame();
            return time;
        };
        touches.fingerDown(0, {300, 100}, begin);
        for (int sample = 1; sample <= 14; ++sample)
            touches.fingerMove(0, {300, 100 + 12.0f * static_cast<float>(sample)}, seen(sample));
        touches.fingerUp(0, {300, 267}, seen(15));
        play(3);
        ways.push_back(list->offset().y - list->smallestOffset().y);
    }
    const auto [shortest, longest] = std::minmax_element(ways.begin(), ways.end());
    EXPECT_GT(*shortest, 500);
    EXPECT_LT(*longest, *shortest * 1.05f);
}

TEST_F(ListTest, PagesSettleOnTheNearestOne) {
    cell = {640, 500};
    for (const auto& [end, page] : std::map<float, float>{{-770, -1280}, {-700, -640}, {-510, 0}}) {
        make();
        list->setDirection(ScrollDirection::horizontal);
        list->setBounces(false);
        list->setPageWidth(640);
        list->reloadData();
        for (const bool throws : {true, false}) {  // without and with a rest before the finger lifts
            list->setOffset({-640, 0});
            scrolls = 0;
            fingers::drag(fingers::Path{{300, 100}, {300 + end + 640, 100}}, 0.1, throws);
            play(0.3);
            EXPECT_EQ(list->offset().x, page) << end << throws;
            EXPECT_GT(scrolls, 3);
        }
        // A finger that rolls back by one point as it lifts doesn't turn the page back.
        list->setOffset({-640, 0});
        const float way = end + 640, back = way > 0 ? -1 : 1;
        fingers::drag(fingers::Path{{300, 100}, {300 + way, 100}, {300 + way + back, 100}}, 0.1, true);
        play(0.3);
        EXPECT_EQ(list->offset().x, page) << end;
        list->removeFromParent();
    }
}

TEST_F(ListTest, AButtonInARowIsNotPressedByScrolling) {
    make();
    list->reloadData();
    int refused = 0;
    auto button = create<ControlButton>();
    button->setPreferredSize({100, 80});
    button->setPosition(300, 50);
    button->setTouchNumber(-1000);
    button->onClick([&] { ++refused; });
    list->cellAtIndex(2)->addChild(button);
    const Point place = fingers::centreOf(*button);
    fingers::drag(place, place + Point{0, 60});
    EXPECT_EQ(refused, 0);
    EXPECT_GT(list->offset().y, -1470);
    play(1);
    fingers::tap(*button);
    EXPECT_EQ(refused, 1);
    fingers::look();
    const Point there = fingers::centreOf(*button);
    fingers::fling(there, there + Point{4, 22});  // a thumb that rolls, not a swipe
    EXPECT_EQ(std::exchange(refused, 1), 2);
    // A touch that stops the scrolling list doesn't press the button under it.
    fingers::fling({300, 300}, {300, 200});
    EXPECT_TRUE(list->isFlying());
    fingers::tapAtOnce(fingers::centreOf(*button));
    EXPECT_FALSE(list->isFlying());
    EXPECT_EQ(refused, 1);
    EXPECT_TRUE(taps.empty());
}

TEST_F(ListTest, TheListMayVanishInItsOwnCallbacks) {
    struct Nervous : TableDelegate {
        ListTest& test;
        explicit Nervous(ListTest& t) : test(t) {}
        void cellTouched(TableView& table, TableCell& row, bool) override {
            table.reloadData();
            table.removeFromParent();
            EXPECT_GE(row.index(), 0);
            test.list = nullptr;
        }
    } nervous(*this);
    make();
    list->setDelegate(&nervous);
    list->reloadData();
    fingers::tap({300, 250});
    EXPECT_EQ(list, nullptr);
    play(0.1);
}

TEST_F(ListTest, AThousandRowsNeedAHandfulOfCells) {
    make();
    count = 1000;
    list->reloadData();
    for (int i = 0; i < 200 && list->offset().y < 0; ++i)
        fingers::fling({300, 20}, {300, 480}, 0.02);
    play(2);
    EXPECT_EQ(list->offset(), Point{});
    EXPECT_EQ(list->cellsInUse().back()->index(), 999);
    EXPECT_LE(made, 8);
}

// A mouse sends a thousand tiny moves a second, which together must count as a fling.
TEST_F(ListTest, AMouseFlingsLikeAFinger) {
    make();
    list->reloadData();
    Point point{300, 100};
    fingers::down(point);
    for (int frame = 0; frame < 20; ++frame) {
        for (int i = 0; i < 17; ++i)
            fingers::move(point = point + Point{0, 0.3f});
        fingers::frame();
    }
    fingers::up(point);
    const float let = list->offset().y;
    play(1);
    EXPECT_GT(list->offset().y, let + 40);
}

// `Pages` turns to the next page after a sideways swipe over its list. It disables the list during the swipe,
// and replaces the list when the page turns.
TEST_F(ListTest, ASidewaysSwipeOverAListTurnsThePage) {
    struct Pages : Layer {
        ListTest& test;
        int turned = 0;
        explicit Pages(ListTest& t) : test(t) { listenToTouches(-1, false); }
        bool touchBegan(Touch&) override { return true; }
        void touchMoved(Touch& touch) override {
            const Point way = touch.point() - touch.start();
            if (std::fabs(way.x) <= std::fabs(way.y))
                return;
            test.list->setPositionX(way.x);
            test.list->setTouchEnabled(false);
        }
        void touchEnded(Touch&) override {
            test.list->setTouchEnabled(true);
            if (std::fabs(test.list->position().x) > 72) {
                ++turned;
                test.list->removeFromParent();
                test.fill(*this);
            }
            test.list->setPositionX(0);
        }
    };
    auto pages = create<Pages>(*this);
    stage->addChild(pages);
    fill(*pages);
    fingers::tap({300, 450});
    EXPECT_EQ(taps, std::vector<int>{0});
    EXPECT_EQ(pressed, 0);
    fingers::tap({50, 450});
    EXPECT_EQ(pressed, 1);
    for (const float x : {300.0f, 50.0f}) {  // starting on the row, and on its button
        fingers::fling({x, 450}, {x + 200, 440});
        fingers::fling({x, 450}, {x + 60, 440});  // too short to turn the page
    }
    play(0.5);
    EXPECT_EQ(pages->turned, 2);
    EXPECT_EQ(taps.size(), 1u);
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(list->offset().y, list->smallestOffset().y);
    fingers::drag({300, 100}, {300, 300});
    EXPECT_GT(list->offset().y, list->smallestOffset().y + 150);
    list->setOffset({0, 0}, 0.3f);
    play(0.1);
    fingers::tap({300, 250});
    EXPECT_EQ(taps.size(), 1u) << "a tap on a list that still scrolls must not choose a row";
}

TEST_F(ListTest, AListLeftBeyondItsEndSpringsBack) {
    make();
    list->reloadData();
    const auto pull = [&] {
        fingers::down({300, 450});
        fingers::move({300, 390});
        fingers::frame();
        EXPECT_EQ(list->offset().y, list->smallestOffset().y - 60 + Touch::kRoll);
    };
    pull();
    list->setTouchEnabled(false);
    fingers::up({300, 400});
    play(0.3);
    EXPECT_EQ(list->offset().y, list->smallestOffset().y);
    list->setTouchEnabled(true);
    // A row is removed while the list springs back.
    pull();
    fingers::up({300, 400});
    play(0.05);
    count = 19;
    list->reloadData();
    play(0.5);
    EXPECT_EQ(list->offset().y, -1400);
    // The list is removed and added again while it scrolls. Then it stands still, and the first tap on it
    // counts.
    fingers::fling({300, 100}, {300, 300});
    list->removeFromParent();
    stage->addChild(list);
    fingers::tap({300, 250});
    EXPECT_EQ(taps.size(), 1u);
}

// Even if all rows fit into the view, a swipe must not press a row's button.
TEST_F(ListTest, ASwipeOnAButtonIsNoPressEvenWhenTheListCannotMove) {
    count = 1;
    fill(*stage);
    const Ref<TableCell> row = list->cellAtIndex(0);
    const Point head = row->toWorld(Point{50, 50});
    fingers::drag({head - Point{0, 15}, head + Point{0, 20}});
    EXPECT_EQ(pressed, 0);
    play(1);                                    // until the list has sprung back
    fingers::drag({head, head + Point{6, 6}});  // a shaky tap
    EXPECT_EQ(pressed, 1);
}

TEST_F(ListTest, AScrollViewMovesOnlyAlongItsDirection) {
    auto view = create<ScrollView>(Size{600, 500});
    view->setDirection(ScrollDirection::vertical);
    view->setScrollSize({450, 2000});
    view->setOffset({0, -1500});
    stage->addChild(view);
    fingers::fling({300, 100}, {350, 300});
    play(2);
    EXPECT_EQ(view->offset().x, 0);
    EXPECT_GT(view->offset().y, -1300);
    EXPECT_LE(view->offset().y, 0);
}

TEST_F(ListTest, AListSurvivesItsDataSource) {
    struct Owner : Node, TableDataSource, TableDelegate {
        int numberOfCells(TableView&) override { return 3; }
        Size cellSize(TableView&) override { return {640, 100}; }
        Ref<TableCell> cellAt(TableView&, int) override { return create<TableCell>(); }
        void cellTouched(TableView&, TableCell&, bool) override { FAIL(); }
    };
    auto owner = create<Owner>();
    list = create<TableView>(owner, Size{640, 500});
    list->setDelegate(owner);
    stage->addChild(list);
    list->reloadData();
    EXPECT_EQ(list->cellsInUse().size(), 3u);
    owner = nullptr;
    fingers::frame();
    fingers::tap({300, 450});
    list->reloadData();
    EXPECT_TRUE(list->cellsInUse().empty());
}

TEST_F(ListTest, TheKeyboardBelongsToOneField) {
    auto one = create<TextField>("name"), two = create<TextField>();
    EXPECT_EQ(one->contentSize(), TextLabel::make("name", "Arial", 20)->contentSize());
    stage->addChild(one);
    stage->addChild(two);
    one->attachKeyboard();
    two->attachKeyboard();
    EXPECT_FALSE(one->isAttached());
    two->removeFromParent();
    EXPECT_FALSE(two->isAttached());
    one->insertText("ab\xE4\xB8\xAD");
    EXPECT_EQ(one->characterCount(), 3);
    one->deleteBackward();
    EXPECT_EQ(one->text(), "ab");
}
