// Players who tap fast must reach the end of a story as soon as those who tap slowly, and pay for nothing
// that they didn't mean to buy.
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/Boxes.h"
#include "tests/support/game_test.h"
#include "tests/support/newcomer.h"

namespace {

constexpr int kSpeeds[] = {2, 4, 7};  // taps a second
constexpr double kTapMore = 0.5;      // seconds between two taps at the lowest speed

class HasteTest : public GameTest {
protected:
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    // Taps on at this speed until the page is open. Returns the seconds that it took.
    static double hurryTo(SCENE_ID page, int speed) {
        constexpr double kPatience = 600;
        const double begin = engine::steadySeconds();
        fingers::haste = speed;
        while (scene() != page && engine::steadySeconds() - begin < kPatience)
            if (!newcomer::tryStep())
                fingers::frame();
        fingers::haste = 0;
        EXPECT_EQ(scene(), page);
        return engine::steadySeconds() - begin;
    }
    // Calls `play` for each speed. `play` must show the same story each time and return the seconds that it
    // took.
    static void expectFastTapsTakeNoLonger(const std::function<double(int speed)>& play) {
        double least = std::numeric_limits<double>::infinity();
        for (const int speed : kSpeeds) {
            const double seconds = play(speed);
            std::printf("%d taps a second: %.1f s\n", speed, seconds);
            EXPECT_LE(seconds, least + kTapMore) << speed << " taps a second";
            least = std::min(least, seconds);
        }
    }
};

TEST_F(HasteTest, FastTapsDontSlowTheOpening) {
    expectFastTapsTakeNoLonger([this](int speed) {
        reachTitle();
        tap("Enter");
        EXPECT_TRUE(untilScene(SCENE_TUTORIAL));
        const double seconds = hurryTo(SCENE_CHOOSE_ROLE, speed);
        quit();
        return seconds;
    });
}

TEST_F(HasteTest, FastTapsDontSlowAStory) {
    comeHomeWith({.level = 45, .cards = {{153048, 20}, {141047, 20}}, .teamSize = 2});
    expectFastTapsTakeNoLonger([](int speed) {
        ServerRecord::GetInstance()->setIntegerForKey("unlock_equipment", 0);
        JumpScene(SCENE_EQUIPMENT);
        frame();
        const double seconds = hurryTo(SCENE_EQUIPMENT, speed);
        JumpScene(SCENE_HOME);
        frame();
        return seconds;
    });
}

// A notice's button lies over the hero in front, whom the player may tap as soon as he can see him.
TEST_F(HasteTest, AHeroUnderANoticeAnswersTheNextTap) {
    comeHomeWith({.cards = {{153048, 20}}, .teamSize = 1});
    showNotice("The way to the hero");
    look();
    const engine::Point place = fingers::centreOf(*button(LocalizedText("alertview_confirm")));
    fingers::tap(place);
    ASSERT_TRUE(until([] { return !sees("The way to the hero"); }));
    fingers::tap(place);
    EXPECT_TRUE(untilScene(SCENE_EQUIP_ARMY));
}

// A quick burst of taps sends one order. Steady taps, quick or slow, send the next order after each answer:
// on a fast connection, each slow tap sends one.
TEST_F(HasteTest, ABurstOfTapsPaysOnceAndASeriesAgainAndAgain) {
    const Gains his = comeHomeWith({.gold = 50'000'000, .items = {{21, 5000}}, .cards = {{153048, 90}}});
    trainCard(his.cards[0].id);
    ASSERT_TRUE(untilScene(SCENE_CARD_TRAIN));
    const auto play = [](int frames) {
        for (int i = 0; i < frames; ++i)
            fingers::frame();
    };
    const auto trainings = [&](int taps, int framesEach) {
        for (int i = 0; i < taps; ++i) {
            fingers::tapAtOnce(fingers::centreOf(*button("Train")));
            play(framesEach - 2);
        }
        play(120);
        return sent(e_command::trainCard);
    };
    for (const auto& [delay, least] : {std::pair(0, 20), {100, 20}, {450, 7}, {800, 7}}) {
        server.delayAnswers(std::chrono::milliseconds(delay));
        EXPECT_EQ(trainings(6, 18), 1) << delay << " ms";
        EXPECT_GE(trainings(20, 30), least) << delay << " ms";
    }
    EXPECT_GE(trainings(16, 15), 2) << "the button must not seem dead to a player who taps on quickly";
    const engine::Point train = fingers::centreOf(*button("Train")), aside{60, 0}, other{162, 302};
    // A double tap whose second tap lands elsewhere on the button.
    server.delayAnswers({});
    fingers::tapAtOnce(train - aside);
    play(12);
    fingers::tapAtOnce(train + aside);
    play(120);
    EXPECT_EQ(sent(e_command::trainCard), 1);
    // A double tap during which another finger presses another button.
    fingers::down(train);
    fingers::down(other, 1);
    fingers::frame();
    fingers::up(train);
    fingers::up(other, 1);
    play(12);
    fingers::tapAtOnce(train);
    play(120);
    EXPECT_EQ(sent(e_command::trainCard), 1);
    // A swipe while the answer is awaited, and a tap right after the answer.
    server.delayAnswers(std::chrono::milliseconds(900));
    fingers::tapAtOnce(train);
    fingers::drag(train, train + engine::Point{0, 100});
    while (sight::find<WaitProgress>())
        fingers::frame();
    fingers::tapAtOnce(train);
    play(180);
    EXPECT_EQ(sent(e_command::trainCard), 1);
    // The answer is lost, and the player taps on until he can see that the order was carried out.
    server.delayAnswers({});
    server.befall(Mishap::hangUp, e_command::trainCard);
    do {
        fingers::tapAtOnce(train);
        play(10);
    } while (sight::find<WaitProgress>());
    fingers::tapAtOnce(train);
    play(120);
    EXPECT_EQ(sent(e_command::trainCard), 1);
}

}  // namespace
