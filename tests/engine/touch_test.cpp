// Touches: which nodes get them, in which order, and what moves they receive; and the look of buttons.
#include "engine/touch.h"
#include "engine/control_button.h"
#include "engine/sprite.h"
#include "tests/support/fingers.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

// Claims touches inside its area and adds its name to `heard`.
struct Claimer : Node {
    Claimer(std::vector<std::string>& heard, std::string name, int number, bool swallows, Rect place,
            bool list = false)
        : heard(heard), name(std::move(name)), list(list) {
        setContentSize(place.size());
        setPosition(place.corner());
        listenToTouches(number, swallows);
    }
    bool touchBegan(Touch& touch) override {
        // The point is converted to the node's own coordinates, so the area starts at the origin
        // wherever the node and its parents stand. A touch outside leaves no entry in `heard`.
        if (!Rect(Point{}, contentSize()).contains(touch.point(*this)))
            return false;
        heard.push_back(name);
        return true;
    }
    void touchMoved(Touch& touch) override { steps.push_back(touch.step()); }
    void touchEnded(Touch& touch) override {
        ended = true;
        speed = touch.speed();
        // A touch counts as a tap only if the finger stayed in place and no node with a smaller
        // touch number took it. That is how a list tells a tap on its row from a press of a button
        // in the row.
        tapped = !touch.hasMoved() && !touch.wasTakenBelow(touchNumber());
    }
    bool isList() const override { return list; }
    std::vector<std::string>& heard;
    std::string name;
    bool list, ended = false, tapped = false;
    std::vector<Point> steps;
    Point speed;
};

// Takes all touches, as the wait cover does.
struct WaitNode : Layer {
    // Nodes with smaller numbers are served first, so the smallest int puts this one before the
    // others.
    WaitNode() { listenToTouches(INT_MIN, true); }
    bool isModal() const override { return true; }
    bool coversAll() const override { return true; }
    bool touchBegan(Touch&) override { return true; }
};

constexpr int kMin = INT_MIN;
// The tests tap at (310, 550), the centre of `kSpot`. That point also lies in `kRow` and `kWhole`,
// but not in `kAway`, which ends at y = 400.
const Rect kWhole(0, 0, 640, 1136), kRow(0, 500, 640, 100), kSpot(280, 520, 60, 60), kAway(0, 0, 640, 400);

struct Piece {
    const char* name;
    int number;
    bool swallows;
    Rect place;
    // The parent has to stand earlier in the list, because `add` looks it up among the nodes
    // already made.
    int parent = -1;    // index of the piece that contains this piece; -1: none
    bool list = false;  // a list, which also clips its children
    int z = 0;
};

struct TouchTest : StageTest {
    std::vector<std::string> heard;
    std::vector<Ref<Claimer>> nodes;
    Ref<Claimer> add(const Piece& piece) {
        auto node = create<Claimer>(heard, piece.name, piece.number, piece.swallows, piece.place, piece.list);
        if (piece.list)
            node->setClip({Point{}, piece.place.size()});
        node->setZ(piece.z);
        if (piece.parent >= 0) {
            // `place` is given in stage coordinates for children too, so the parent's corner is
            // taken off: `kSpot` at (280, 520) in a parent at (0, 500) goes to (280, 20). This
            // holds for parents that are neither scaled nor turned.
            node->setPosition(piece.place.corner() - nodes[piece.parent]->toWorld(Point{}));
            nodes[piece.parent]->addChild(node);
        } else {
            stage->addChild(node);
        }
        // The position in `nodes` is the index that `Piece::parent` refers to, so each piece has
        // to be appended in order.
        nodes.push_back(node);
        return node;
    }
    static Ref<ControlButton> addButton(Node& parent, Point place, std::function<void()> clicked) {
        auto button = ControlButton::make("Go", "Arial", 20);
        button->setPreferredSize({100, 60});
        button->setPosition(place);
        button->onClick(std::move(clicked));
        parent.addChild(button);
        return button;
    }
    ~TouchTest() override { nodes.clear(); }
};

}  // namespace

// Arrangements of the game's screens, each with a tap on the middle of `kRow`. `served` names the nodes that
// get the touch, in this order. A list stands in capitals if it takes the touch for a tap on a row.
TEST_F(TouchTest, TouchesReachTheRightNodesOnEveryScreen) {
    const Piece pages{"pages", -1, false, kWhole};  // a screen that turns pages by a swipe
    // `listInPages` names piece 0 as its parent, so it only fits cases that begin with `pages`.
    const Piece list{"list", 0, false, kWhole, -1, true}, listInPages{"list", 0, false, kWhole, 0, true};
    // Smaller numbers come first. Among equal numbers a child comes before its parent, and what is
    // drawn later or has a higher z before what lies under it. A swallowing node keeps the touch
    // from the nodes behind it, but a list that contains it still hears the touch, so that it can
    // scroll: a button at -1000 in a list at 0 gives "button list". A plain parent at the same
    // number hears it as well if it doesn't swallow ("arrow layer"), but a screen at 20 around a
    // reward at -1 does not.
    const struct {
        const char* what;
        const char* served;
        std::vector<Piece> pieces;
    } cases[] = {
        {"a row's large button", "pages button LIST", {pages, listInPages, {"button", 0, true, kRow, 1}}},
        {"a row's head", "head pages list", {pages, listInPages, {"head", -1, true, kSpot, 1}}},
        {"a row's small button", "button list", {list, {"button", -1000, true, kSpot, 0}}},
        {"a screen button over a list", "button", {list, {"button", -10000, true, kSpot}}},
        {"a slot of the map", "field LIST", {list, {"field", 0, true, kSpot, 0}}},
        {"an overlay's list over another",
         "UPPER overlay",
         {list,
          {"slot", 0, true, kSpot, 0},
          {"overlay", 0, true, kWhole},
          {"upper", 0, false, kWhole, 2, true}}},
        {"a pop-up over newer heads",
         "popup",
         {{"screen", 0, false, kWhole},
          {"popup", -1, true, kWhole, 0, false, 9},
          {"head", -1, true, kSpot, 0}}},
        {"the closed pop-up", "rename", {{"rename", -1, true, kSpot}, {"popup", -1, true, kAway}}},
        {"a button on the top bar", "button", {{"bar", 1, true, kRow}, {"button", 0, true, kSpot, 0}}},
        {"the top bar", "bar", {{"bar", 1, true, kRow}, {"button", 0, true, kAway, 0}}},
        {"a button on the carousel", "button", {{"ring", 2, true, kWhole}, {"button", 0, true, kSpot}}},
        {"a later text field beside the button",
         "field sure",
         {{"page", 0, true, kWhole},
          {"box", 0, true, kWhole},
          {"sure", -1, true, kSpot, 1},
          {"field", -1, false, kWhole, 1}}},
        {"an earlier text field",
         "sure",
         {{"box", 0, true, kWhole}, {"field", -1, false, kWhole, 0}, {"sure", -1, true, kSpot, 0}}},
        {"the server list",
         "choice LIST",
         {{"choice", -1, false, kWhole}, {"list", 0, false, kWhole, 0, true}}},
        {"skip in the battle", "skip", {{"battle", 0, true, kWhole}, {"skip", 0, true, kSpot, 0}}},
        {"a card in the battle", "battle", {{"battle", 0, true, kWhole}, {"skip", 0, true, kAway, 0}}},
        {"an arrow", "arrow layer", {{"layer", 0, false, kWhole}, {"arrow", 0, true, kSpot, 0}}},
        {"a reward", "reward", {{"screen", 20, false, kWhole}, {"reward", -1, true, kSpot, 0}}},
        {"a mail", "LIST screen", {{"screen", 0, false, kWhole}, {"list", 0, false, kWhole, 0, true}}},
        {"a name in the chat",
         "name LIST",
         {{"tab", kMin + 8, true, kAway},
          {"list", kMin + 8, false, kWhole, -1, true},
          {"name", kMin + 8, true, kRow, 1}}},
        {"a tab over a row that is out of sight",
         "tab",
         {{"tab", kMin + 8, true, kRow},
          {"list", kMin + 8, false, kAway, -1, true},
          {"row", kMin + 8, true, kRow, 1}}},
        {"an open name menu over the next row",
         "menu LIST",
         {{"list", kMin + 8, false, kWhole, -1, true},
          {"row", kMin + 8, true, kAway, 0, false, 2},
          {"menu", kMin + 8, true, kSpot, 1},
          {"next", kMin + 8, true, kRow, 0, false, 1}}},
        {"the share dialog", "dialog", {{"page", 0, false, kWhole}, list, {"dialog", 0, true, kWhole}}},
        {"a screen button under it",
         "button",
         {{"button", -10000, true, kSpot}, {"dialog", 0, true, kWhole}}},
        {"a box over the waiting overlay",
         "button",
         {{"box", kMin + 4, true, kWhole},
          {"button", kMin + 3, true, kSpot, 0},
          {"wait", kMin + 5, true, kWhole}}},
        {"the function box", "box", {{"box", kMin + 20, true, kWhole}, {"bar", -9985, true, kRow}}},
        {"claim under the bet menu",
         "menu claim LIST",
         {{"menu", -1, false, kWhole}, {"list", 0, false, kWhole, 0, true}, {"claim", 0, true, kSpot, 1}}},
        {"a gift in a scroll view",
         "gift view",
         {{"view", 0, false, kWhole, -1, true}, {"gift", -1, true, kSpot, 0}}},
        {"the open chat window",
         "window",
         {{"window", kMin + 9, true, kWhole}, {"chat", kMin + 10, true, kSpot}}},
        {"a notice over a page",
         "notice",
         {{"page", -10000, true, kSpot}, {"notice", kMin + 10, true, kWhole}}},
        {"a notice over the chat",
         "send",
         {{"send", kMin + 8, true, kSpot}, {"notice", kMin + 10, true, kWhole}}},
        {"two boxes", "upper", {{"lower", kMin + 4, true, kWhole}, {"upper", kMin + 4, true, kWhole}}},
        {"two boxes with a button at one place",
         "yes",
         {{"lower", kMin + 4, true, kWhole},
          {"no", kMin + 3, true, kSpot, 0},
          {"upper", kMin + 4, true, kWhole},
          {"yes", kMin + 3, true, kSpot, 2}}},
        {"numbers far apart",
         "first second third last",
         {{"last", INT_MAX, false, kWhole},
          {"third", 0, false, kWhole},
          {"second", -1, false, kWhole},
          {"first", kMin + 3, false, kWhole}}},
    };
    for (const auto& [what, served, pieces] : cases) {
        for (const Piece& piece : pieces)
            add(piece);
        fingers::tap({310, 550});
        std::string told;
        for (const std::string& name : heard) {
            // Finds a node for each word, as only pieces of this case write to `heard`. Names have
            // to be unique within a case, or the wrong node's `tapped` would be read.
            const auto node =
                std::find_if(nodes.begin(), nodes.end(), [&](const auto& n) { return n->name == name; });
            std::string word = name;
            if ((*node)->list && (*node)->tapped)
                std::transform(word.begin(), word.end(), word.begin(), ::toupper);
            told += (told.empty() ? "" : " ") + word;
        }
        EXPECT_EQ(told, served) << what;
        // The next case counts its parents from 0 again, so `nodes` has to be emptied together
        // with the stage.
        stage->removeAllChildren();
        nodes.clear();
        heard.clear();
    }
}

TEST_F(TouchTest, ATapThatClosesALayerReachesNothingBelow) {
    struct Popover : Claimer {
        using Claimer::Claimer;
        bool touchBegan(Touch& touch) override {
            // The popover leaves the stage first and claims the touch afterwards. The touch then
            // belongs to a node that is gone: it has to be cancelled, and must not fall through to
            // the button behind.
            removeFromParent();
            return Claimer::touchBegan(touch);
        }
        void touchCancelled(Touch&) override { heard.push_back("cancelled"); }
    };
    add({"button", 0, true, kSpot});
    stage->addChild(create<Popover>(heard, "popover", -5, true, kWhole));
    fingers::tap({310, 550});
    EXPECT_EQ(heard, (std::vector<std::string>{"popover", "cancelled"}));
    fingers::tap({310, 550});
    EXPECT_EQ(heard.back(), "button");
}

TEST_F(TouchTest, NodesBelowAModalLayerGetNoTouches) {
    struct Modal : Claimer {
        using Claimer::Claimer;
        bool isModal() const override { return true; }
    };
    // By its number this node would be served first, but it lies behind the modal layer and is
    // shut out. "upper" is drawn in front of that layer, yet its number 5 comes after the layer's
    // 0, which swallows the touch.
    add({"lower", kMin, true, kSpot});
    const auto modal = create<Modal>(heard, "modal", 0, true, kRow);
    stage->addChild(modal, 1);
    add({"upper", 5, false, kSpot, -1, false, 2});
    fingers::tap({310, 550});
    EXPECT_EQ(heard, std::vector<std::string>{"modal"});
    heard.clear();
    // (280, 20) inside the layer at (0, 500) is `kSpot` on the stage. The list's number 5 is
    // larger than the layer's 0, yet a modal layer's content is served before the layer itself.
    modal->addChild(create<Claimer>(heard, "its list", 5, false, Rect({280, 20}, kSpot.size()), true));
    fingers::tap({310, 550});
    EXPECT_EQ(heard, (std::vector<std::string>{"its list", "modal"}));
    modal->removeFromParent();
    play(0.4);
    fingers::tap({310, 550});
    EXPECT_EQ(heard.back(), "lower");
}

// Two fingers press two buttons. The first button hides the second, covers it with a box, or changes the
// scene.
TEST_F(TouchTest, AHeldButtonThatWasHiddenOrCoveredIsNotPressed) {
    struct Modal : Layer {
        bool all = false;
        bool isModal() const override { return true; }
        bool coversAll() const override { return all; }
    };
    const Point first{100, 300}, second{400, 300};
    int pressed = 0;
    std::function<void()> opens;
    addButton(*stage, first, [&] { opens(); });
    const auto other = addButton(*stage, second, [&] { ++pressed; });
    // Both fingers are down before the first one lifts, and `opens` runs at that lift. The return
    // value says whether the second button still counted its press; `std::exchange` also sets the
    // counter back for the next round.
    const auto pressBoth = [&] {
        // Changes of the round before need time to settle, since a button that has just been shown
        // or uncovered takes no tap at first.
        play(0.4);
        fingers::down(first, 0);
        fingers::down(second, 1);
        fingers::frame();
        fingers::up(first, 0);
        fingers::up(second, 1);
        return std::exchange(pressed, 0);
    };
    opens = [] {};
    EXPECT_EQ(pressBoth(), 1);
    opens = [&] { other->setVisible(false); };
    EXPECT_EQ(pressBoth(), 0);
    other->setVisible(true);
    const auto cover = create<Modal>();
    opens = [&] { stage->addChild(cover, 1); };
    EXPECT_EQ(pressBoth(), 0);
    cover->removeFromParent();
    // With `coversAll`, a box also blocks nodes drawn over it, such as the bars around a page.
    opens = [&] { stage->addChild(cover, -1); };
    EXPECT_EQ(pressBoth(), 1);
    cover->all = true;
    EXPECT_EQ(pressBoth(), 0);
    cover->removeFromParent();
    // No frame is asked for between the two lifts, so the new scene is only requested when the
    // second finger lifts. The old scene's button has to refuse the press from then on.
    opens = [] { director().replace(create<Scene>()); };
    EXPECT_EQ(pressBoth(), 0);
}

// Quick further taps must not press buttons of a new scene that the player can't have seen yet.
TEST_F(TouchTest, QuickTapsPressNoButtonOfAnUnseenScene) {
    const Point place{320, 300}, elsewhere{100, 800};
    int pressed = 0;
    const auto next = create<Scene>();
    // The title "Pay" makes these buttons differ from the "Go" button that was pressed. A button
    // that looks the same would take the quick taps, as the next test shows.
    for (const Point at : {place, elsewhere})
        addButton(*next, at, [&] { ++pressed; })->setTitle("Pay");
    addButton(*stage, place, [&] { director().replace(next); });
    fingers::tap(place);
    fingers::tapAtOnce(place + Point{5, 5});
    EXPECT_EQ(pressed, 0);
    // 0.2 s after the change a tap at the old place is still refused, while one elsewhere counts
    // at once. After another 0.2 s the old place counts too.
    play(0.2);
    fingers::tapAtOnce(place);
    EXPECT_EQ(pressed, 0);
    fingers::tapAtOnce(elsewhere);  // a tap in another place is meant for the new scene
    EXPECT_EQ(pressed, 1);
    play(0.2);
    fingers::tapAtOnce(place);
    EXPECT_EQ(pressed, 2);
}

// The "back" button of the next page looks the same, so quick taps on it are intended.
TEST_F(TouchTest, TheSameButtonOnTheNextSceneTakesQuickTaps) {
    constexpr Point kBack{52, 1088};
    int pages = 0;
    // Each page's button builds the next page by calling `fill` again. The lambdas refer to `fill`
    // by reference, so it has to outlive the pages' buttons.
    std::function<void(Node&)> fill = [&](Node& page) {
        const auto back = addButton(page, kBack, [&] {
            ++pages;
            const auto next = create<Scene>();
            fill(*next);
            director().replace(next);
        });
        back->setBackground(TextLabel::make("<", "Arial", 20));
    };
    fill(*stage);
    fingers::look();
    // The taps come 0.25 s apart, and each one has to open a page, although every press lands on a
    // button that has only just come.
    for (int i = 0; i < 8; ++i) {
        fingers::tapAtOnce(kBack);
        play(0.25);
    }
    EXPECT_EQ(pages, 8);
}

// A double tap must not press buttons of a box that has just opened, nor those that a box has covered until
// now. But a wait cover, which comes and goes with every request, must not swallow taps.
TEST_F(TouchTest, ADoubleTapPressesNoButtonThatABoxBroughtOrCovered) {
    struct Modal : Layer {
        bool isModal() const override { return true; }
    };
    const Point place{320, 300};
    struct Wait : Modal {
        Wait() { listenToTouches(-1, true); }
        bool touchBegan(Touch&) override { return true; }
    };
    const auto box = create<Modal>();
    const auto wait = create<Wait>();
    int opened = 0, closed = 0;
    bool opens = true;
    addButton(*stage, place, [&] {
        ++opened;
        if (opens)
            stage->addChild(box, 1);
    });
    addButton(*box, place, [&] {
        ++closed;
        box->removeFromParent();
    });
    const auto tapTwice = [&] {
        fingers::tapAtOnce(place);
        fingers::tapAtOnce(place);
        play(0.4);
    };
    fingers::look();
    // The first tap opens the box and the second lands on the box's own button, which is too new
    // to react.
    tapTwice();
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(closed, 0);
    // Now the first tap closes the box and the second lands on the button that was covered until
    // then. It has to be ignored, or `opened` would be 2.
    tapTwice();
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(closed, 1);
    // Opens the box a second time. The tap 0.25 s later is still too early for the box's button,
    // and cancelling all touches in between must not change that.
    fingers::tapAtOnce(place);
    director().touches().cancelAll();  // as when a phone call comes
    play(0.25);
    fingers::tapAtOnce(place);
    EXPECT_EQ(closed, 1);
    box->removeFromParent();
    play(0.4);
    opens = false;
    // Counts as the third press, since the box stays closed from here on. The next two taps go to
    // the wait cover. The last one comes only 0.1 s after the cover has gone and still counts,
    // which makes four.
    fingers::tapAtOnce(place);
    stage->addChild(wait, 1);
    wait->addChild(create<Node>());  // the wait cover's wheel
    fingers::tapAtOnce(place);
    play(0.4);
    fingers::tapAtOnce(place);
    wait->removeFromParent();
    play(0.1);
    fingers::tapAtOnce(place);
    EXPECT_EQ(opened, 4);
}

TEST_F(TouchTest, QuickTapsCountOnAnUnchangedButtonOnly) {
    const Point place{320, 300};
    int pressed = 0;
    const auto button = addButton(*stage, place, [&] { ++pressed; });
    const auto tapOn = [&](int times) {
        for (int i = 0; i < times; ++i) {
            fingers::tapAtOnce(place);
            play(0.1);
        }
        return std::exchange(pressed, 0);
    };
    fingers::look();
    EXPECT_EQ(tapOn(8), 8);
    // Two taps 0.05 s apart are taken for one, while those 0.1 s apart above all counted.
    fingers::tapAtOnce(place);
    play(0.05);
    fingers::tapAtOnce(place);
    EXPECT_EQ(std::exchange(pressed, 0), 1) << "a thumb that trembles taps once";
    play(0.1);
    button->onClick([&] { button->setTitle("Stop"); });
    // This press changes the title, and the next two taps follow 0.1 s and 0.2 s later, too soon
    // for the player to have read it. After a further 0.4 s both taps count again.
    tapOn(1);
    button->onClick([&] { ++pressed; });
    EXPECT_EQ(tapOn(2), 0) << "a button with a new title must not take a quick tap";
    play(0.4);
    EXPECT_EQ(tapOn(2), 2);
    director().touches().somethingChanges();  // as when the answer to a purchase arrives
    fingers::frame();
    EXPECT_EQ(tapOn(1), 0);
    play(1);
    director().touches().cancelAll();  // a phone call covers the game
    // The clock moves on by 20 s without a frame being played. Time alone must not make the button
    // ready: the player has to have had the game in view again for a while.
    advanceClock(20);
    EXPECT_EQ(tapOn(2), 0) << "a double tap on the caller's name must not reach the game";
    play(0.4);
    EXPECT_EQ(tapOn(1), 1);
}

// A second tap on a button that pays orders again only if the player can have seen the answer to the first
// order, and if it isn't the second half of a double tap. While he waits for the answer, he may tap beside
// the button to see whether the game still reacts.
TEST_F(TouchTest, AnOrderIsRepeatedOnPurposeOnly) {
    const Point place{320, 300};
    int ordered = 0;
    addButton(*stage, place, [&] { ++ordered; });
    fingers::look();
    // Each pair of cases encloses a limit. With an early answer the gap between the taps decides:
    // 0.3 s is a double tap, 0.4 s is not. With a later answer the time since the answer decides:
    // 0.15 s is too short, 0.25 s is enough. In the last pair the player also taps beside the
    // button 0.1 s before the answer; 0.45 s after the answer his tap still has to count.
    const struct {
        double answer, next;  // seconds from the first tap to the answer, and to the next tap
        int orders;
    } cases[] = {{0.05, 0.3, 1}, {0.05, 0.4, 2}, {0.5, 0.65, 1},
                 {0.5, 0.75, 2}, {1.5, 1.65, 1}, {1.5, 1.95, 2}};
    for (const auto& [answer, next, orders] : cases) {
        play(2);
        // Later times are worked out from this start rather than added up, so that the length of
        // single frames doesn't shift the answer and the second tap.
        const double begin = steadySeconds();
        fingers::tapAtOnce(place);
        const auto wait = create<WaitNode>();
        stage->addChild(wait);
        play(begin + answer - 0.1 - steadySeconds());
        // Only the answers after 1.5 s are slow enough for an impatient tap. It goes to the wait
        // cover, which takes touches everywhere.
        if (answer > 1)
            fingers::tapAtOnce({100, 900});
        play(begin + answer - steadySeconds());
        // The cover's end and the notice of a change together stand for the arrival of the answer.
        wait->removeFromParent();
        director().touches().somethingChanges();
        play(begin + next - steadySeconds());
        fingers::tapAtOnce(place);
        EXPECT_EQ(std::exchange(ordered, 0), orders) << "answer after " << answer << ", tap after " << next;
    }
}

TEST_F(TouchTest, AButtonThatAppearsUnderTheThumbTakesNoTapAtFirst) {
    const Point place{320, 300};
    int pressed = 0;
    // The button hangs in a holder, so that the cases can also change something above the button
    // and leave the button itself alone.
    const auto holder = create<Node>();
    stage->addChild(holder);
    const auto button = addButton(*holder, place, [&] { ++pressed; });
    const struct {
        const char* what;
        std::function<void()> away, here;
    } cases[] = {
        {"what holds it moves",
         [&] {
             holder->setPosition({0, 200});
         },
         [&] {
             holder->setPosition({0, 0});
         }},
        {"it is shown", [&] { button->setVisible(false); }, [&] { button->setVisible(true); }},
        {"it is switched on", [&] { button->setTouchEnabled(false); },
         [&] { button->setTouchEnabled(true); }},
        {"it comes", [&] { holder->removeFromParent(false); }, [&] { stage->addChild(holder); }},
        {"its title changes", [] {}, [&] { button->setTitle(button->title() + "!"); }},
    };
    for (const auto& [what, away, here] : cases) {
        away();
        play(1);
        // Puts the thumb at the place before the button appears. In the last case nothing is away
        // and this tap presses the button, hence the reset that follows.
        fingers::tapAtOnce(place);
        pressed = 0;
        here();
        play(0.25);
        fingers::tapAtOnce(place);
        EXPECT_EQ(pressed, 0) << what;
        // 0.25 s after the change the tap was refused; 0.45 s after it the next one counts. The
        // refused tap in between must not start the wait again.
        play(0.2);
        fingers::tapAtOnce(place);
        EXPECT_EQ(pressed, 1) << what;
    }
}

TEST_F(TouchTest, TappingOnPressesNoButtonThatCostsSomething) {
    const Point place{320, 300};
    // `tapOn` reads one entry per tap, so it can be asked for 8 taps at most. The button is 100
    // wide, so even the tap 45 points aside hits it.
    constexpr float kAside[] = {45, 0, 0, 0, 0, 0, -20, 0};  // a thumb scatters
    int paid = 0;
    const auto tapOn = [&](int times) {
        for (int i = 0; i < times; ++i) {
            fingers::tapAtOnce(place + Point{kAside[i], 0});
            play(0.45);
        }
        return std::exchange(paid, 0);
    };
    // The first tap lays a paying button over the plain one, and the other seven land on it. They
    // come 0.45 s apart, which is enough for an ordinary button, but for one that costs something
    // an unbroken run of taps doesn't count, however long it lasts here.
    addButton(*stage, place, [&] { addButton(*stage, place, [&] { ++paid; })->setCosts(true); });
    EXPECT_EQ(tapOn(8), 0);
    play(0.5);
    EXPECT_EQ(tapOn(4), 4) << "taps after a pause must count";

    stage->removeAllChildren();
    addButton(*stage, place, [&] { addButton(*stage, place, [&] { ++paid; })->setCosts(true); });
    // The taps on the empty place leave no pause between the taps on the button, so the run goes
    // on although the finger's place changes each time.
    for (int i = 0; i < 8; ++i) {
        fingers::tapAtOnce({100, 900});  // both thumbs tap in turn
        play(0.2);
        EXPECT_EQ(tapOn(1), 0);
    }
    play(0.5);

    // Taps that a wait cover takes are no pause: the next taps still press no button that costs something.
    struct Wait : Layer {
        Wait() { listenToTouches(-1, true); }
        bool isModal() const override { return true; }
        bool touchBegan(Touch&) override { return true; }
    };
    const auto wait = create<Wait>();
    stage->removeAllChildren();
    addButton(*stage, place, [&] {
        addButton(*stage, place, [&] { ++paid; })->setCosts(true);
        stage->addChild(wait, 1);
    });
    // The first tap presses the plain button and brings the cover; the cover takes the other
    // three. When it goes, the paying button is open to the thumb, and the run has not been
    // broken.
    tapOn(4);
    wait->removeFromParent();
    EXPECT_EQ(tapOn(4), 0);

    // A tap on a list's row may cost something too; the list must still scroll.
    struct Shop : Node {
        bool costsSomething() const override { return true; }
    };
    const auto shop = create<Shop>();
    const auto list = create<Claimer>(heard, "list", 0, false, kWhole, true);
    shop->addChild(list);
    stage->removeAllChildren();
    addButton(*stage, place, [&] { stage->addChild(shop, 1); });
    // The first tap opens the shop and the next three land on its list, which must not take them
    // for taps on a row.
    for (int i = 0; i < 4; ++i) {
        tapOn(1);
        EXPECT_FALSE(list->tapped);
    }
    fingers::drag(place, place + Point{0, 100});
    EXPECT_FALSE(list->steps.empty());
    for (int i = 0; i < 2; ++i) {
        // The flag keeps its value from the last touch that ended, so it is cleared to show that
        // this very tap was accepted.
        list->tapped = false;
        tapOn(1);
        EXPECT_TRUE(list->tapped) << "taps after a swipe must count";
    }
}

// Whoever presses other buttons in between, or taps on after a search's doors have opened again, means it.
TEST_F(TouchTest, APayingButtonHearsWhoComesBackToIt) {
    const Point offer{150, 700}, place{400, 300};
    int paid = 0;
    Ref<ControlButton> buy;
    addButton(*stage, offer, [&] {
        // The button removes itself while its own callback runs; `buy` still holds it during that
        // time. The next press of the offer puts a new button there.
        buy = addButton(*stage, place, [&] {
            ++paid;
            buy->removeFromParent();
        });
        buy->setCosts(true);
    });
    fingers::look();
    // The thumb goes back and forth between two buttons, 0.25 s apart. Each change of place shows
    // intent, so all five purchases count although the taps never pause.
    for (int i = 0; i < 5; ++i)
        for (const Point next : {offer, place}) {
            fingers::tapAtOnce(next);
            play(0.25);
        }
    EXPECT_EQ(std::exchange(paid, 0), 5);

    stage->removeAllChildren();
    const auto search = addButton(*stage, place, [&] { ++paid; });
    search->setCosts(true);
    const auto tapOn = [&](double seconds) {
        // Taps at the start and then every 0.25 s until the time is up: 0.1 s gives one tap, 1.5 s
        // about six.
        for (const double end = steadySeconds() + seconds; steadySeconds() < end; play(0.25))
            fingers::tapAtOnce(place);
        return std::exchange(paid, 0);
    };
    play(1);
    tapOn(0.1);
    search->setTouchEnabled(false);
    tapOn(2);
    search->setTouchEnabled(true);
    // The tapping goes on without a pause while the button is off and after it is on again. For
    // the first 1.5 s it is taken for the old run; within the next 0.6 s a tap has to get through,
    // or the player could never search again without stopping.
    EXPECT_EQ(tapOn(1.5), 0);
    EXPECT_GE(tapOn(0.6), 1);
}

TEST_F(TouchTest, ADragRightAfterATapWorks) {
    const auto layer = add({"layer", 0, true, kWhole});
    fingers::tapAtOnce({300, 300});
    layer->ended = false;
    fingers::down({300, 300});
    fingers::move({300, 340});
    fingers::frame();
    fingers::up({300, 380});
    EXPECT_TRUE(layer->ended);
    // One step comes with the frame and one just before the end. Together they cover the 80 points
    // of the drag, less the first `kRoll` points, which are held back until it is clear that the
    // finger moves.
    ASSERT_EQ(layer->steps.size(), 2u);
    EXPECT_NEAR(layer->steps[0].y + layer->steps[1].y, 80 - Touch::kRoll, 0.01);
}

// On a slow phone, taps while a new page is being built are meant for the old one.
TEST_F(TouchTest, ANewPageTakesTapsFromItsFirstFrameOn) {
    const Point place{100, 300}, elsewhere{500, 900};
    auto button = ControlButton::make("Go", "Arial", 20);
    button->setPosition(place);
    const auto next = create<Scene>();
    next->addChild(create<Claimer>(heard, "next", 0, true, kWhole));
    button->onClick([&] { director().replace(next); });
    stage->addChild(button);
    fingers::look();
    fingers::down(place);
    fingers::frame();
    fingers::up(place);
    const double asked = steadySeconds();
    // Drawing the new page's first frame takes half a second here, so the page is seen long after
    // it was asked for.
    director().setDrawer([](Scene*, Transition*) { advanceClock(0.5); });
    fingers::frame();
    director().setDrawer(nullptr);
    // Hands over taps with a time of their own, as a busy phone delivers them late, and returns
    // how many nodes heard them.
    const auto tapAt = [&](Point point, double time) {
        director().touches().fingerDown(0, point, time);
        director().touches().fingerUp(0, point, time);
        return std::exchange(heard, {}).size();
    };
    // The first time falls into the half second of drawing. The second is about 0.15 s after it,
    // too soon to react to what has just appeared. The third, about 0.25 s after it, counts.
    EXPECT_EQ(tapAt(elsewhere, asked + 0.4), 0u);
    EXPECT_EQ(tapAt(elsewhere, asked + 0.65), 0u);
    EXPECT_EQ(tapAt({500, 300}, asked + 0.75), 1u);
}

// A phone's display is taller than the design, a tablet's is wider: both show the whole design. A tap beside
// the design reaches only nodes that fill the design.
TEST_F(TouchTest, EveryDisplayReachesTheWholeGame) {
    struct Anywhere : Claimer {
        using Claimer::Claimer;
        // Claims a touch wherever it is, so that the engine alone decides who is asked.
        bool touchBegan(Touch&) override { return heard.push_back(name), true; }
    };
    stage->addChild(create<Anywhere>(heard, "layer", 0, false, kWhole));
    stage->addChild(create<Anywhere>(heard, "small", 1, false, kRow));
    const struct {
        Size pixels;
        // Display points count downwards from the top. The phone shows the design at 1080 / 640 =
        // 1.6875, so it is 1917 high and leaves 211.5 above and below: its lower edge is at 2340 -
        // 211.5 = 2128.5. The tablet is limited by its height: 1024 / 1136 makes the design about
        // 576.9 wide and leaves 95.55 on each side.
        Point corner, beside;  // the design's lower left corner; a point outside of the design
    } displays[] = {{{1080, 2340}, {0, 2128.5f}, {540, 2335}}, {{768, 1024}, {95.55f, 1024}, {20, 500}}};
    for (const auto& [pixels, corner, beside] : displays) {
        director().setFrameSize(pixels);
        const Point lower = director().fromFrame(corner);
        // The design is centred, so its upper right corner mirrors the lower left one.
        const Point upper = director().fromFrame({pixels.width - corner.x, pixels.height - corner.y});
        EXPECT_NEAR(lower.x, 0, 0.1);
        EXPECT_NEAR(lower.y, 0, 0.1);
        EXPECT_NEAR(upper.x, 640, 0.1);
        EXPECT_NEAR(upper.y, 1136, 0.1);
        heard.clear();
        fingers::tap(director().fromFrame(beside));
        EXPECT_EQ(heard, std::vector<std::string>{"layer"}) << pixels.width;
    }
}

TEST_F(TouchTest, HiddenAndClippedNodesGetNoTouches) {
    auto hidden = create<Node>();
    hidden->setVisible(false);
    stage->addChild(hidden);
    int pressed = 0;
    auto button = create<ControlButton>();
    button->setPreferredSize({600, 600});
    button->setPosition(310, 550);
    button->onClick([&] { ++pressed; });
    hidden->addChild(button);
    auto layer = add({"layer", 0, false, kWhole});
    layer->removeFromParent(false);
    // The layer hangs in the hidden node as well, and still has to hear both taps. Only the button
    // lets a hidden parent keep it from being pressed.
    hidden->addChild(layer);
    auto window = create<Node>();
    window->setClip({0, 0, 640, 500});
    stage->addChild(window);
    // The window's clip ends at y = 500, where this row begins. Like the flat node below, the row
    // would be served before the layer and swallow the tap, so a wrong hit would show in `heard`.
    auto row = add({"row", -5, true, kRow});
    row->removeFromParent(false);
    window->addChild(row);
    auto flat = add({"scaled to nothing", -5, true, kSpot});
    // With a width of nothing there is no point of the stage that lies inside the node, and no way
    // to convert one to its coordinates.
    flat->setScale(0, 1);
    fingers::tap({310, 550});
    fingers::tap({5, 5});
    EXPECT_EQ(heard, (std::vector<std::string>{"layer", "layer"}));
    EXPECT_EQ(pressed, 0);
}

TEST_F(TouchTest, MovesAreJoinedEachFrameAndShakyTapsStayTaps) {
    auto layer = add({"layer", 0, true, kWhole});
    fingers::look();
    fingers::down({100, 100});
    // The finger strays by 9 and 7 points, 11.4 in a straight line. That is still a tap, and no
    // move is reported.
    fingers::move({109, 93});
    fingers::frame();
    fingers::up({101, 102});
    EXPECT_TRUE(layer->steps.empty());
    EXPECT_TRUE(layer->tapped);
    fingers::look();
    fingers::down({100, 100});
    // 40 moves of 0.3 add up to 12 points and arrive as one step. It holds 2, because the first 10
    // points are kept back.
    for (int i = 1; i <= 40; ++i)  // a mouse sends many tiny moves
        fingers::move({100 + 0.3f * static_cast<float>(i), 100});
    fingers::frame();
    ASSERT_EQ(layer->steps.size(), 1u);
    EXPECT_NEAR(layer->steps[0].x, 2, 0.01) << "the first reported move must not jump";
    fingers::move({120, 100});
    fingers::up({130, 100});  // the last move is reported before the touch ends
    ASSERT_EQ(layer->steps.size(), 2u);
    // From x = 112, the last place reported, to 130: the move and the lift are joined into one
    // step.
    EXPECT_NEAR(layer->steps[1].x, 18, 0.01);
    // 100 points in 0.1 s are 1000 points a second.
    fingers::fling({100, 100}, {200, 100}, 0.1);
    EXPECT_NEAR(layer->speed.x, 1000, 200);
    fingers::drag({100, 100}, {200, 100});
    EXPECT_EQ(layer->speed, Point{});  // the finger rested before it lifted
}

TEST_F(TouchTest, ARemovedNodeGetsNoMoreCallbacks) {
    auto first = add({"first", 0, false, kWhole}), second = add({"second", 1, false, kWhole});
    fingers::look();
    fingers::down({100, 100});
    // Leaving and joining again during a touch must not bring the held touch back: neither node
    // hears of the move or the end. The next tap then reaches `second`.
    second->stopTouches();
    second->listenToTouches(1, false);  // takes effect with the next touch
    first->removeFromParent();
    fingers::move({200, 100});
    fingers::frame();
    fingers::up({200, 100});
    EXPECT_TRUE(first->steps.empty() && second->steps.empty());
    EXPECT_FALSE(first->ended || second->ended);
    fingers::tap({100, 100});
    EXPECT_TRUE(second->ended);
    // A change of the scene ends a held touch without a callback.
    second->ended = false;
    fingers::down({100, 100});
    director().replace(create<Scene>());
    fingers::frame();
    fingers::up({100, 100});
    EXPECT_FALSE(second->ended);
}

TEST_F(TouchTest, ButtonsActOnceAndOnlyWhenMeant) {
    std::vector<int> events;
    auto button = ControlButton::make("Go", "Arial", 20);
    button->setPreferredSize({100, 60});
    button->setPosition(300, 300);
    using namespace ButtonEvent;
    button->addHandler(touchDown | upInside | cancel,
                       [&](ControlButton&, int event) { events.push_back(event); });
    auto holder = create<Node>();
    holder->addChild(button);
    stage->addChild(holder);
    const auto eventsOf = [&](const std::function<void()>& act) {
        play(0.4);
        events.clear();
        act();
        return events;
    };
    EXPECT_EQ(eventsOf([&] { fingers::tap(*button); }), (std::vector<int>{touchDown, upInside}));
    // The finger leaves the button within a single frame. `cancel` arrives twice for this one
    // touch, so a handler has to bear a second call.
    EXPECT_EQ(eventsOf([&] {
                  fingers::fling({300, 300}, {300, 500}, 1.0 / 60);
              }),
              (std::vector<int>{touchDown, cancel, cancel}));
    EXPECT_EQ(eventsOf([&] {
                  fingers::drag({300, 300}, {302, 299});
              }),
              (std::vector<int>{touchDown, upInside}));  // a shaky tap
    // The button reaches from x = 250 to 350, so the finger lifts 12 points outside of it.
    fingers::Path rolled{{345, 300}, {362, 300}};
    EXPECT_EQ(eventsOf([&] { fingers::drag(rolled); }).back(), upInside) << "a thumb rolls over the edge";
    // A second finger on the button must not reach the node behind it.
    const auto behind = add({"behind", 0, true, kWhole, -1, false, -1});
    // The button serves only its first finger: the second one causes no event of its own, but is
    // swallowed all the same, so `behind` hears nothing.
    EXPECT_EQ(eventsOf([&] {
                  fingers::down({300, 300});
                  fingers::down({310, 305}, 1);
                  fingers::up({300, 300});
                  fingers::up({310, 305}, 1);
              }),
              (std::vector<int>{touchDown, upInside}));
    EXPECT_EQ(heard, std::vector<std::string>{});
    behind->removeFromParent();
    button->setEnabled(false);
    EXPECT_EQ(eventsOf([&] { fingers::tap(*button); }), std::vector<int>{});
    button->setEnabled(true);
    // The button stops listening while it is held and never sees the lift. It has to forget that
    // finger, or it would take the next tap for a second one.
    fingers::down({300, 300});
    button->stopTouches();
    fingers::up({300, 300});
    button->listenToTouches(0, true);
    EXPECT_EQ(eventsOf([&] { fingers::tap(*button); }), (std::vector<int>{touchDown, upInside}));
    int clicks = 0;
    button->onClick([&] { ++clicks; });
    play(0.4);
    // Finger and button move up together by 60 points, so the finger never leaves the button. It
    // has still travelled across the screen, which makes this a scroll and not a click, even
    // though both return to where they began.
    fingers::down({300, 300});
    holder->setPositionY(60);  // as when a list scrolls under the finger
    fingers::move({300, 360});
    fingers::frame();
    holder->setPositionY(0);
    fingers::up({300, 300});
    EXPECT_EQ(clicks, 0);
    // The callback may remove the button, its parent and the scene, and still use the button.
    button->onClick([&] {
        holder->removeFromParent();
        director().replace(create<Scene>());
        EXPECT_EQ(button->title(), "Go");
        ++clicks;
    });
    fingers::tap(*button);
    EXPECT_EQ(clicks, 1);
}

// A box that ignores `setTouchNumber` keeps taking touches before its page.
TEST_F(TouchTest, ABoxStaysInFront) {
    struct Box : Claimer {
        using Claimer::Claimer;
        void setTouchNumber(int) override {}
    };
    add({"page", -10000, true, kSpot});
    auto box = create<Box>(heard, "box", kMin + 4, true, kWhole);
    stage->addChild(box);
    // If the box took this number, the page at -10000 would be served before it.
    box->setTouchNumber(9999);
    fingers::tap({310, 550});
    EXPECT_EQ(heard, std::vector<std::string>{"box"});
}

// A button on a plate, and a second button beside the first. Each button has a caption below it.
TEST_F(TouchTest, ACaptionAndAPlateBelongToTheirButton) {
    std::string pressed;
    // Holds the button made last, since `add` returns the caption and not the button.
    Ref<ControlButton> latest;
    const auto add = [&](float x, const char* name) {
        const auto button = latest = create<ControlButton>();
        const auto picture = create<Sprite>();
        picture->setContentSize({80, 80});
        button->setBackground(picture);
        button->setPosition(x, 300);
        button->onClick([&pressed, name] { pressed += name; });
        stage->addChild(button);
        const auto caption = TextLabel::make(name, "Arial", 18);
        caption->setPosition(x, 250);
        stage->addChild(caption);
        return caption;
    };
    const auto plate = create<Sprite>();
    // The plate covers x 45 to 155 and y 220 to 360, around the first button's picture from 60 to
    // 140. It also reaches 5 points into the second picture, which begins at 150; there the
    // picture wins over the plate.
    plate->setContentSize({110, 140});
    plate->setPosition(100, 290);
    stage->addChild(plate);
    const auto train = add(100, "Train"), sell = add(190, "Sell");
    const auto pressedAt = [&](Point place) {
        fingers::tap(place);
        play(0.4);
        return std::exchange(pressed, "");
    };
    EXPECT_EQ(pressedAt({100, 250}), "Train");
    EXPECT_EQ(pressedAt({48, 225}), "Train");  // the plate's corner
    EXPECT_EQ(pressedAt({152, 300}), "Sell");  // inside the plate, but on the other button's picture
    EXPECT_EQ(pressedAt({190, 250}), "Sell");
    EXPECT_EQ(pressedAt({190, 220}), "");
    sell->setVisible(false);
    EXPECT_EQ(pressedAt({190, 250}), "");
    const auto hung = TextLabel::make("today", "Arial", 18);
    // Counted from the button's lower left corner at (150, 260), this puts the label at (210, 230)
    // on the stage. At (160, 40) it would be at (310, 300), 80 points beside the picture.
    hung->setPosition(60, -30);
    latest->addChild(hung);
    EXPECT_EQ(pressedAt({210, 230}), "Sell");
    hung->setPosition(160, 40);  // too far from "Sell" to belong to it
    EXPECT_EQ(pressedAt({310, 300}), "");
    const auto name = create<Sprite>();  // a plate around the caption "Sell"
    // The plate reaches from x = 120 to 260, so the tap at 255 misses the short caption and hits
    // only the plate around it.
    name->setContentSize({140, 30});
    name->setPosition(190, 250);
    stage->addChild(name);
    sell->setVisible(true);
    EXPECT_EQ(pressedAt({255, 240}), "Sell");
    // The finger starts on a caption and moves far away, so this is no tap and presses nothing.
    fingers::drag({100, 250}, {100, 100});
    EXPECT_EQ(pressed, "");
}

// Small buttons also take taps close beside them, where nothing else is visible.
TEST_F(TouchTest, SmallButtonsTakeTapsCloseBesideThem) {
    std::string pressed;
    const auto add = [&](Node& parent, Rect place, const char* name) {
        auto button = create<ControlButton>();
        const auto picture = create<Sprite>();
        picture->setContentSize(place.size());
        button->setBackground(picture);
        button->setPosition(place.centre());
        button->onClick([&pressed, name] { pressed += name; });
        parent.addChild(button);
        return button;
    };
    const auto row = create<Claimer>(heard, "row", 1, true, Rect(100, 100, 400, 100));
    stage->addChild(row);
    add(*row, {100, 40, 20, 20}, "less");  // in the window: x 200 to 220, y 140 to 160
    add(*row, {140, 40, 20, 20}, "more");
    const auto go = add(*stage, {245, 205, 100, 50}, "go");
    const auto other = create<Claimer>(heard, "other", 2, true, Rect(100, 300, 400, 100));
    stage->addChild(other);
    const auto seen = create<Sprite>();
    seen->setContentSize({400, 94});
    seen->setPosition(200, 47);  // leaves the upper 6 points of `other` invisible
    other->addChild(seen);
    add(*stage, {200, 280, 20, 10}, "up");
    // A small button reaches out between 18 and 22 points: 18 points beside "less" still presses
    // it, 22 points falls to the row. The row draws nothing there, so it doesn't hold the tap
    // back. Between two buttons the nearer one wins: x = 229 is 9 points from "less" and 11 from
    // "more". The tap at y = 302 is only 12 points above "up", but it hits the visible picture in
    // `other`, which comes first.
    for (const auto& [place, taker] : std::vector<std::pair<Point, std::string>>{{{210, 150}, "less"},
                                                                                 {{182, 122}, "less"},
                                                                                 {{178, 150}, "row"},
                                                                                 {{229, 150}, "less"},
                                                                                 {{231, 150}, "more"},
                                                                                 {{250, 206}, "go"},
                                                                                 {{250, 202}, "go"},
                                                                                 {{210, 292}, "up"},
                                                                                 {{210, 302}, "other"}}) {
        heard.clear();
        fingers::tap(place);
        play(0.4);
        EXPECT_EQ(std::exchange(pressed, "") + (heard.empty() ? "" : heard[0]), taker)
            << place.x << ", " << place.y;
    }
    go->setEnabled(false);
    heard.clear();
    // The row grows to y = 300 and now lies behind the disabled button, so it would hear the tap
    // if the button let it through.
    row->setContentSize({400, 200});
    fingers::tap(*go);
    EXPECT_EQ(pressed, "");
    EXPECT_EQ(heard, std::vector<std::string>{})
        << "a tap on a disabled button must not reach what lies behind it";
}

TEST_F(TouchTest, AllTouchesOfAFrameAreReportedAsLists) {
    auto layer = create<Layer>();
    stage->addChild(layer);
    std::string told;
    director().touches().listenToAll(layer, [&](const auto& began, const auto& moved, const auto& ended) {
        told +=
            std::to_string(began.size()) + std::to_string(moved.size()) + std::to_string(ended.size()) + " ";
    });
    fingers::down({100, 100}, 0);
    fingers::down({200, 100}, 1);
    fingers::frame();
    // The finger moves and lifts within one frame, so it is listed both as moved and as ended:
    // "011". The last frame has nothing to tell and makes no call, otherwise "000" would follow.
    fingers::move({150, 100}, 0);
    fingers::up({160, 100}, 0);
    fingers::frame();
    director().touches().cancelAll();  // ends the second finger's touch
    fingers::frame();
    fingers::frame();
    EXPECT_EQ(told, "200 011 001 ");
}

TEST_F(TouchTest, ATitleFitsItsButtonInEveryState) {
    auto button = ControlButton::make("Go", "Arial", 24);
    button->setPreferredSize({120, 60});
    // Gives the disabled state a colour of its own but no title, so it has to go on showing the
    // normal title until it gets one.
    button->setTitleColor({185, 178, 166}, ButtonState::disabled);
    button->setTitle("Strengthen for 12,000");
    EXPECT_EQ(button->title(ButtonState::disabled), "Strengthen for 12,000");
    EXPECT_LE(button->titleLabel()->contentSize().width, 120);
    button->setTitle("Later", ButtonState::disabled);
    button->setTitle("Go");
    EXPECT_EQ(button->title(ButtonState::disabled), "Later");
    // The long title was shrunk to fit 120 points. The short one gets the full size back, so the
    // shrinking must not be stored as the new font size.
    EXPECT_EQ(dynamic_cast<TextLabel*>(button->titleLabel())->shownSize(), 24);
}

TEST_F(TouchTest, AButtonIsTintedAndFadedWhole) {
    auto button = ControlButton::make("Go", "Arial", 20);
    const Color gold{250, 200, 50}, grey{100, 100, 100}, white{255, 255, 255};
    button->setTitleColor(gold);
    button->setColor(grey);
    // The button's colour replaces the title's while it is set. The title's own colour has to be
    // kept, since white brings the gold back.
    EXPECT_EQ(button->titleLabel()->color(), grey);
    button->setColor(white);
    EXPECT_EQ(button->titleLabel()->color(), gold);
    button->setOpacity(0);
    // Labels made or set after the button was faded have to take over its opacity, or they would
    // stand alone on an invisible button.
    button->setTitle("Gone", ButtonState::disabled);
    button->setTitleLabel(TextLabel::make("Went", "Arial", 20));
    EXPECT_EQ(button->titleLabel(ButtonState::disabled)->opacity(), 0);
    EXPECT_EQ(button->titleLabel()->opacity(), 0);
}
