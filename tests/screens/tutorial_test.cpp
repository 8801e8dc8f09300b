// What taps, dialogues and "Skip" do in a lesson, that no callback of a lesson runs after its end, and at
// which stage the tutorial continues.
#include "Classes/core/ServerRecord.h"
#include "tests/support/newcomer.h"
#include "tests/support/screen_test.h"

namespace {

// Drives lessons and the whole newcomer tutorial with simulated touches and checks which step,
// stage or scene they reach. The lesson tests build a Lesson from hand-written steps, show it in a
// bare scene and record its endings in one string; an act callback may store its done function, so
// that a test can call it late or twice. The tutorial tests instead save a stage number in the
// ServerRecord singleton, open the tutorial scene and look up the layer on the screen. Both let
// the screen run with play() after a touch before they check its result.
class LessonTest : public ScreenTest {
protected:
    using Done = std::function<void()>;

    // Both endings append to the same string, so a test that expects "ended " also proves that
    // nothing was skipped and that the end was reported once.
    void start(std::vector<LessonStep> steps) {
        lesson = create<Lesson>(std::move(steps));
        lesson->ended = [this] { heard += "ended "; };
        lesson->skipped = [this] { heard += "skipped "; };
        const auto scene = create<Scene>();
        scene->addChild(lesson);
        engine::director().replace(scene);
        play(0.1);
    }
    void tap(const char* member) {
        fingers::tap(*lesson->page()->part(member));
        play(0.1);
    }

    Ref<Lesson> lesson;
    std::string heard;
    std::vector<Done> waiting;
};

TEST_F(LessonTest, OneTapLeadsOnAndItsCallbackCountsOnce) {
    start({{.page = "boot_4.12_2",
            .tap = {.button = {"done_btn"}},
            .act = [this](Lesson&, const Done& done) { waiting.push_back(done); }},
           {.page = "boot_4.10_5", .tap = {.anywhere = true}},
           {.page = "boot_4.12_3", .tap = {.button = {"no such button"}}}});
    // The first step accepts just its button, so a tap elsewhere must not run act.
    fingers::tap(Point{40, 600});
    play(0.1);
    EXPECT_TRUE(waiting.empty());
    tap("done_btn");
    ASSERT_EQ(waiting.size(), 1u);
    // act has run but done hasn't: the button is hidden meanwhile, so the player can't tap it
    // again.
    EXPECT_FALSE(lesson->page()->part("done_btn")->isVisible());
    waiting[0]();
    // If the second call of the same done counted, the lesson would already be at step 2.
    waiting[0]();
    EXPECT_EQ(lesson->step(), 1);
    play(0.1);
    fingers::tap(Point{40, 600});
    play(0.1);
    EXPECT_EQ(lesson->step(), 2);
    EXPECT_EQ(heard, "");
    fingers::tap(Point{40, 600});  // a page whose button is missing must not trap the player
    play(0.1);
    EXPECT_EQ(heard, "ended ");
}

TEST_F(LessonTest, EverythingInsideTheFrameTakesTheTap) {
    start({{.page = "boot_4.10_3", .tap = {.button = {"btn1"}}}, {.page = "boot_4.10_5"}});
    play(0.4);
    fingers::tap(Point{320, 600});
    play(0.1);
    EXPECT_EQ(lesson->step(), 0);
    fingers::tap(Point{120, 820});  // the row's picture, inside the frame but not on the button
    play(0.1);
    // The second step names no tap, so the lesson ends without another touch.
    EXPECT_EQ(heard, "ended ");
}

TEST_F(LessonTest, NothingContinuesAfterSkip) {
    start({{.page = "boot_4.10_5",
            .tap = {.anywhere = true},
            .act = [this](Lesson&, const Done& done) { waiting.push_back(done); }},
           {.page = "boot_4.12_2", .tap = {.button = {"done_btn"}}}});
    fingers::tap(Point{40, 600});
    play(0.1);
    tap("skipBtn");
    tap("skipBtn");
    // Here done comes after the skip: it must neither turn the page nor add "ended ".
    waiting.at(0)();
    play(0.1);
    EXPECT_EQ(heard, "skipped ");
    // With this reference dropped and the scene replaced, the stored done may outlive the lesson
    // and must cope with that.
    lesson = nullptr;
    engine::director().replace(create<Scene>());
    play(0.1);
    waiting[0]();
}

TEST_F(LessonTest, TwoFingersTurnOnePage) {
    start({{.page = "boot_4.10_5", .tap = {.anywhere = true}},
           {.page = "boot_4.10_4", .tap = {.anywhere = true}}});
    play(0.4);  // after a change of the page, touches are ignored for a moment
    // Both fingers are down before either is lifted. If each counted, the second page would be
    // turned too.
    for (const int finger : {0, 1})
        fingers::down(Point{40, 600}, finger);
    for (const int finger : {0, 1})
        fingers::up(Point{40, 600}, finger);
    play(0.1);
    EXPECT_EQ(lesson->step(), 1);
}

struct NewcomerTest : ScreenTest {
    // The record is a singleton, so a stage left in it would reach the next test.
    ~NewcomerTest() override { ServerRecord::GetInstance()->clear(); }
    void comeBackTo(int saved) {
        ServerRecord::GetInstance()->setIntegerForKey("tutorialsScene", saved);
        show(SCENE_TUTORIAL);
    }
    static int stage() {
        const auto* const tutorial = sight::find<TutorialsManagerLayer>();
        return tutorial ? tutorial->stage() : FRESHER_NONE;
    }
};

TEST_F(NewcomerTest, BeginsAtTheStageSavedOnTheServer) {
    for (const auto& [saved, begins] : std::map<int, int>{{0, FRESHER_MOVIE},
                                                          {5, FRESHER_4_8},
                                                          {7, FRESHER_EVOLUTION},
                                                          {10, FRESHER_COMPOSE},
                                                          {12, FRESHER_NONE},
                                                          {-3, FRESHER_NONE}}) {
        comeBackTo(saved);
        EXPECT_EQ(stage(), begins) << saved;
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(),
                  begins == FRESHER_NONE ? SCENE_HOME : SCENE_TUTORIAL);
    }
}

TEST_F(NewcomerTest, SkipLeadsHomeWhileTheAlbumIsClosed) {
    const auto level = std::exchange(g_my_player_info.level, 5);
    comeBackTo(FRESHER_DONE);
    ASSERT_EQ(stage(), FRESHER_COMPOSE);
    fingers::tap(*sight::button("Skip"));
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_HOME);
    g_my_player_info.level = level;
}

TEST_F(NewcomerTest, TheFirstBattleEndsOnce) {
    comeBackTo(FRESHER_4_4);
    const auto& lesson = *sight::find<Lesson>();
    ASSERT_TRUE(newcomer::readDialogue());
    play(0.1);
    fingers::drag(lesson.page()->placeOf("spt1"), Point{100, 100});
    play(0.3);
    EXPECT_EQ(lesson.step(), 0) << "beside its place the card comes back";
    ASSERT_TRUE(newcomer::playStep());
    play(0.1);
    EXPECT_EQ(lesson.step(), 1);
    ASSERT_TRUE(newcomer::playStep());
    play(2);
    EXPECT_EQ(engine::director().timeScale(), 2);
    fingers::tap(Point{564, 1086});  // where "Skip" was
    play(1);
    EXPECT_EQ(stage(), FRESHER_4_4);
    play(7);
    // play(10) runs after each pass, so the stage is checked at once and again after 10 and 20. A
    // battle that ended twice would move the stage on in between.
    for (int i = 0; i < 3; ++i, play(10)) {
        EXPECT_EQ(stage(), FRESHER_4_5);
        EXPECT_EQ(engine::director().timeScale(), 1);
        EXPECT_EQ(ServerRecord::GetInstance()->getIntegerForKey("tutorialsScene"), FRESHER_4_5);
    }
}

}  // namespace
