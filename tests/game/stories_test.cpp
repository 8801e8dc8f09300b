// Stories that introduce a feature on the first visit: each is shown once, whether it is read, skipped or
// broken off.
#include "tests/support/game_test.h"
#include "tests/support/newcomer.h"
#include "tests/support/possessions.h"

namespace {

// Each entry names a setting, the screen it belongs to, and the story that opens in place of that
// screen while the setting is 0. The tests reset these settings, jump to a screen, and go on
// through the story until the screen appears. A later visit must then open the screen directly,
// also after a new login. What the player owns is compared as text before and after, since a story
// must not change it.
constexpr struct {
    const char* flag;
    SCENE_ID screen, story;
} kFirstVisits[] = {{"unlock_skill_up", SCENE_SKILLS, SCENE_STORY},
                    {"unlock_equipment", SCENE_EQUIPMENT, SCENE_STORY},
                    {"friend_gift_tutorial_played", SCENE_FRIENDS, SCENE_FRIEND_GIFT_TUTORIAL},
                    {"pvp_team_tutorial_played", SCENE_EQUIP_ARMY, SCENE_PVP_TEAM_TUTORIAL}};

class StoriesTest : public GameTest {
protected:
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    // Runs longer steps than usual to pass through the stories quickly: 40 frames are two seconds
    // of game time.
    static void watch(int frames) {
        for (int i = 0; i < frames; ++i)
            engine::director().frame(1.0 / 20);
    }
    void comeAsSomebodyNew() {
        comeHomeWith({.level = 45, .cards = {{153048, 20}, {141047, 20}}, .teamSize = 2});
        // The settings are reset after the login, so that the stories are due again for this
        // player.
        for (const auto& visit : kFirstVisits)
            ServerRecord::GetInstance()->setIntegerForKey(visit.flag, 0);
    }
    static void open(SCENE_ID screen) {
        JumpScene(screen);
        watch(40);
    }
    // Calls `act` until this screen is open, and returns the number of calls.
    static int goOnUntil(SCENE_ID screen, const std::function<void()>& act) {
        // The limit ends a story that has got stuck: 600 calls with 6 frames each are 180 seconds
        // of game time.
        int taps = 0;
        for (; taps < 600 && scene() != screen; ++taps) {
            act();
            watch(6);
            // Game time runs ahead of real time here. The pause gives answers from the server real
            // time to arrive.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // An ASSERT can't stand here, because it returns without a value and this function returns
        // a number.
        EXPECT_EQ(scene(), screen);
        watch(40);
        return taps;
    }
};

TEST_F(StoriesTest, EachStoryIsShownOnceAndLeadsToItsScreen) {
    const auto read = [] {
        EXPECT_FALSE(sight::find<TalkBox>() && sight::button("Skip")) << "a talk box covers the skip button";
        newcomer::playStep();
    };
    // The plus turns the lambda into a plain function pointer, so that both entries of the list
    // have the same type.
    for (void (*const act)() : {+read, &newcomer::skipOrPlayStep}) {
        comeAsSomebodyNew();
        const std::string owned = textOf(asTheClientKnows());
        for (const auto& [flag, screen, story] : kFirstVisits) {
            SCOPED_TRACE(flag);
            open(screen);
            ASSERT_EQ(scene(), story);
            // More than one call shows that the story really had steps, and didn't just pass on to
            // the screen.
            EXPECT_GT(goOnUntil(screen, act), 1);
            open(SCENE_HOME);
            open(screen);
            EXPECT_EQ(scene(), screen);
            open(SCENE_HOME);
        }
        EXPECT_EQ(textOf(asTheClientKnows()), owned) << "stories are examples";
        quit();
    }
}

TEST_F(StoriesTest, AStoryBrokenOffIsNotShownAgain) {
    comeAsSomebodyNew();
    for (const auto& [flag, screen, story] : kFirstVisits) {
        SCOPED_TRACE(flag);
        open(screen);
        ASSERT_EQ(scene(), story);
        // The setting must be on the server before the connection ends. Since the story is left at
        // its start, it has to be stored when the story opens, not when it ends.
        server.settle();
        quit();
        comeHome();
        open(screen);
        EXPECT_EQ(scene(), screen);
    }
}

TEST_F(StoriesTest, HastyTapsAndLostConnectionsStopNothing) {
    // The mishaps are paired with kFirstVisits by index, so this list must be at least as long as
    // that one.
    constexpr Mishap kMishaps[] = {Mishap::lost, Mishap::hangUp, Mishap::rubbish, Mishap::cut};
    comeAsSomebodyNew();
    ServerRecord::GetInstance()->setIntegerForKey("tutorialsScene", 10);
    server.settle();
    const std::string owned = textOf(asTheClientKnows());
    int turn = 0;
    // At every fifth call the connection drops and the game goes through the background. `turn`
    // runs on across the stories, so the interruptions fall on different steps.
    const auto hurry = [&] {
        if (++turn % 5 == 0) {
            server.hangUp();
            engine::enterBackground();
            engine::enterForeground();
        }
        newcomer::playTwoSteps(turn);
    };
    for (std::size_t i = 0; i < std::size(kFirstVisits); ++i) {
        SCOPED_TRACE(kFirstVisits[i].flag);
        // This is set up before the screen opens, because the setting is sent as soon as the story
        // starts.
        server.befall(kMishaps[i], e_command::setServerRecord);
        open(kFirstVisits[i].screen);
        ASSERT_EQ(scene(), kFirstVisits[i].story);
        goOnUntil(kFirstVisits[i].screen, hurry);
        open(SCENE_HOME);
    }
    open(SCENE_ALBUM_TUTORIAL);
    goOnUntil(SCENE_CARD_ALBUM, hurry);
    server.hangUp();
    // Each of the four settings met a mishap on its way, and the connection has just dropped once
    // more. The client must send again whatever the server has missed, until the server knows them
    // all.
    EXPECT_TRUE(until([this] {
        auto& known = server.world()->find(g_my_player_info.playerId)->settings;
        return known["tutorialsScene"] == "12" &&
               std::ranges::all_of(kFirstVisits, [&](const auto& visit) { return known[visit.flag] == "1"; });
    }));
    EXPECT_EQ(textOf(asTheClientKnows()), owned);
}

}  // namespace
