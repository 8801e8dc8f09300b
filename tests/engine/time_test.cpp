// Timers and actions against a clock stepped by hand.
#include "tests/support/stage.h"

using namespace engine;

namespace {

struct TimeTest : StageTest {
    TimeTest() {
        node = create<Node>();
        stage->addChild(node);
    }
    ~TimeTest() override { node = nullptr; }
    Ref<Node> node;
};

}  // namespace

TEST_F(TimeTest, ManyShortWaitsLastTheirSum) {
    // 25 waits of 0.01 s make 0.25 s, so the sequence is unfinished after 0.2 s and over after
    // 0.28 s. If each wait threw away the rest of its frame, the sequence would end late.
    std::vector<Ref<Action>> steps;
    for (int i = 1; i <= 25; ++i) {
        steps.push_back(delay(0.01f));
        steps.push_back(place({static_cast<float>(i), 0}));
    }
    bool ended = false;
    steps.push_back(call([&] { ended = true; }));
    node->runAction(sequence(steps));
    play(0.2);
    EXPECT_FALSE(ended);
    play(0.08);
    EXPECT_TRUE(ended);
    EXPECT_EQ(node->position().x, 25);
}

// If the long frame counted, a toast shown while a page loads would be gone before it is visible.
TEST_F(TimeTest, AnActionStartedInALongFrameBeginsAfterIt) {
    for (const bool inRealTime : {false, true}) {
        node->setRealTime(inRealTime);
        // The callback starts the move and then lets 0.9 s pass within the same frame. The next
        // frame lasts 0.1 s, so a move of 100 points a second stands at x = 10; with the 0.9 s
        // counted in, it would be at 100.
        node->after(0, [this] {
            node->runAction(moveBy(1, {100, 0}));
            advanceClock(0.9);
        });
        director().frame(0.01);
        director().frame(0.1);
        EXPECT_NEAR(node->position().x, 10, 1e-3) << inRealTime;
        // Lets the move finish, so that the second pass starts at the origin with no action left
        // over.
        play(1);
        node->setPosition({});
    }
}

TEST_F(TimeTest, RelativeMovesAddUpAndAbsoluteOnesHitExactly) {
    node->setPosition(10, 10);
    node->runAction(moveBy(0.5f, {100, 0}));
    play(0.2);
    // Starts while the first move is still under way. Each adds only its own share: x ends at 10 +
    // 100, y at 10 + 50. The two scales multiply to 2 * 2 = 4.
    node->runAction(moveBy(0.5f, {0, 50}));
    node->runAction(scaleBy(0.3f, 2));
    node->runAction(scaleBy(0.5f, 2));
    play(1);
    EXPECT_NEAR(node->position().x, 110, 1e-3);
    EXPECT_NEAR(node->position().y, 60, 1e-3);
    EXPECT_NEAR(node->scale(), 4, 1e-3);
    node->runAction(moveTo(0.3f, {7.3f, 9.1f}));
    node->setPosition(500, 500);
    play(0.4);
    EXPECT_EQ(node->position(), (Point{7.3f, 9.1f}));
}

TEST_F(TimeTest, TheFirstFrameShowsStartValuesButCallsNothing) {
    bool called = false;
    node->runAction(sequence({delay(0), call([&] { called = true; })}));
    node->runAction(fadeIn(1));
    EXPECT_EQ(node->opacity(), 255);  // runAction itself changes nothing
    // Checked while a frame is drawn: the first frame has to show 0 already, though the opacity
    // was 255 before it. After the call, 10 leaves room for a few steps of 255 * 0.01 = 2.55.
    director().setDrawer([&](Scene*, Transition*) { EXPECT_LE(node->opacity(), called ? 10 : 0); });
    director().frame(0.01);
    EXPECT_FALSE(called);
    director().frame(0.01);
    EXPECT_TRUE(called);
}

TEST_F(TimeTest, NothingIsCalledForARemovedNode) {
    int calls = 0;
    // The second call follows the removal without a wait, so it would be due in the same step. The
    // other sequence and the timer are due 0.1 s later.
    node->runAction(sequence({delay(0.1f), call([&] { node->removeFromParent(); }), call([&] { ++calls; })}));
    node->runAction(sequence({delay(0.2f), call([&] { ++calls; })}));
    node->after(0.2f, [&] { ++calls; });
    play(0.5);
    EXPECT_EQ(calls, 0);
}

TEST_F(TimeTest, OneActionCanRunOnManyNodes) {
    const auto hop = sequence({moveBy(0.1f, {10, 0}), moveBy(0.1f, {10, 0})});
    auto other = create<Node>();
    stage->addChild(other);
    // Both nodes run `hop` at the same time, so its progress can't be kept in the shared object:
    // one hop moves 20 points, three move 60.
    node->runAction(repeat(hop, 3));
    other->runAction(hop);
    auto* fast = dynamic_cast<Speed*>(node->runAction(speed(forever(rotateBy(1, 360)), 1)));
    ASSERT_TRUE(fast);
    fast->factor = 2;
    play(0.25);
    EXPECT_NEAR(other->position().x, 20, 1e-3);
    EXPECT_NEAR(node->rotation(), 0.25f * 720, 15);
    play(0.5);
    EXPECT_NEAR(node->position().x, 60, 1e-3);
    node->stopAction(fast);
    EXPECT_EQ(node->runningActions(), 0);
    node->runAction(hop);  // runs a copy of `hop`; stopping `hop` must stop the copy
    node->stopAction(hop);
    EXPECT_EQ(node->runningActions(), 0);
}

TEST_F(TimeTest, TimersKeepTheirNameAndTheirRhythm) {
    int ticks = 0;
    float told = 0;
    // Starting a timer under a name already in use must not add another: three timers would give 9
    // ticks in 3.1 s instead of 3.
    for (int login = 0; login < 3; ++login)
        node->startTimer("countdown", {.interval = 1}, [&](float seconds) { ++ticks, told += seconds; });
    play(0.9);
    EXPECT_EQ(ticks, 0);
    play(2.2);
    EXPECT_EQ(ticks, 3);
    EXPECT_NEAR(told, 3, 0.05);
    // One repeat means two calls, so 200 is added to the 3 ticks of the stopped countdown.
    node->startTimer("limited", {.interval = 0.1f, .repeats = 1}, [&](float) { ticks += 100; });
    node->stopTimer("countdown");
    play(2);
    EXPECT_EQ(ticks, 203);
}

TEST_F(TimeTest, RealTimeIgnoresTheSpeedOfTheGame) {
    int game = 0, real = 0;
    node->startTimer("game", {.interval = 1}, [&](float) { ++game; });
    node->startTimer("real", {.interval = 1, .realTime = true}, [&](float) { ++real; });
    director().setTimeScale(3);
    play(4.1);
    EXPECT_EQ(real, 4);
    EXPECT_EQ(game, 12);
    director().setTimeScale(1);
    director().frame(5);  // after a frame of 5 s, only real-time timers catch up, by one call a frame
    // Real time reaches 4.1 + 5 + 0.5 = 9.6 s, hence 9 calls. The game stood at 12.3 s and would
    // pass 17 if the long frame counted in full.
    play(0.5);
    EXPECT_EQ(real, 9);
    EXPECT_LE(game, 13);
}

TEST_F(TimeTest, TimersDontCatchUpAPause) {
    int ticks = 0;
    node->startTimer("tick", {.interval = 1, .realTime = true}, [&](float) { ++ticks; });
    node->runAction(moveBy(1, {100, 0}));
    director().frame(0.01);
    director().stopAnimation();
    director().frame(60);
    director().startAnimation();
    director().frame(0.01);
    EXPECT_EQ(ticks, 0);
    EXPECT_LT(node->position().x, 5);
}

// If a page opened while the game is in the background, its music would play.
TEST_F(TimeTest, AStoppedGameChangesItsSceneWhenItGoesOn) {
    const auto next = create<Scene>();
    director().stopAnimation();
    director().replace(next);
    director().frame(0.01);
    EXPECT_FALSE(next->isOnStage());
    director().startAnimation();
    director().frame(0.01);
    EXPECT_TRUE(next->isOnStage());
}
