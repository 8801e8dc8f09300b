// The boards of news and activities, and the pages on them.
#include "Classes/core/GameHelpers.h"
#include "Classes/core/JavaCall.h"
#include "Classes/core/hooks/EventHooks.h"
#include "engine/scroll_view.h"
#include "tests/support/game_test.h"

namespace {

// Follows the news board on the title screen and the activities board at home, together with the
// page that the Java side shows for them. reachHome passes through both and ends with the
// activities board still open, which the tests then close, leave or use. shownPage gives the
// address of the page in view or an empty text, so that a board and its page can be checked apart.
constexpr engine::Point kCloseNews{572, 686}, kCloseActivities{596, 912}, kCampWar{172, 712};

class NoticesTest : public GameTest {
protected:
    // GoogleTest runs the constructor before SetUp, so the flag is in place when the fixture
    // starts.
    NoticesTest() { readsNotices = true; }
    static std::string shownPage() { return java::call<std::string>("q_nine/JNIProxy", "shownPage"); }
    static void wait() {
        for (int i = 0; i < 20; ++i)
            frame();
    }
    void reachHome() {
        server.world()->everybodyIsKnown = true;
        reachTitle();
        ASSERT_TRUE(until([] { return sees("News"); }));
        EXPECT_EQ(shownPage(), server.webAddress() + "/notice");
        fingers::tap(kCloseNews);
        EXPECT_EQ(shownPage(), "");
        tap("Enter");
        ASSERT_TRUE(untilScene(SCENE_HOME));
        ASSERT_TRUE(until([] { return sees("Today"); }));
        EXPECT_EQ(shownPage(), server.webAddress() + "/activity");
    }
};

TEST_F(NoticesTest, EachBoardOpensOnceAndClosesItsPage) {
    // The text holds an entity and inner tags; on the board the entity must appear as its sign and
    // the tags must be gone.
    server.world()->notice =
        "<html><head><title>x</title></head><h1>Hear &amp; see</h1>\n<p>All is <b>well</b>.</p>";
    reachTitle();
    EXPECT_TRUE(until([] { return sees("Hear & see") && sees("All is well."); }));
    quit();
    reachHome();
    fingers::tap(kCloseActivities);
    EXPECT_EQ(shownPage(), "");
    JumpScene(SCENE_MAIL);
    JumpScene(SCENE_HOME);
    wait();
    EXPECT_FALSE(sees("Today"));
}

TEST_F(NoticesTest, LongNewsCanBeScrolled) {
    for (int i = 0; i < 60; ++i)
        server.world()->notice += "<p>Another day without the Lamplighter.</p>";
    reachTitle();
    ASSERT_TRUE(until([] { return sight::find<engine::ScrollView>() != nullptr; }));
    for (int i = 0; i < 30; ++i)
        frame();
    const auto& words = *sight::find<engine::ScrollView>();
    const engine::Point before = words.offset();
    fingers::drag({280, 250}, {280, 450});
    // The finger moves 200 points and half of that is enough, so the check doesn't depend on the
    // exact distance.
    EXPECT_GT(words.offset().y, before.y + 100);
}

TEST_F(NoticesTest, TheActivitiesWaitForTheListOfTasks) {
    reachHome();
    loginState().activitiesShown = false;  // as on the next day, when the board opens again
    JumpScene(SCENE_HOME);
    const auto tasks = engine::create<engine::Node>();
    // An empty node with the tag of the list of tasks is enough to hold the board back.
    engine::director().runningScene()->addChild(tasks, 0, kTaskOverlayTag);
    wait();
    EXPECT_FALSE(sees("Today"));
    tasks->removeFromParent();
    wait();
    EXPECT_TRUE(sees("Today"));
}

TEST_F(NoticesTest, APageGoesWithItsScreen) {
    reachHome();
    Logout();
    frame();
    EXPECT_EQ(shownPage(), "");
}

TEST_F(NoticesTest, TheCampWarOpensFromItsBoard) {
    reachHome();
    // One second is meant to outlast the 20 frames of wait, so the page is checked while the
    // answer is still out.
    server.delayAnswers(std::chrono::seconds(1));
    fingers::tap(kCampWar);
    wait();
    EXPECT_EQ(shownPage(), "") << "the page would hide that the answer is awaited";
    EXPECT_TRUE(untilScene(SCENE_CAMP_WAR_ENTRANCE));
    EXPECT_EQ(shownPage(), "");
}

}  // namespace
