// Widgets, such as boxes, toasts, the wait cover, the carousel and text fields, also with missing layouts and
// unusual input.
#include "Classes/ui/Carousel.h"
#include "Classes/ui/CursorTextField.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/PageBook.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Q9_tableView.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/SCTextField.h"
#include "Classes/ui/SuperAnimation.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/TalkBox.h"
#include "Classes/ui/UiKit.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

using WidgetsTest = UiTest;

// Walks the tree depth first and adds a node before its children, so the result follows the order
// of the children. Tests that take element [0] rely on this. The cast also finds classes derived
// from T.
template <class T>
void collect(Node& node, std::vector<T*>& found) {
    if (auto* const one = dynamic_cast<T*>(&node))
        found.push_back(one);
    for (const auto& child : node.children())
        collect(*child, found);
}
// The search includes `node` itself. The pointers don't own anything: they hold only as long as
// the tree keeps the nodes, so tests collect anew after a change.
template <class T>
std::vector<T*> all(Node& node) {
    std::vector<T*> found;
    collect(node, found);
    return found;
}

// The callback removes the layer that holds the box while the box is still handling the tap. The
// local references keep both objects alive, so the second tap tests whether a box that has left
// the stage stays silent.
TEST_F(WidgetsTest, ABoxCallsBackOnceWhateverTheCallbackRemoves) {
    int answers = 0, below = 0;
    const auto screen = create<Layer>();
    stage->addChild(screen);
    const auto button = ControlButton::make("below", "Arial", 40);
    button->setPosition(320, 590);
    button->onClick([&] { ++below; });
    screen->addChild(button);
    const auto box = create<PopBoxYesOrNo>("Yes", "No");
    // The callback gets a plain pointer. A counted reference would close a circle from the layer
    // to the box to the callback and back to the layer.
    box->setFunc([&, screen = screen.get()] {
        ++answers;
        screen->removeFromParent();  // removes the box too
    });
    screen->addChild(box, 1000);
    play(0.1);
    // This point lies on the button under the box. The box must swallow the tap, or `below` would
    // become 1.
    fingers::tap(Point{320, 590});
    EXPECT_EQ(below, 0);
    const auto buttons = all<ControlButton>(*box);
    ASSERT_EQ(buttons.size(), 2u);
    // The button is chosen by its title, so the test doesn't depend on the order in which the box
    // adds its two buttons.
    const Point yes = fingers::centreOf(*(buttons[0]->title() == "Yes" ? buttons[0] : buttons[1]));
    fingers::tap(yes);
    fingers::tapAtOnce(yes);
    EXPECT_EQ(answers, 1);
    // Empty, because the callback took away the layer and the box went with it.
    EXPECT_TRUE(stage->children().empty());
}

// Wherever the player taps to open a box: a second tap there, half a second later, must not answer unread.
TEST_F(WidgetsTest, ABoxOpensWithNoButtonUnderTheThumb) {
    int opened = 0, answered = 0;
    const auto ask = [&] {
        ++opened;
        const auto box = create<PopBoxYesOrNo>("Yes", "No");
        box->setFunc([&] { ++answered; }, [&] { ++answered; });
        stage->addChild(box, 1000);
    };
    // The button stands at 26 heights, from 60 to 1060 in steps of 40, so that a box whose own
    // buttons lie under one of these points is caught.
    for (float y = 60; y < 1100; y += 40) {
        // Clears away the box that the previous height left open.
        stage->removeAllChildren();
        const auto button = ControlButton::make("Sell", "Arial", 40);
        button->setPosition(440, y);
        button->onClick(ask);
        stage->addChild(button);
        play(1);
        // The first tap opens the box, the second falls on the same point of the open box half a
        // second later.
        for (int i = 0; i < 2; ++i) {
            fingers::tapAtOnce({440, y});
            play(0.5);
        }
    }
    // One opening for each of the 26 heights. A larger number would mean that the second tap went
    // through the box to the button below it.
    EXPECT_EQ(opened, 26);
    EXPECT_EQ(answered, 0);
}

TEST_F(WidgetsTest, ACoveredBoxWaitsForItsTurn) {
    int lower = 0, upper = 0;
    const auto question = create<PopBox_4>();
    question->setFunc([&] { ++lower; }, {}, {});
    stage->addChild(question, 1000);
    play(0.1);
    // The place is noted before the second box appears, since the same point is tapped once while
    // the first box is covered and once after that.
    const Point expand = fingers::centreOf(*all<ControlButton>(*question)[0]);
    const auto news = create<SurePopBox>();
    news->setFunc([&] { ++upper; });
    // Both boxes have the same z-order, 1000, so the one added later lies on top.
    stage->addChild(news, 1000);
    play(0.1);
    fingers::tap(expand);
    EXPECT_EQ(lower, 0);
    fingers::tap(*all<ControlButton>(*news)[0]);
    play(0.1);
    EXPECT_EQ(upper, 1);
    fingers::tap(expand);
    EXPECT_EQ(lower, 1);
}

// The z-order decides, not the order of adding: `older` is added first but with 1000, `news` after
// it with 99. Hence the callback of `older` counts in `upper`.
TEST_F(WidgetsTest, TheTopmostBoxTakesTheTap) {
    int upper = 0, lower = 0;
    const auto news = create<SurePopBox>(), older = create<SurePopBox>();
    older->setFunc([&] { ++upper; });
    news->setFunc([&] { ++lower; });
    stage->addChild(older, 1000);
    stage->addChild(news, 99);
    play(0.1);
    const Point sure = fingers::centreOf(*all<ControlButton>(*older)[0]);
    fingers::tap(sure);
    // Puts both counters into one number: 10 means that the upper box answered once and the lower
    // one not at all. After the next tap at the same point, 11 means once each.
    EXPECT_EQ(upper * 10 + lower, 10);
    play(0.4);
    fingers::tap(sure);
    EXPECT_EQ(upper * 10 + lower, 11);
    struct Bare : ModalLayer {};  // without a layout, a box removes itself
    // The box leaves its parent while it is being added, so adding a child must survive the
    // child's removal. The empty stage also shows that the two boxes above have gone.
    stage->addChild(create<Bare>());
    EXPECT_TRUE(stage->children().empty());
}

TEST_F(WidgetsTest, ALongMessageKeepsClearOfTheButtons) {
    // The three lengths are 16, 480 and 3200 characters: a line, a paragraph, and far more than
    // fits at the usual size.
    for (const int words : {2, 60, 400}) {
        const auto box = create<PopBoxYesOrNo>("Yes", "No");
        std::string text;
        for (int i = 0; i < words; ++i)
            text += "lantern ";
        box->setTexts("short");
        // The second call must replace the short text and arrange the box again. A layout kept
        // from the first call would let the long message run over the buttons.
        box->setTexts(text);
        stage->addChild(box);
        const auto labels = all<TextLabel>(*box);
        // The label is found by its whole text, so the box has to keep the message in one label
        // and unshortened.
        const Node& message = **std::ranges::find(labels, text, &TextLabel::text);
        const Rect panel = all<NineSlice>(*box)[0]->boundingBox();
        EXPECT_LE(message.boundingBox().top(), panel.top()) << words;
        EXPECT_LE(panel.height, 1136);
        for (const Node* const button : all<ControlButton>(*box)) {
            EXPECT_GE(message.boundingBox().y, button->boundingBox().top()) << words;
            EXPECT_GE(button->boundingBox().y, panel.y) << words;
        }
        box->removeFromParent();
    }
}

TEST_F(WidgetsTest, RowsWaitOutOfSightUntilTheySlideIn) {
    const auto list = create<RowList>(Rect{20, 300, 600, 200}, Size{574, 100});
    list->rows<Node>([](Node&, int) {});
    stage->addChild(list);
    list->show(2);
    // No frame has run since `show`, so this is the state before the first picture. Rows that
    // started in place would flash up there before they slide in.
    for (const auto& cell : list->table()->cellsInUse())
        EXPECT_GE(cell->position().x, list->place().width);
}

// The rows are refreshed while a finger is down. If they show the same as before, the press must
// still count; if they show something else, it must not, as the player would buy what he hasn't
// seen.
TEST_F(WidgetsTest, AnAnswerCancelsAPressOnlyIfItChangesTheRows) {
    struct Row : Node {
        // Members are initialised before the constructor's body runs, so the button exists here
        // although it is declared below.
        Row() { addChild(button); }
        Ref<ControlButton> button = ControlButton::make("", "Arial", 20);
    };
    std::vector<std::string> offers{"Bread", "Salt"}, pressed;
    const auto list = create<RowList>(Rect{0, 300, 600, 200}, Size{600, 100});
    // A row can be filled many times, so everything that depends on the index is set anew each
    // time. The click handler keeps its own copy of the offer and reports what the row showed when
    // it was filled, even if `offers` has changed since.
    list->rows<Row>([&](Row& row, int index) {
        const std::string offer = offers[static_cast<std::size_t>(index)];
        row.button->setPreferredSize({200, 60});
        row.button->setPosition(300, 50);
        row.button->setTitle(offer);
        row.button->onClick([&pressed, offer] { pressed.push_back(offer); });
    });
    stage->addChild(list);
    list->show(0);
    list->refresh(2);
    EXPECT_TRUE(list->table()->childByTag(111)->isVisible()) << "the bar comes with the rows";
    play(1);
    // The list covers heights 300 to 500, so its first row lies between 400 and 500 and the
    // button's centre at 450. The button is 200 wide, from 200 to 400, which leaves x = 500 on the
    // bare row.
    for (const Point place : {Point{300, 450}, {500, 450}}) {  // the button, and the row beside it
        // The handler for whole rows is set only for the second place. In the first pass just the
        // button can report a press.
        if (place.x == 500)
            list->touched = [&](int index) { pressed.push_back(offers[static_cast<std::size_t>(index)]); };
        // Presses at `place`, lets the new offers arrive while the finger is down, lifts the
        // finger a frame later and returns what was counted. The second of waiting at the start
        // separates a press from the refresh before it.
        const auto pressWhile = [&](const std::vector<std::string>& news) {
            play(1);
            pressed.clear();
            fingers::down(place);
            offers = news;
            list->refresh(static_cast<int>(offers.size()));
            fingers::frame();
            fingers::up(place);
            return pressed;
        };
        // The result isn't checked: this call only brings the rows back to Bread and Salt. In the
        // second pass they still show Wine and Bread from the end of the first, and the next call
        // needs rows that don't change.
        pressWhile({"Bread", "Salt"});
        EXPECT_EQ(pressWhile({"Bread", "Salt"}), std::vector<std::string>{"Bread"});
        // The first row changes from Bread to Wine under the finger, so neither of the two may be
        // counted.
        EXPECT_EQ(pressWhile({"Wine", "Bread"}), std::vector<std::string>{});
        EXPECT_EQ(pressWhile({"Wine", "Bread"}), std::vector<std::string>{"Wine"}) << "the next press counts";
    }
}

TEST_F(WidgetsTest, RowsThatAnAnswerHasChangedTakeNoTapBeforeTheyAreSeen) {
    std::vector<int> picked;
    const auto list = create<RowList>(Rect{0, 300, 600, 300}, Size{600, 100});
    int first = 0;
    list->rows<TextLabel>([&](TextLabel& row, int index) { row.setText(formatText("%d", first + index)); });
    list->touched = [&](int index) { picked.push_back(index); };
    stage->addChild(list);
    list->show(3);
    play(1);
    // The number of rows stays at three and only their texts change, the last one from "2" to
    // "12". The list has to notice a change of content, not just of count.
    first = 10;
    list->refresh(3);
    fingers::frame();
    // Three rows of 100 fill the heights from 300 to 600 from the top down, so 350 lies in the row
    // with index 2.
    fingers::tapAtOnce({300, 350});
    EXPECT_EQ(picked, std::vector<int>{});
    play(0.5);
    fingers::tapAtOnce({300, 350});
    EXPECT_EQ(picked, std::vector{2});
}

// The taps lead to no other page here. The buttons must be usable afterwards, or the player would
// be stuck with a dead bar.
TEST_F(WidgetsTest, ARefusedSwitchLeavesTheBarAlive) {
    const auto bar = create<DownBar>();
    stage->addChild(bar);
    play(0.1);
    for (const ControlButton* const button : all<ControlButton>(*bar))
        fingers::tap(*button);
    for (const ControlButton* const button : all<ControlButton>(*bar))
        EXPECT_TRUE(button->isEnabled());
}

TEST_F(WidgetsTest, ANewToastReplacesTheOld) {
    // Both are shown without a frame between them, so the second has to remove the first at once
    // and not wait for it to fade.
    for (const char* const text : {"one", "two"})
        LightweightNotification::show(text, 0);
    play(0.1);
    const auto labels = all<TextLabel>(*stage);
    ASSERT_EQ(labels.size(), 1u);
    EXPECT_EQ(labels[0]->text(), "two");
    play(3);
    EXPECT_TRUE(all<TextLabel>(*stage).empty());
    // After three seconds the short text had gone, but the long one is still there: the time grows
    // with the length of the text.
    LightweightNotification::show("There is time to read a whole sentence before it goes.", 0);
    play(3);
    EXPECT_FALSE(all<TextLabel>(*stage).empty());
}

TEST_F(WidgetsTest, AToastFollowsToThePageThatReplacesItsOwn) {
    const auto next = create<Scene>();
    // Shows the toast and replaces the page within the same timer call, so the toast is put on a
    // page that is about to go. It must turn up on the next page exactly once.
    stage->startTimer("answer", {.repeats = 0}, [&next](float) {
        LightweightNotification::show("done", 0);
        engine::director().replace(next);
    });
    play(0.1);
    EXPECT_EQ(all<TextLabel>(*next).size(), 1u);
    const auto last = create<Scene>();
    LightweightNotification::show("tapped", 0);  // a tap comes before the frame's timers
    engine::director().replace(last);
    play(0.1);
    EXPECT_EQ(all<TextLabel>(*last).size(), 1u);
}

TEST_F(WidgetsTest, AToastKeepsOffWhatHasChanged) {
    LightweightNotification::show("done", 0);
    // Measures the text in world coordinates, because the toast may move through any of its
    // parents. `at` throws if there is no label, which fails the test cleanly.
    const auto placeOfText = [this] {
        const TextLabel* const label = all<TextLabel>(*stage).at(0);
        return label->toWorld().apply(Rect({}, label->contentSize()));
    };
    const Rect before = placeOfText();
    // This area begins 100 above the text, so the toast has no reason to move, not even by a
    // fraction.
    LightweightNotification::keepOff({0, before.top() + 100, 640, 100});
    EXPECT_EQ(placeOfText(), before);
    // This area reaches from 50 below the lower edge of the text to 50 above it. The text has to
    // end up over its upper edge, `before.y + 50`.
    LightweightNotification::keepOff({0, before.y - 50, 640, 100});
    EXPECT_GT(placeOfText().y, before.y + 50);
}

// The toast is there before the box. It has to give way when the box opens, though nobody calls
// `keepOff` here.
TEST_F(WidgetsTest, AToastLeavesTheNextQuestionReadable) {
    LightweightNotification::show("done", 0);
    const auto box = create<PopBoxYesOrNo>("Yes", "No");
    box->setTexts("Once more?");
    stage->addChild(box);
    play(0.1);
    // Gives the height of the middle of a text in world coordinates. A text that isn't found
    // counts as 0, so a toast that has vanished fails the comparison.
    const auto heightOf = [this](const std::string& text) {
        for (const TextLabel* const label : all<TextLabel>(*stage))
            if (label->text() == text)
                return label->toWorld(Point{0, label->contentSize().height / 2}).y;
        return 0.0f;
    };
    EXPECT_GT(heightOf("done"), heightOf("Once more?") + 100);
}

TEST_F(WidgetsTest, TheWaitingOverlayCountsRealTime) {
    registerUiKit();
    const std::string noAnswer = LocalizedText("ServerNoAnswer");
    WaitProgress::cover(*stage);
    // If the overlay counted scaled time, 19 seconds would pass for 57 and the message would come
    // too early. It must appear between 19 and 22 real seconds.
    director().setTimeScale(3);
    play(19);
    EXPECT_FALSE(sight::sees(noAnswer));
    play(3);
    EXPECT_TRUE(sight::sees(noAnswer));
    // The director is shared, so the scale must go back to 1 for the tests that follow. The checks
    // above are EXPECT, not ASSERT, so that this line is reached even when they fail.
    director().setTimeScale(1);
}

TEST_F(WidgetsTest, ADialogueTurnsItsPagesAndEnds) {
    int ended = 0, finished = 0;
    const auto box = create<TalkBox>();
    // Speaker 7 isn't in the tables and has no picture of a head. His page must be shown all the
    // same and not skipped.
    box->setFunc([&] { ++ended; },
                 {{.speaker = 121014, .text = "first"}, {.speaker = 7, .text = "a stranger"}});
    box->SetFinishHandler([&] { ++finished; });
    stage->addChild(box);
    play(0.5);
    const auto buttons = all<ControlButton>(*box);
    ASSERT_EQ(buttons.size(), 1u);
    const Point next = fingers::centreOf(*buttons[0]);
    fingers::tap(next);
    play(0.5);
    // Turning from the first page to the second isn't an end, so neither of the two callbacks may
    // have run.
    EXPECT_EQ(ended + finished, 0);
    EXPECT_TRUE(
        std::ranges::any_of(all<TextLabel>(*box), [](auto* label) { return label->text() == "a stranger"; }));
    fingers::tap(next);
    play(0.5);
    // The tap on the last page calls each callback once, and the box removes itself.
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(stage->children().empty());
}

TEST_F(WidgetsTest, MembersCanBeRemovedFromACarousel) {
    const auto ring = Carousel::create({640, 600}, {320, 560}, 230, 60, 5);
    stage->addChild(ring);
    for (const int kind : {121014, 122032, 121033})
        ring->addMemberWithCardId(kind, true, 1, 1, false);
    // The member in front is the last one, and it is removed next. The index 2 would then point
    // past the two members that remain.
    ring->setMiddleMember(2, false);
    ring->removeMember(121033);
    EXPECT_LT(ring->middleMember(), ring->memberCount());
    ring->setMiddleMember(0, true);
    play(0.1);
    ring->removeMember(121014);  // while the ring turns
    ring->removeMember(122032);
    // The ring is empty now. A tap and a swipe must find no member and must not divide by their
    // number.
    fingers::tap(Point{320, 560});
    fingers::fling({320, 560}, {120, 560});
    play(2);
    EXPECT_EQ(ring->memberCount(), 0);
    // A ring that has been emptied must work again, without a leftover of the turn that was
    // interrupted.
    for (const int kind : {121014, 122032})
        ring->addMemberWithCardId(kind, true, 1, 1, false);
    ring->setMiddleMember(0, false);
    ring->setMiddleMember(1, true);
    play(2);
    EXPECT_EQ(ring->middleMember(), 1);
}

TEST_F(WidgetsTest, ACarouselAndAPagedListTurnOnceForEachCall) {
    const auto ring = Carousel::create({640, 600}, {320, 560}, 230, 60, 5);
    stage->addChild(ring);
    for (const int kind : {121014, 122032, 121033, 121014, 122032})
        ring->addMemberWithCardId(kind, true, 1, 1, false);
    const auto book = create<PageBook>(Size{640, 740});
    stage->addChild(book);
    book->show(9);
    // Each call comes 0.1 seconds after the last, while the previous turn still runs. Three calls
    // must add up to three steps and not restart the same one.
    for (int i = 0; i < 3; ++i) {
        ring->turn(1);
        book->turn(1);
        play(0.1);
    }
    play(2);
    EXPECT_EQ(ring->middleMember(), 3);
    EXPECT_EQ(book->page(), 3);
    fingers::look();
    fingers::down({320, 560});  // a finger rests on the ring
    // The turn is asked for while a finger holds the ring. It must neither get lost nor be undone
    // when the finger lifts, so the front goes from 3 to 4.
    ring->turn(1);
    play(0.1);
    fingers::up({320, 560});
    play(1);
    EXPECT_EQ(ring->middleMember(), 4);
}

TEST_F(WidgetsTest, ACarouselFollowsTheFingerAndEndsAtTheNearestMember) {
    struct Watcher : CarouselDelegate {
        // Collects the events as text, so a comparison checks their kind, their order and that
        // there are no others.
        std::string told;
        void memberNodeTouched(int, unsigned index) override { told += formatText("touched %d ", index); }
        void middleMemberChanged(int, unsigned index) override { told += formatText("front %d ", index); }
    } watcher;
    const auto ring = Carousel::create({640, 500}, {320, 75}, 272, 75, 5);
    ring->set_delegate(&watcher);
    stage->addChild(ring);
    for (const int kind : {121014, 122032, 121033, 122036, 123076})
        ring->addMemberWithCardId(kind, true, 1, 1, false);
    // Lets time pass, then returns what has been reported and empties the record, so that each
    // check sees only its own events.
    const auto told = [&](double seconds) {
        play(seconds);
        return std::exchange(watcher.told, "");
    };
    // A member that was dragged a little past the front turns back, not once around.
    fingers::drag({200, 100}, {560, 100});
    EXPECT_EQ(told(0.5), "front 4 ");
    fingers::drag({560, 100}, {200, 100});
    EXPECT_EQ(told(0.5), "front 0 ");
    // A low frame rate doesn't make the ring slower.
    fingers::drag({200, 100}, {280, 100});
    // Five frames of 0.1 seconds make the same half second as above, but in few large steps.
    for (int i = 0; i < 5; ++i)
        director().frame(0.1);
    EXPECT_EQ(told(0), "front 4 ");
    fingers::drag({280, 100}, {200, 100});
    EXPECT_EQ(told(0.5), "front 0 ");
    // A tap while the ring turns brings the nearest member to the front.
    for (int frames = 0; frames < 30; ++frames) {
        fingers::drag({200, 100}, {280, 100});
        play(frames / 60.0);
        fingers::tapAtOnce({320, 100});
        EXPECT_NE(told(1).find(formatText("front %d ", ring->middleMember())), std::string::npos) << frames;
        // Puts the ring back without a turn, and the next line drops any event that this causes.
        ring->setMiddleMember(0, false);
        told(0);
    }
    // A slow swipe turns the ring as far as a fast one.
    const auto wayOf = [&](double seconds) {
        fingers::down({200, 100});
        const Point from = ring->memberNode(0)->position();
        for (int i = 1; i <= 40; ++i) {
            play(seconds / 40);
            fingers::move({200 + static_cast<float>(i), 100});
        }
        fingers::frame();
        const float way = ring->memberNode(0)->position().x - from.x;
        fingers::up({240, 100});
        told(1);
        return way;
    };
    const float fast = wayOf(0.1), slow = wayOf(2);
    // The card may lag behind the finger at first, but of the 40 points more than 25 must arrive.
    EXPECT_GT(fast, 25);
    EXPECT_NEAR(slow, fast, 4);
    // The ring ignores a second finger.
    fingers::down({200, 100});
    fingers::down({500, 100}, 1);
    fingers::move({560, 100}, 1);
    fingers::frame();
    // The first finger rests and only the second moves, by 60 points, so the front card stays at
    // the ring's centre, x = 320.
    EXPECT_NEAR(ring->memberNode(0)->position().x, 320, 1);
    fingers::up({560, 100}, 1);
    fingers::up({200, 100});
    told(1);
    // The whole front card takes taps. A tap on a card beside it turns that card to the front.
    for (const Point corner : {Point{175, 20}, Point{465, 440}}) {
        fingers::tap(corner);
        EXPECT_EQ(told(0.5), "touched 0 ");
    }
    // The place is read from the member, as it depends on how the ring spreads its cards.
    fingers::tap(Point{ring->memberNode(1)->position().x + 20, 160});
    EXPECT_EQ(told(1), "front 1 ");
}

TEST_F(WidgetsTest, ABoxDimsTheWholeWindowWhereverItsParentIs) {
    const auto part = create<Layer>();
    // The box has to make up for the shift with its own position, -40 and 30. Otherwise a strip of
    // the window would stay bright and take taps.
    part->setPosition(40, -30);
    stage->addChild(part);
    const auto box = create<SurePopBox>();
    part->addChild(box);
    EXPECT_EQ(box->toWorld(Point{}), Point{});
}

TEST_F(WidgetsTest, PastedTextStaysInItsFrame) {
    const auto field = SCTextField::textFieldWithPlaceHolder("name", "Arial", 30);
    const auto frame = create<NineSlice>();
    frame->setPreferredSize({200, 50});
    field->setBgImg(frame);
    stage->addChild(field);
    field->insertText("WWWWWWWWWWWWWWWWWWWW");
    // The field must not become wider than its frame of 200, but it must not drop the text either,
    // hence the lower limit of 100.
    EXPECT_LE(field->contentSize().width, 200);
    EXPECT_GT(field->contentSize().width, 100);

    field->setPosition(300, 500);
    play(0.1);
    const Point centre = fingers::centreOf(*field);
    // A finger that moves 60 points is dragging, so the field must not open the keyboard. The 15
    // points further down still count as a tap.
    fingers::drag(centre, centre + Point{60, 0});
    EXPECT_FALSE(field->isAttached());
    fingers::look();
    fingers::drag(centre, centre + Point{15, 0});  // a shaky tap
    EXPECT_TRUE(field->isAttached());
}

TEST_F(WidgetsTest, ATextFieldKeepsWholeCharacters) {
    const auto field = SCTextField::textFieldWithPlaceHolder("name", "Arial", 20);
    stage->addChild(field);
    // The limit counts bytes. One letter and two characters of three bytes make exactly seven, so
    // what is typed after them adds nothing.
    field->setLimitLength(7);
    for (const char* const typed : {"a", "\xE9\x9D\x92", "\xE9\xBE\x99", "\n", "x"})
        field->insertText(typed);
    EXPECT_EQ(field->getString(), "a\xE9\x9D\x92\xE9\xBE\x99");  // the limit of seven bytes is reached
    const float full = field->contentSize().width;
    field->compose("x");
    EXPECT_EQ(field->contentSize().width, full) << "characters beyond the limit must not be shown";
    // As a password the field shows one star for a character, not for a byte: after the deletion
    // four bytes are left, but two stars. Deleting takes all three bytes of a character, or an
    // invalid rest would stay.
    field->setIsPwd(true);
    field->deleteBackward();
    EXPECT_EQ(field->getString(), "a\xE9\x9D\x92");
    EXPECT_EQ(field->text(), "**");
    field->compose("x");
    // Text that is still being composed already belongs to the string. It fits now: four bytes and
    // one more are within seven.
    EXPECT_EQ(field->getString(), "a\xE9\x9D\x92x");
    EXPECT_GT(field->contentSize().width, TextLabel::make("**", "Arial", 20)->contentSize().width);
    field->compose("");
    for (int i = 0; i < 3; ++i)
        field->deleteBackward();
    EXPECT_EQ(field->getString(), "");
}

TEST_F(WidgetsTest, FieldsWithACursorFillTheirLines) {
    const auto line = create<CursorTextField>("name", "Arial", 20);
    stage->addChild(line);
    for (int i = 0; i < 12; ++i)
        line->insertText("\xE9\x9D\x92");
    EXPECT_EQ(line->text().size(), 30u);  // the limit: ten characters of three bytes

    const auto box = create<MultiLineCursorTextField>("text", "Arial", 20, Size{100, 70});
    stage->addChild(box);
    box->insertText("a");
    EXPECT_EQ(box->text(), "");  // without a length limit the field takes no text
    box->setLimitLength(20);
    // The fourth word is refused for lack of room, not because of the limit: the text has 12 bytes
    // with its two line breaks, and four more would stay under 20.
    for (const char* const typed : {"wwww", "wwww", "mm", "wwww"})
        box->insertText(typed);
    EXPECT_EQ(box->text(), "wwww\nwwww\nmm");  // the field has room for three lines
    // Two deletions take the letters of "mm", the third takes the line break, which counts as a
    // character of its own.
    for (int i = 0; i < 3; ++i)
        box->deleteBackward();
    EXPECT_EQ(box->text(), "wwww\nwwww");
    box->setPosition(300, 500);
    play(0.1);
    fingers::tap(*box);
    EXPECT_TRUE(box->isAttached());
    // A tap outside the field ends the input.
    fingers::tap(Point{50, 900});
    EXPECT_FALSE(box->isAttached());
}

TEST_F(WidgetsTest, ThingsMissingInTheTablesAreLeftOut) {
    // For an unknown kind there is no head, so callers must expect null. A whole card is made in
    // any case.
    EXPECT_EQ(SuperCard::CreateHead(7, 1), nullptr);
    EXPECT_NE(SuperCard::CreateCard(7, 1), nullptr);
    // The lookup finds nothing, and its result goes straight into the next function, which has to
    // accept that.
    EXPECT_EQ(CreateAnimation(LookupAnimationConfigByName("nothing")), nullptr);
    struct Empty : Object, TableDataSource {
        int numberOfCells(TableView&) override { return 0; }
        Size cellSize(TableView&) override { return {100, 50}; }
        Ref<TableCell> cellAt(TableView&, int) override { return nullptr; }
    };
    const auto source = create<Empty>();
    // The list gets a plain pointer to its source, so the test holds the reference until the end.
    // With no rows, a reload must not ask for a cell, which would be null.
    const auto list = create<Q9_tableView>(source.get(), Size{100, 300});
    stage->addChild(list);
    list->reloadData();
    list->removeSelf();
    EXPECT_TRUE(stage->children().empty());
}

}  // namespace
