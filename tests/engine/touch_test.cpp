// Who gets a touch, in the order of the rule, and what the finger's way looks like to them.
#include "engine/touch.h"
#include "engine/control_button.h"
#include "engine/table_view.h"
#include "tests/support/fingers.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

// A layer that claims what lies inside it and tells.
struct Claimer : Node {
    Claimer(std::vector<std::string>& heard, std::string name, int number, bool swallows, Rect place,
            bool list = false)
        : heard(heard), name(std::move(name)), list(list) {
        setContentSize(place.size());
        setPosition(place.corner());
        listenToTouches(number, swallows);
    }
    bool touchBegan(Touch& touch) override {
        asked = true;
        if (!claims || !Rect(Point{}, contentSize()).contains(touch.point(*this)))
            return false;
        heard.push_back(name);
        return true;
    }
    void touchMoved(Touch& touch) override { steps.push_back(touch.step()); }
    void touchEnded(Touch& touch) override {
        ended = true;
        tapped = !touch.hasMoved() && !touch.wasTakenBelow(touchNumber());
    }
    bool isList() const override { return list; }
    std::vector<std::string>& heard;
    std::string name;
    bool list, claims = true, asked = false, ended = false, tapped = false;
    std::vector<Point> steps;
};

constexpr int kMin = -2147483647 - 1;
const Rect kWhole(0, 0, 640, 1136), kRow(0, 500, 640, 100), kSpot(280, 520, 60, 60);

struct Piece {
    const char* name;
    int number;
    bool swallows;
    Rect place;
    int parent = -1;  // index of the piece that contains it
    bool list = false;
};

struct TouchTest : StageTest {
    std::vector<std::string> heard;
    std::vector<Ref<Claimer>> nodes;
    Ref<Claimer> add(const Piece& piece) {
        auto node = create<Claimer>(heard, piece.name, piece.number, piece.swallows, piece.place, piece.list);
        if (piece.parent >= 0) {
            node->setPosition(piece.place.corner() - nodes[piece.parent]->toWorld(Point{}));
            nodes[piece.parent]->addChild(node);
        } else {
            stage->addChild(node);
        }
        nodes.push_back(node);
        return node;
    }
    ~TouchTest() override { nodes.clear(); }
};

}  // namespace

// Each scene as the game has it; a finger on the middle of the row. In capitals: the list also reports a tap.
TEST_F(TouchTest, TheRuleServesEveryScreen) {
    const struct {
        const char* served;
        std::vector<Piece> pieces;
    } cases[] = {
        {"screen button LIST",  // a row's large button under a screen that turns pages
         {{"screen", -1, false, kWhole}, {"list", 0, false, kWhole, 0, true}, {"button", 0, true, kRow, 1}}},
        {"head screen list",  // the head in a row
         {{"screen", -1, false, kWhole}, {"list", 0, false, kWhole, 0, true}, {"head", -1, true, kSpot, 1}}},
        {"button list", {{"list", 0, false, kWhole, -1, true}, {"button", -1000, true, kSpot, 0}}},
        {"button", {{"list", 0, false, kWhole, -1, true}, {"button", -10000, true, kSpot}}},
        {"OVERLAY-LIST overlay",  // an overlay above another list
         {{"list", 0, false, kWhole, -1, true},
          {"overlay", 0, true, kWhole},
          {"overlay-list", 0, false, kWhole, 1, true}}},
        {"popup", {{"head", -1, true, kSpot}, {"popup", -1, true, kWhole}}},
        {"button carousel-side",
         {{"bar", 1, true, kRow}, {"carousel-side", 0, false, kWhole}, {"button", 0, true, kSpot, 1}}},
        {"field",
         {{"box", 0, true, kWhole}, {"sure", -1, true, {0, 0, 10, 10}, 0}, {"field", -1, true, kSpot, 0}}},
        {"button layer", {{"layer", 0, false, kWhole}, {"button", 0, true, kSpot, 0}}},
        {"LIST screen", {{"screen", 0, false, kWhole}, {"list", 0, false, kWhole, 0, true}}},
        {"box", {{"bar", -9985, true, kWhole}, {"box", kMin + 20, true, kWhole}}},
        {"button", {{"wait", kMin + 5, true, kWhole}, {"button", kMin + 3, true, kSpot}}},
        {"window", {{"window", kMin + 9, true, kWhole}, {"chat", kMin + 10, true, kSpot}}},
        {"upper", {{"lower", kMin + 4, true, kWhole}, {"upper", kMin + 4, true, kWhole}}},
        {"first second third",
         {{"third", 2147483647, false, kWhole},
          {"second", 0, false, kWhole},
          {"first", kMin, false, kWhole}}},
    };
    for (const auto& [served, pieces] : cases) {
        for (const Piece& piece : pieces)
            add(piece);
        fingers::tap({310, 550});
        std::string told;
        for (const std::string& name : heard) {
            const auto node =
                std::find_if(nodes.begin(), nodes.end(), [&](const auto& n) { return n->name == name; });
            std::string word = name;
            if ((*node)->list && (*node)->tapped)
                std::transform(word.begin(), word.end(), word.begin(), ::toupper);
            told += (told.empty() ? "" : " ") + word;
        }
        EXPECT_EQ(told, served);
        stage->removeAllChildren();
        nodes.clear();
        heard.clear();
    }
}

TEST_F(TouchTest, HiddenControlsAndRowsBehindAClipAreNotAsked) {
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
    hidden->addChild(layer);
    auto window = create<Node>();
    window->setClip({0, 0, 640, 500});
    stage->addChild(window);
    auto row = add({"row", -5, true, kRow});
    row->removeFromParent(false);
    window->addChild(row);
    fingers::tap({310, 550});
    EXPECT_EQ(heard, std::vector<std::string>{"layer"});
    EXPECT_EQ(pressed, 0);
}

TEST_F(TouchTest, AFingersWayIsJoinedAndShakyTapsStayTaps) {
    auto layer = add({"layer", 0, true, kWhole});
    fingers::down({100, 100});
    fingers::move({102, 99});
    fingers::frame();
    fingers::up({101, 102});
    EXPECT_TRUE(layer->steps.empty());
    EXPECT_TRUE(layer->tapped);
    fingers::down({100, 100});
    for (int i = 1; i <= 40; ++i)  // a mouse sends many tiny moves
        fingers::move({100 + 0.3f * static_cast<float>(i), 100});
    fingers::frame();
    ASSERT_EQ(layer->steps.size(), 1u);
    EXPECT_NEAR(layer->steps[0].x, 12, 0.01);
    fingers::move({120, 100});
    fingers::up({130, 100});  // what came since is reported before the end
    ASSERT_EQ(layer->steps.size(), 2u);
    EXPECT_NEAR(layer->steps[1].x, 18, 0.01);
    fingers::drag({100, 100}, {200, 100});
    EXPECT_EQ(layer->steps.back(), Point{});  // the finger rested before it lifted
}

TEST_F(TouchTest, WhoLeavesHearsNothingMore) {
    auto first = add({"first", 0, false, kWhole}), second = add({"second", 1, false, kWhole});
    fingers::down({100, 100});
    second->stopTouches();
    second->listenToTouches(1, false);  // counts for the next touch only
    first->removeFromParent();
    fingers::move({200, 100});
    fingers::frame();
    fingers::up({200, 100});
    EXPECT_TRUE(first->steps.empty() && second->steps.empty());
    EXPECT_FALSE(first->ended || second->ended);
    fingers::tap({100, 100});
    EXPECT_TRUE(second->ended);
    // A scene swap leaves a held touch to nobody; so does a cancel.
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
    button->addHandler(255, [&](ControlButton&, int event) { events.push_back(event); });
    auto holder = create<Node>();
    holder->addChild(button);
    stage->addChild(holder);
    const auto eventsOf = [&](const std::function<void()>& act) {
        events.clear();
        act();
        return events;
    };
    using namespace ButtonEvent;
    EXPECT_EQ(eventsOf([&] { fingers::tap(*button); }), (std::vector<int>{touchDown, upInside}));
    EXPECT_EQ(eventsOf([&] {
                  fingers::drag({300, 300}, {300, 500}, 1.0 / 60, true);
              }),
              (std::vector<int>{touchDown, dragExit, dragOutside, upOutside}));
    button->setEnabled(false);
    EXPECT_EQ(eventsOf([&] { fingers::tap(*button); }), std::vector<int>{});
    button->setEnabled(true);
    button->removeHandlers(255);
    int clicks = 0;
    button->onClick([&] { ++clicks; });
    fingers::down({300, 300});
    holder->setPositionY(60);  // the list moves under the finger
    fingers::move({300, 360});
    fingers::frame();
    holder->setPositionY(0);
    fingers::up({300, 300});
    EXPECT_EQ(clicks, 0);
    // The handler may remove the button, its parent and the scene, and go on.
    button->onClick([&] {
        holder->removeFromParent();
        director().replace(create<Scene>());
        EXPECT_EQ(button->title(), "Go");
        ++clicks;
    });
    fingers::tap(*button);
    EXPECT_EQ(clicks, 1);
}
