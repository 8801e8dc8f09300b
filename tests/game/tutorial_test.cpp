// The tutorial of a new account: read completely, skipped, continued at each stage after the game was closed,
// and with hasty taps on a bad connection.
#include "tests/support/game_test.h"
#include "tests/support/newcomer.h"
#include "tests/support/possessions.h"

namespace {

// Each test plays through the game's scenes and watches progress from three sides: the scene on
// display, the stage of the tutorial layer, and the stored setting "tutorialsScene". The way is
// the same nearly everywhere: enter() from the title, goOnUntil() up to the choice of a hero,
// chooseHero(), goOnUntil() again up to the map, and expectHome() as the common final check.
class TutorialTest : public GameTest {
protected:
    using Act = std::function<void()>;

    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    static int saved() { return ServerRecord::GetInstance()->getIntegerForKey("tutorialsScene"); }
    // Without a tutorial layer the answer is FRESHER_NONE, so a test may ask for the stage in any
    // scene.
    static FRESHER_STAGE stage() {
        const auto* const tutorial = sight::find<TutorialsManagerLayer>();
        return tutorial ? tutorial->stage() : FRESHER_NONE;
    }
    // Plays longer frames than `frame`, so that animations and battles pass quickly.
    static void watch(int frames = 10) {
        // The default of 10 frames at 1/20 second plays half a second of game time.
        for (int i = 0; i < frames; ++i)
            engine::director().frame(1.0 / 20);
    }
    static bool goOnUntil(
        const std::function<bool()>& holds, const Act& act = [] { newcomer::playStep(); }) {
        // The limit turns a tutorial that is stuck into a failed test instead of an endless one:
        // 3000 rounds of half a second are 1500 seconds of game time. The condition is asked
        // before each act, so nothing is played if it holds already.
        for (int i = 0; i < 3000 && !holds(); ++i) {
            act();
            watch();
            // Game time advances by frames and not by the clock, so without this pause the loop
            // would leave hardly any real time for work on other threads.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Asked again, because the loop also ends when its rounds are used up.
        return holds();
    }
    // A failed ASSERT leaves just this method and not the test that called it. It also requires
    // that the method returns void, which holds for the other helpers with an ASSERT too.
    void enter() {
        reachTitle();
        tap("Enter");
        ASSERT_TRUE(untilScene(SCENE_TUTORIAL));
        frame();
    }
    // Needs SCENE_CHOOSE_ROLE on display. It accepts the hero and the name as they are offered and
    // ends in SCENE_TUTORIAL again, where the second half starts with FRESHER_4_7.
    void chooseHero() {
        tap("Take this hero");
        tap("Next");
        ASSERT_TRUE(untilScene(SCENE_REGISTER_NAME));
        tap("Begin");
        ASSERT_TRUE(untilScene(SCENE_TUTORIAL));
        frame();
    }
    // Checks that the tutorial is over, that client and server agree on the player's possessions, and that
    // the next login leads to the home page.
    void expectHome() {
        ASSERT_EQ(scene(), SCENE_MAP);
        EXPECT_EQ(saved(), FRESHER_DONE);
        EXPECT_EQ(engine::director().timeScale(), 1);
        server.settle();
        const Player& his = *server.world()->find(g_my_player_info.playerId);
        // The server keeps settings as text, so what the client reads as the number FRESHER_DONE
        // is "10" here.
        EXPECT_EQ(his.settings.at("tutorialsScene"), "10");
        EXPECT_EQ(textOf(asTheClientKnows()), textOf(his));
        EXPECT_EQ(his.cards.size(), my_card_data_manager.size());
        // The second login shows that the end of the tutorial was stored, and not just remembered
        // by the running game.
        quit();
        reachTitle();
        tap("Enter");
        EXPECT_TRUE(untilScene(SCENE_HOME));
    }
};

TEST_F(TutorialTest, ReadingEverythingShowsEveryStage) {
    std::vector<int> seen;
    // Notes a stage only when it differs from the last one noted, so a stage of many steps appears
    // once and the list shows the order. It looks before it plays, as the step may already lead to
    // the next stage.
    const auto look = [&seen] {
        if (seen.empty() || seen.back() != stage())
            seen.push_back(stage());
        newcomer::playStep();
    };
    enter();
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CHOOSE_ROLE; }, look));
    EXPECT_EQ(seen, (std::vector<int>{FRESHER_MOVIE, FRESHER_4_3, FRESHER_4_4, FRESHER_4_5}));
    chooseHero();
    // Taken after the hero is chosen and compared at the end: the stages in between, evolution
    // included, must not change what the player really owns.
    const std::string given = textOf(asTheClientKnows());
    seen.clear();
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_MAP; }, look));
    EXPECT_EQ(seen, (std::vector<int>{FRESHER_4_7, FRESHER_4_8, FRESHER_EVOLUTION, FRESHER_4_9, FRESHER_4_10,
                                      FRESHER_TASK, FRESHER_LAST}));
    EXPECT_EQ(textOf(asTheClientKnows()), given);
    // The amounts that the tutorial shows are kept in fresherState(), apart from the possessions
    // compared above.
    EXPECT_EQ(fresherState().money, 10000);
    EXPECT_EQ(fresherState().rmb, 20);
    expectHome();
}

TEST_F(TutorialTest, SkippingEverythingLeadsHomeToo) {
    enter();
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CHOOSE_ROLE; }, newcomer::skipOrPlayStep));
    chooseHero();
    // Skipping the first half must not skip the second, which still starts at its first stage.
    EXPECT_EQ(stage(), FRESHER_4_7);
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_MAP; }, newcomer::skipOrPlayStep));
    expectHome();
}

TEST_F(TutorialTest, AfterARestartItContinuesAtTheSameStage) {
    enter();
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CHOOSE_ROLE; }, newcomer::skipOrPlayStep));
    quit();  // no player is registered yet, so the tutorial starts from the beginning
    enter();
    EXPECT_EQ(stage(), FRESHER_MOVIE);
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CHOOSE_ROLE; }, newcomer::skipOrPlayStep));
    chooseHero();
    // FRESHER_LAST is left out because it takes a single tap: the step played below would already
    // leave it.
    for (const FRESHER_STAGE next :
         {FRESHER_4_7, FRESHER_4_8, FRESHER_EVOLUTION, FRESHER_4_9, FRESHER_4_10, FRESHER_TASK}) {
        // In the first round the stage is FRESHER_4_7 already, so nothing is played. Later rounds
        // play the rest of the stage that was just restarted.
        ASSERT_TRUE(goOnUntil([next] { return stage() == next; }));
        // Read before the step. After the restart the stage begins anew, so the money must be back
        // at this amount, or the repeated step would count twice.
        const int gold = fresherState().money;
        // One step into the stage, so that the interruptions come in the middle of it.
        newcomer::playStep();
        engine::enterBackground();  // as for a phone call
        engine::enterForeground();
        watch();
        server.settle();
        EXPECT_EQ(stage(), next);
        quit();
        enter();
        EXPECT_EQ(stage(), next);
        EXPECT_EQ(fresherState().money, gold);
    }
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_MAP; }));
    expectHome();
}

TEST_F(TutorialTest, HastyTapsAndLostConnectionsStopNothing) {
    constexpr Mishap kMishaps[] = {Mishap::lost,    Mishap::twice,  Mishap::refused,
                                   Mishap::rubbish, Mishap::hangUp, Mishap::cut};
    std::vector<int> seen;
    int taps = 0;
    // The mishap is chosen by the number of stages noted so far, before the new one is added. The
    // first half thus meets lost, twice, refused and rubbish. As the list is cleared in between,
    // the second half starts with lost again, and its six stages up to FRESHER_TASK meet all six
    // mishaps.
    const auto fidget = [&] {
        if (seen.empty() || seen.back() != stage()) {
            server.befall(kMishaps[seen.size() % std::size(kMishaps)], e_command::setServerRecord);
            server.hangUp();
            seen.push_back(stage());
        } else if (++taps % 7 == 0 && stage() != FRESHER_TASK) {  // changes to another application and back
            engine::enterBackground();
            engine::enterForeground();
        }
        newcomer::playTwoSteps(taps);
    };
    enter();
    ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CHOOSE_ROLE; }, fidget));
    EXPECT_EQ(seen, (std::vector<int>{FRESHER_MOVIE, FRESHER_4_3, FRESHER_4_4, FRESHER_4_5}));
    tap("Take this hero");
    tap("Next");
    ASSERT_TRUE(untilScene(SCENE_REGISTER_NAME));
    // The connection ends right before the tap that registers the player, so this step must cope
    // with it too.
    server.hangUp();
    tap("Begin");
    ASSERT_TRUE(untilScene(SCENE_TUTORIAL));
    frame();
    const std::string given = textOf(asTheClientKnows());
    seen.clear();
    // Any other scene ends the loop here; expectHome() checks later that it is the map.
    ASSERT_TRUE(goOnUntil([] { return scene() != SCENE_TUTORIAL; }, fidget));
    std::erase(seen, FRESHER_LAST);  // this stage takes a single tap, so the test may not notice it
    EXPECT_EQ(seen, (std::vector<int>{FRESHER_4_7, FRESHER_4_8, FRESHER_EVOLUTION, FRESHER_4_9, FRESHER_4_10,
                                      FRESHER_TASK}));
    EXPECT_EQ(textOf(asTheClientKnows()), given);
    watch();
    server.hangUp();  // after the next login the client sends lost settings again
    engine::enterBackground();
    engine::enterForeground();
    // The setting may reach the server late, while expectHome() demands it at once. The brackets
    // give an empty text while the setting is absent, where at() would throw.
    ASSERT_TRUE(until([this] {
        return server.world()->find(g_my_player_info.playerId)->settings["tutorialsScene"] == "10";
    }));
    expectHome();
}

TEST_F(TutorialTest, TheFirstVisitToTheAlbumExplainsItOnce) {
    comeHome();
    // The explanation of the album is due once the main tutorial is done, so the test stores that
    // state by hand.
    ServerRecord::GetInstance()->setIntegerForKey("tutorialsScene", FRESHER_DONE);
    // The first round passes through SCENE_ALBUM_TUTORIAL and plays it to its end. The second
    // opens the album directly, so goOnUntil() returns without a step and the stored stage must
    // stay FRESHER_COMPOSE_DONE.
    for (const bool isFirst : {true, false}) {
        // The album is opened by position and not by a label, so this point must follow if the
        // home page is rearranged.
        fingers::tap(engine::Point{580, 712});
        ASSERT_TRUE(untilScene(isFirst ? SCENE_ALBUM_TUTORIAL : SCENE_CARD_ALBUM));
        ASSERT_TRUE(goOnUntil([] { return scene() == SCENE_CARD_ALBUM; }));
        EXPECT_EQ(saved(), FRESHER_COMPOSE_DONE);
        JumpScene(SCENE_HOME);
        frame();
    }
}

}  // namespace
