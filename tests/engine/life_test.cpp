// Nodes: when they enter, leave and are destroyed, also while the scene changes; their order and coordinates.
#include "tests/support/stage.h"

using namespace engine;

namespace {

// Counts the callbacks a node receives, so a missing or doubled one shows in the totals. The hooks
// let a test change the tree or the scene in the middle of a callback.
struct Witness : Node {
    int entered = 0, left = 0, cleaned = 0;
    std::function<void()> whenEntering, whenLeaving;
    void onEnter() override {
        Node::onEnter();
        ++entered;
        // An empty std::function throws when called, so unset hooks are skipped. The count has
        // already risen when the hook runs.
        if (whenEntering)
            whenEntering();
    }
    void onExit() override {
        // Runs before Node::onExit, so the hook can still change the children before the base
        // class handles the exit.
        if (whenLeaving)
            whenLeaving();
        Node::onExit();
        ++left;
    }
    void cleanup() override {
        Node::cleanup();
        ++cleaned;
    }
};

// The caller keeps no handle to the scene; tests reach it later through the child's parent().
Ref<Scene> sceneWith(Node* child) {
    auto scene = create<Scene>();
    scene->addChild(child);
    return scene;
}

struct LifeTest : StageTest {};

}  // namespace

TEST_F(LifeTest, AReleasedNodeLivesUntilTheEndOfTheFrame) {
    auto node = create<Witness>();
    const Weak<Witness> watch(node);
    // A plain pointer owns nothing. It stays usable after the reference is dropped only because
    // destruction waits for the end of the frame.
    Node* plain = node;
    node = nullptr;
    ASSERT_TRUE(watch);
    stage->addChild(plain);  // has an owner again before the frame ends
    play(0.1);
    EXPECT_TRUE(watch);
    watch->removeFromParent();
    EXPECT_TRUE(watch);
    director().frame(0.01);
    EXPECT_FALSE(watch);
}

TEST_F(LifeTest, AChangeOfSceneLetsItsCallerFinishAndShowsInTheSameFrame) {
    auto caller = create<Witness>();
    stage->addChild(caller);
    auto next = create<Witness>();
    auto box = create<Witness>();
    Scene* drawn = nullptr;
    director().setDrawer([&](Scene* scene, Transition*) { drawn = scene; });
    caller->after(0.01f, [&] {
        director().replace(sceneWith(next));
        director().runningScene()->addChild(box);  // is added to the new scene, not to the old one
        EXPECT_TRUE(caller->isOnStage());
        EXPECT_EQ(box->entered, 0);
    });
    stage = nullptr;
    // Stops right after the frame in which the new scene entered, so the checks below prove that
    // this same frame also drew it.
    while (next->entered == 0)
        director().frame(0.01);
    EXPECT_EQ(drawn, next->parent());
    EXPECT_EQ(box->entered, 1);
    EXPECT_EQ(caller->left, 1);
    EXPECT_EQ(caller->cleaned, 1);
}

TEST_F(LifeTest, TheLastRequestedSceneIsShown) {
    auto skipped = create<Witness>(), shown = create<Witness>();
    director().replace(sceneWith(skipped));
    director().replace(sceneWith(shown));
    director().frame(0.01);
    // Neither counter ever goes down, so a sum of zero means that both are zero.
    EXPECT_EQ(skipped->entered + skipped->left, 0);
    EXPECT_EQ(shown->entered, 1);
}

TEST_F(LifeTest, ASceneReplacedWhileItEntersIsNeverDrawn) {
    auto between = create<Witness>(), shown = create<Witness>();
    std::vector<std::string> order;
    between->whenEntering = [&] { director().replace(sceneWith(shown)); };
    between->whenLeaving = [&] { order.push_back("between leaves"); };
    shown->whenEntering = [&] { order.push_back("shown enters"); };
    director().replace(sceneWith(between));
    Scene* drawn = nullptr;
    director().setDrawer([&](Scene* scene, Transition*) { drawn = scene; });
    // This single frame has to carry out both replacements, the second being requested while the
    // first scene enters.
    director().frame(0.01);
    EXPECT_EQ(drawn, shown->parent());
    EXPECT_EQ(between->entered, 1);
    EXPECT_EQ(between->left, 1);
    EXPECT_EQ(order, (std::vector<std::string>{"between leaves", "shown enters"}));
}

TEST_F(LifeTest, EachChildEntersLeavesAndIsCleanedOnce) {
    auto parent = create<Witness>(), child = create<Witness>(), late = create<Witness>();
    parent->addChild(child);
    child->whenEntering = [&] { parent->addChild(late); };       // added to a parent that is still entering
    // The children go before Node::onExit of the parent runs, and must still get exactly one exit
    // each.
    parent->whenLeaving = [&] { parent->removeAllChildren(); };  // removes the children before they leave
    late->whenLeaving = [&] { late->removeFromParent(); };
    stage->addChild(parent);
    EXPECT_EQ(late->entered, 1);
    parent->removeFromParent();
    for (auto* witness : {parent.get(), child.get(), late.get()}) {
        EXPECT_EQ(witness->entered, 1);
        EXPECT_EQ(witness->left, 1);
        EXPECT_EQ(witness->cleaned, 1);
    }
    // The parent has lost its children by now, so it enters alone and the child's hook doesn't add
    // the late node again.
    stage->addChild(parent);
    EXPECT_EQ(parent->entered, 2);
    // The leaving hook refers to local variables, so it has to run before they go out of scope.
    parent->removeFromParent();
}

TEST_F(LifeTest, DrawingOrderIsByZThenByArrival) {
    Node parent;
    for (int tag = 0; tag < 4; ++tag)
        parent.addChild(create<Node>(), tag == 1 ? -5 : 0, tag);
    parent.childByTag(0)->setZ(7);
    std::vector<int> tags;
    for (const auto& child : parent.children())
        tags.push_back(child->tag());
    // The z values are 7, -5, 0 and 0 for tags 0 to 3. Tags 2 and 3 tie and keep their order of
    // arrival.
    EXPECT_EQ(tags, (std::vector<int>{1, 2, 3, 0}));
}

TEST_F(LifeTest, PointsConvertToTheWindowAndBack) {
    auto layer = create<Layer>();
    layer->setScale(0.85f);
    stage->addChild(layer);
    auto node = create<Node>();
    node->setContentSize({100, 50});
    node->setAnchor({0.5f, 0.5f});
    node->setPosition(320, 568);
    node->setRotation(90);
    layer->addChild(node);
    // Scaling the layer doesn't move its centre, where the node's centre lies.
    const Point world = node->toWorld(Point{50, 25});
    EXPECT_NEAR(world.x, 320, 0.01);
    EXPECT_NEAR(world.y, 568, 0.01);
    // The node is rotated clockwise: its lower left corner is now the upper left.
    const Point corner = node->toWorld(Point{0, 0});
    // From the centre the corner lies at (-50, -25). A clockwise quarter turn makes that (-25,
    // 50), and the layer's scale (-21.25, 42.5), which gives (298.75, 610.5).
    EXPECT_NEAR(corner.x, 320 - 25 * 0.85, 0.01);
    EXPECT_NEAR(corner.y, 568 + 50 * 0.85, 0.01);
    EXPECT_NEAR(node->fromWorld(corner).x, 0, 0.01);
}
