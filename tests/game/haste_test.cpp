// Somebody who taps quickly and looks at nothing first: he gets on no later than who takes his time, and pays
// for nothing by it.
#include "tests/support/game_test.h"
#include "tests/support/newcomer.h"

namespace {

constexpr int kSpeeds[] = {2, 4, 7};  // taps a second
constexpr double kTapMore = 0.5;      // of the slowest

class HasteTest : public GameTest {
protected:
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    // Taps so often wherever it goes on. Tells how long it takes.
    static double hurryTo(SCENE_ID page, int speed) {
        constexpr double kPatience = 600;
        const double begin = engine::steadySeconds();
        fingers::haste = speed;
        while (scene() != page && engine::steadySeconds() - begin < kPatience)
            if (!newcomer::tries())
                fingers::frame();
        fingers::haste = 0;
        EXPECT_EQ(scene(), page);
        return engine::steadySeconds() - begin;
    }
    // Begins anew at each speed.
    static void expectNobodyLater(const std::function<double(int speed)>& play) {
        double least = std::numeric_limits<double>::infinity();
        for (const int speed : kSpeeds) {
            const double seconds = play(speed);
            std::printf("%d taps a second: %.1f s\n", speed, seconds);
            EXPECT_LE(seconds, least + kTapMore) << speed << " taps a second";
            least = std::min(least, seconds);
        }
    }
};

TEST_F(HasteTest, ANewcomerComesThroughTheOpening) {
    expectNobodyLater([this](int speed) {
        reachTitle();
        tap("Enter");
        EXPECT_TRUE(untilScene(SCENE_TUTORIAL));
        const double seconds = hurryTo(SCENE_CHOOSE_ROLE, speed);
        quit();
        return seconds;
    });
}

TEST_F(HasteTest, AStoryIsToldToItsEnd) {
    comeHomeWith({.level = 45, .cards = {{153048, 20}, {141047, 20}}, .teamSize = 2});
    expectNobodyLater([](int speed) {
        ServerRecord::GetInstance()->setIntegerForKey("unlock_equipment", 0);
        JumpScene(SCENE_EQUIPMENT);
        frame();
        const double seconds = hurryTo(SCENE_EQUIPMENT, speed);
        JumpScene(SCENE_HOME);
        frame();
        return seconds;
    });
}

}  // namespace
