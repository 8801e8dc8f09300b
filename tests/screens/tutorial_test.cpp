// Lessons: what a tap, a talk and the way out do, and that nothing of a lesson outlives it.
#include "Classes/screens/tutorial/Lesson.h"
#include "tests/support/screen_test.h"

namespace {

class LessonTest : public ScreenTest {
protected:
    using Done = std::function<void()>;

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

TEST_F(LessonTest, OneTapLeadsOnAndWhatItStartedCountsOnce) {
    start({{.page = "boot_4.12_2",
            .tap = {.button = {"done_btn"}},
            .act = [this](Lesson&, const Done& done) { waiting.push_back(done); }},
           {.page = "boot_4.10_5", .tap = {.anywhere = true}},
           {.page = "boot_4.12_3", .tap = {.button = {"no such button"}}}});
    fingers::tap(Point{40, 600});
    play(0.1);
    EXPECT_TRUE(waiting.empty());
    tap("done_btn");
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_FALSE(lesson->page()->part("done_btn")->isVisible());
    waiting[0]();
    waiting[0]();
    EXPECT_EQ(lesson->step(), 1);
    play(0.1);
    fingers::tap(Point{40, 600});
    play(0.1);
    EXPECT_EQ(lesson->step(), 2);
    EXPECT_EQ(heard, "");
    fingers::tap(Point{40, 600});  // nobody is left before a page without its button
    play(0.1);
    EXPECT_EQ(heard, "ended ");
}

TEST_F(LessonTest, NothingGoesOnAfterTheWayOut) {
    start({{.page = "boot_4.10_5",
            .tap = {.anywhere = true},
            .act = [this](Lesson&, const Done& done) { waiting.push_back(done); }},
           {.page = "boot_4.12_2", .tap = {.button = {"done_btn"}}}});
    fingers::tap(Point{40, 600});
    play(0.1);
    tap("skipBtn");
    tap("skipBtn");
    waiting.at(0)();
    play(0.1);
    EXPECT_EQ(heard, "skipped ");
    lesson = nullptr;
    engine::director().replace(create<Scene>());
    play(0.1);
    waiting[0]();
}

}  // namespace
