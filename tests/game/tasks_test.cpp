// Tasks: the player's deeds complete them, and each gives its reward once.
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/screens/events/BeginnerAward.h"
#include "Classes/screens/events/HalloweenLayer.h"
#include "Classes/screens/events/TaskRewardMenu.h"
#include "localserver/Events.h"
#include "share/include/ExchangeConfig.h"
#include "tests/support/game_test.h"

namespace {

// The tests give the player chosen tasks on the server, and complete them by playing or by setting
// his deeds there. After a new login the client shows the tasks in g_taskList, and a touch on a
// row claims the reward. The tests count the claims sent and compare cards, gems or power, so that
// a reward given twice or not at all is noticed. Several of them change the server's copy alone,
// to see how the client deals with a list that is out of date.
constexpr int kHero = 153048, kMonster = 211011;
// Both points lie in the same row: a touch on the row claims the reward, and one on its picture
// shows what it is.
constexpr engine::Point kFirstRow{400, 790}, kFirstPicture{90, 790};

class TasksTest : public GameTest {
protected:
    // GoogleTest constructs the fixture before it runs SetUp and the test, so the flag is set from
    // the first login on.
    TasksTest() { isToldOfTasks = true; }

    Player& me() { return *server.world()->find(g_my_player_info.playerId); }
    static void wait(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // Replaces the player's tasks on the server by exactly these. The client still has its old
    // list then, so a second login follows. An empty list leaves him without tasks.
    void comeHomeWithTasks(const std::vector<std::uint32_t>& tasks, const Possessions& his = {}) {
        comeHomeWith(his);
        me().tasks.clear();
        for (const std::uint32_t id : tasks)
            me().tasks.push_back({.taskId = id});
        quit();
        comeHome();
        wait(30);
    }
    // Counts the claims sent since the record was last emptied. It waits first, so that a claim on
    // its way is counted too, and it empties the record. Tests therefore also call it without
    // using the result, to begin a new count.
    int claims() {
        server.settle();
        return static_cast<int>(
            std::ranges::count(server.takeRequests(), e_command::claimTaskReward, &Message::command));
    }
    static bool hasTask(std::uint32_t id) {
        return std::ranges::find(g_taskList, id, &TaskData::taskId) != g_taskList.end();
    }
    static bool tellsSuccess() {
        return until([] { return sees(LocalizedText("task_success")); });
    }
    void comeAgain() {
        // Waits for requests on their way, so that leaving the game doesn't cut them off.
        server.settle();
        quit();
        comeHome();
        wait(30);
    }
};

TEST_F(TasksTest, ACompletedTaskIsReportedAndRewardedOnce) {
    comeHomeWithTasks({1401, 1301}, {.gold = 50'000, .cards = {{kHero, 10}, {kMonster, 5}}, .teamSize = 1});
    strengthenState() = {};
    JumpScene(SCENE_STRENGTHEN);
    frame();
    tap("Fill for me");
    tap("Strengthen");
    ASSERT_TRUE(until([] { return g_haveDoneTaskId == 1401; }));
    JumpScene(SCENE_HOME);
    ASSERT_TRUE(until([] { return sight::find<TaskRewardMenu>() != nullptr; }))
        << "the finished task must open the task list";
    wait(30);
    // Counted after the meal, which has used up a card, so that the reward is the sole difference.
    const std::size_t cards = my_card_data_manager.size();
    tap("Growth");
    ASSERT_TRUE(until([] { return sees("Strengthen a hero"); }));
    wait(30);

    fingers::tap(kFirstRow);
    ASSERT_TRUE(tellsSuccess());
    EXPECT_EQ(my_card_data_manager.size(), cards + 1);
    EXPECT_TRUE(until([] { return sees("Draw a hero"); })) << "the next task must be listed at once";
    EXPECT_FALSE(sees("Strengthen a hero"));
    // Drops the claim just made, so that the next count covers the following tap alone.
    claims();
    fingers::tap(kFirstRow);  // the next task, which isn't done yet
    EXPECT_EQ(claims(), 0);

    fingers::tap(engine::Point{320, 60});  // on the lower bar: closes the box, but must not change the screen
    EXPECT_TRUE(until([] { return sight::find<TaskRewardMenu>() == nullptr; }));
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_HOME);
    comeAgain();
    EXPECT_EQ(my_card_data_manager.size(), cards + 1);
    EXPECT_TRUE(hasTask(1402) && !hasTask(1401));
}

TEST_F(TasksTest, ARewardTakenOnAnotherDeviceIsNoLongerOffered) {
    comeHomeWithTasks({1401});
    // Completes the task directly on the server, without a visit to the page "Strengthen".
    me().own.of<Deeds>().strengthened = 1;
    comeAgain();
    GameSceneManager::taskPopUp();
    wait(30);
    tap("Growth");
    wait(30);
    // This is the state after a claim from elsewhere: the task is gone and the gems have grown.
    // The refusal must bring both to the client, not just the shorter list.
    me().tasks.clear();
    const int gems = me().info.gems += 50;
    fingers::tap(kFirstRow);
    EXPECT_TRUE(until([gems] { return !hasTask(1401) && g_my_player_info.gems == gems; }));
    EXPECT_FALSE(sees("Strengthen a hero"));
}

TEST_F(TasksTest, MidnightBeforeTheClaimSendsTheRewardByLetter) {
    comeHomeWithTasks({4001}, {.gems = 10});
    me().own.of<Deeds>().wonStages += 10;
    comeAgain();
    GameSceneManager::taskPopUp();
    wait(30);
    ASSERT_TRUE(until([] { return sees("Win 10 battles on the map today"); }));
    // Without older letters, the single letter found below must be the one with the reward.
    me().mails.clear();
    // Moves the clock to the next midnight: at 21:30 this is a step of 9,000 seconds. The client
    // still shows the old day's list when the row is touched.
    engine::advanceClock(
        static_cast<double>(engine::atHour(engine::wallSeconds(), 0, 1) - engine::wallSeconds()));
    fingers::tap(kFirstRow);
    EXPECT_TRUE(until([] { return sees(LocalizedText("reward_sent")); }));
    ASSERT_EQ(me().mails.size(), 1u);
    EXPECT_EQ(me().mails[0].annex.cells.at(0).count, 15u);
}

TEST_F(TasksTest, APictureShowsTheRewardAndTakesNothing) {
    comeHomeWithTasks({1401});
    me().own.of<Deeds>().strengthened = 1;
    comeAgain();
    const std::size_t cards = my_card_data_manager.size();
    GameSceneManager::taskPopUp();
    wait(30);
    tap("Growth");
    wait(30);
    // Begins a new count, so that the zero below speaks of the touch on the picture.
    claims();
    fingers::tap(kFirstPicture);
    ASSERT_TRUE(untilScene(SCENE_CARD_INFO));
    EXPECT_EQ(claims(), 0);
    EXPECT_EQ(my_card_data_manager.size(), cards);
    GameSceneManager::SharedGameSceneManager()->goBack();
    wait(30);
    EXPECT_TRUE(sight::find<TaskRewardMenu>() && sees("Strengthen a hero")) << "the list, with its tab";
    JumpScene(SCENE_STORE);
    wait(30);
    EXPECT_FALSE(sight::find<TaskRewardMenu>()) << "the task list must close with its page";
    GameSceneManager::taskPopUp();
    EXPECT_TRUE(until([] { return sight::find<TaskRewardMenu>() != nullptr; }))
        << "the task list can be opened again";
}

TEST_F(TasksTest, PowerIsTakenOnlyWhenThereIsRoomForIt) {
    comeHomeWithTasks({2201});
    // Logs in with this power and the task completed, opens the list and touches its row. As long
    // as nothing was claimed the task stays open, so this can be repeated with another power.
    const auto comeWith = [this](int power) {
        me().own.of<Deeds>().days = 3;
        me().info.power = power;
        comeAgain();
        GameSceneManager::taskPopUp();
        wait(30);
        claims();
        fingers::tap(kFirstRow);
    };
    comeWith(120);
    EXPECT_TRUE(until([] { return sees(LocalizedText("powerHasMax")); }));
    // With full power the client refuses by itself and sends no claim.
    EXPECT_EQ(claims(), 0);
    comeWith(50);
    // The question names the power that the player would really gain, so the number is filled in
    // before the texts are joined.
    const auto asksWith = [](int power) {
        return until([power] {
            return sees(LocalizedText("powerGetConfirm") +
                        formatText(LocalizedText("power_that_fits"), power));
        });
    };
    // From 50 the whole reward of 23 fits, since 73 is below the limit of 120.
    ASSERT_TRUE(asksWith(23));
    tap(LocalizedText("alertview_cancel"));
    EXPECT_EQ(claims(), 0);
    comeWith(118);
    // From 118 just 2 of the 23 fit, and the player is asked whether he accepts the loss.
    ASSERT_TRUE(asksWith(2));
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until(
        [] { return sees(LocalizedText("task_success") + formatText(LocalizedText("power_gained"), 2)); }));
    EXPECT_EQ(g_my_player_info.power, 120);
}

TEST_F(TasksTest, ARewardIsGivenOnceThoughTheAnswerIsLost) {
    comeHomeWithTasks({2001}, {.gems = 10});
    me().own.of<Deeds>().rechargedGems = 60;
    comeAgain();
    JumpScene(SCENE_GIFTS);
    wait(60);
    server.befall(Mishap::hangUp, e_command::claimTaskReward);
    fingers::tap(engine::Point{400, 830});
    // The reward is 6 gems. A second one would make 22, so the exact number also shows that it was
    // given once.
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 16 && !hasTask(2001); }));
    EXPECT_TRUE(until([] { return sees("Buy 300 gems") && !sees("Buy 60 gems"); }));
}

TEST_F(TasksTest, TheFirstDaysBringAGiftEach) {
    comeHomeWithTasks({}, {.gems = 10});
    me().own.of<Deeds>() = {};
    me().day = -1;  // as before the first login
    me().tasks = {{.taskId = 5001}};
    int gems = 10;
    // Takes the gift and waits until its box has closed. `gems` is captured by reference and keeps
    // the expected total: 10, 30, 60 and finally 110.
    const auto take = [&gems](int gift) {
        tap("Take today's gift");
        ASSERT_TRUE(until([&] { return g_my_player_info.gems == gems + gift; }));
        gems += gift;
        EXPECT_TRUE(until([] { return sight::find<BeginnerAward>() == nullptr; }));
    };
    comeAgain();
    take(20);
    comeAgain();
    EXPECT_EQ(sight::find<BeginnerAward>(), nullptr) << "only one gift a day";
    EXPECT_EQ(g_my_player_info.gems, gems);
    // One day in seconds.
    engine::advanceClock(86'400);
    comeAgain();
    take(30);

    // The player is in the game at midnight.
    EXPECT_EQ(sight::find<BeginnerAward>(), nullptr);
    // No login follows this time: the gift of the new day must appear while the game is running.
    engine::advanceClock(86'400);
    take(50);
    comeAgain();
    EXPECT_EQ(g_my_player_info.gems, gems);
}

TEST_F(TasksTest, HeroesAreExchangedForARareOne) {
    Possessions his{.cards = {{kHero, 10}}, .teamSize = 1};
    // Returns a copy of the recipe, which stays valid after `world` has gone.
    const S_ExchangeConfig recipe = [this] {
        // While `world` lives, `GetInstance` finds the server's tables: the game hasn't loaded its own yet.
        const auto world = server.world();
        return ExchangeConfig::GetInstance()->GetExchangeById(1);
    }();
    // The player gets the materials for exactly two exchanges, besides his hero.
    for (const S_ExchangeMatiral& material : recipe.materials)
        for (int i = 0; i < 2 * material.num; ++i)
            his.cards.push_back({material.configId});
    // The hero makes the number of cards odd, and the division drops him. With 4 materials there
    // are 9 cards, and 9 / 2 = 4.
    const std::size_t needed = his.cards.size() / 2;
    comeHomeWith(his);
    activityState().childType = EVENT_EXCHANGE;
    JumpScene(SCENE_ACTIVITIES);
    tap("Exchange");
    // An exchange takes `needed` cards and gives one. With 4 materials, 9 cards become 6, which is
    // 2 + 4, and then 3: the hero and two new ones.
    ASSERT_TRUE(until([&] { return my_card_data_manager.size() == 2 + needed; }));
    EXPECT_EQ(button("Exchange"), nullptr) << "before the player has seen the new hero";
    ASSERT_TRUE(until([] { return button("Exchange") != nullptr; }));
    EXPECT_TRUE(sees(LocalizedText("exchange_sucess")));
    tap("Exchange");
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 3; }));
    // The exchange is already done, and leaving the page early must not leave the button in a
    // wrong state at the next visit.
    JumpScene(SCENE_HOME);  // before the new hero appears
    ASSERT_TRUE(untilScene(SCENE_HOME));
    JumpScene(SCENE_ACTIVITIES);
    ASSERT_TRUE(until([] { return sight::find<HalloweenLayer>() != nullptr; }));
    EXPECT_EQ(button("Exchange"), nullptr) << "no hero is left for another exchange";
    comeAgain();
    const auto cards = my_card_data_manager.GetAllItemCopy();
    EXPECT_EQ(
        std::ranges::count(cards, static_cast<std::uint32_t>(recipe.result.configId), &CardData::configId),
        2);
}

}  // namespace
