// Lists of tasks, a new player's daily gifts and the exchange of heroes, with any reply of the server and any
// table.
#include <fstream>

#include "Classes/core/Gifts.h"
#include "Classes/core/Lander.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/events/BeginnerAward.h"
#include "Classes/screens/events/HalloweenLayer.h"
#include "Classes/screens/events/TaskHooks.h"
#include "Classes/screens/events/TaskRewardMenu.h"
#include "localserver/Message.h"
#include "share/include/ExchangeConfig.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// Plays the server for lists of tasks, daily gifts and exchanges of heroes, and checks what the
// pages ask for and show. A test fills g_taskList, shows a page or lays a box over it, taps, and
// reads with claims() which rewards were requested; give() or answer() then sends the reply.
// g_taskList is global, so the fixture empties it before and after each test. Odd rows come from
// row() and add(), and go into a table set of the test's own. The exchange works on the player's
// cards and team instead.
constexpr engine::Point kFirstRow{400, 826}, kSecondRow{400, 678};

class TasksScreenTest : public ScreenTest {
protected:
    TasksScreenTest() { g_taskList.clear(); }
    ~TasksScreenTest() override { g_taskList.clear(); }

    // The tasks whose rewards were asked for since the last call.
    std::vector<std::uint32_t> claims() {
        std::vector<std::uint32_t> ids;
        for (const auto& [command, body] : requests())
            if (command == e_command::claimTaskReward)
                ids.push_back(::Message{command, body}.as<ReqGetTaskReward>().taskId);
        return ids;
    }
    void give(const ResultTaskReward& reply) {
        answer(e_command::resultTaskReward, reply);
        play(0.7);
    }
    static void openBox(const engine::Ref<engine::Node>& box) {
        engine::director().runningScene()->addChild(box, 10'000);
        play(0.7);
    }
    // Adds these tasks to the tables.
    void add(const std::string& rows) {
        const std::string path = testing::TempDir() + "screens_odd_tasks.xml";
        // The unnamed stream closes at the end of this statement, so the file is complete when the
        // table is loaded.
        std::ofstream(path) << "<tasks>" << rows << "</tasks>";
        ASSERT_TRUE(CTaskConfig::GetInstance()->LoadTaskConfig(path));
    }

    TableSet own{gameTables()};
    // Must stand after `own`: members are destroyed in reverse order, so the use of the test's
    // tables ends before the tables go.
    TableSet::Use ownTables{own};
};

std::string row(int id, int list, int kind, int reward, const std::string& icon, const std::string& text,
                const std::string& numbers = "1", int last = 0, int next = 0) {
    // The values follow the order of the attributes, not of the parameters: `last` comes before
    // `list`, which fills Task_entrance. `text` is only an argument, so a %n inside it is copied
    // as it stands.
    return engine::formatText(
        R"(<task Task_ID="%d" Task_Type="1" Task_Icon="%s" Task_Priority="900" Task_Next="%d" Task_Level="1"
           Task_Event="9" Event_Param="%s" LimitedCount="1" Reward_Type="%d" Reward="%d" Task_Disc="%s"
           Task_Last="%d" Task_entrance="%d" TaskTag="0"/>)",
        id, icon, next, numbers, kind, reward, text, last, list);
}

TEST_F(TasksScreenTest, ARewardIsRequestedOnceAndStaysUntilItIsGiven) {
    g_taskList = {{.taskId = 2001, .state = 1, .progress = 60}, {.taskId = 2101, .state = 1, .progress = 10}};
    const int gems = g_my_player_info.gems;
    show(SCENE_GIFTS);
    // Throws away what was requested while the page opened, so the next call counts only the taps.
    claims();
    fingers::tap(kFirstRow);
    fingers::tapAtOnce(kFirstRow);
    fingers::tap(kSecondRow);
    // Three taps, one request: while the first waits for its answer, neither the same row nor the
    // second may ask.
    EXPECT_EQ(claims(), std::vector{2001u});
    // A refusal keeps the task and ends the waiting, so the next tap asks again.
    give({.success = false, .taskId = 2001});
    EXPECT_TRUE(sight::sees("Buy 60 gems"));
    EXPECT_EQ(g_my_player_info.gems, gems);

    fingers::tap(kFirstRow);
    EXPECT_EQ(claims(), std::vector{2001u});
    const ResultTaskReward reward{.success = true,
                                  .taskId = 2001,
                                  .rewardKind = 3,
                                  .rewardValue = 6,
                                  .nextTask = {.taskId = 2002, .state = 0, .progress = 60}};
    give(reward);
    EXPECT_FALSE(sight::sees("Buy 60 gems"));
    EXPECT_TRUE(sight::sees("60/300"));
    show(SCENE_SETTINGS);
    give(reward);  // a repeated answer must not count, even on another page
    EXPECT_EQ(g_my_player_info.gems, gems + 6);
    // Task 2002 took the place of 2001, and 2101 is untouched, so there are still two.
    EXPECT_EQ(g_taskList.size(), 2u);
}

// The boxes open by themselves, perhaps under a thumb that taps through a battle's results.
TEST_F(TasksScreenTest, TapsThatGoOnWhileABoxOpensTakeNoReward) {
    constexpr engine::Point kRow{400, 790}, kGift{320, 250};
    g_taskList = {{.taskId = 4001, .state = 1}, {.taskId = 4003, .state = 1}, {.taskId = 5001, .state = 1}};
    const auto claimsAfter = [this](int taps, engine::Point place) {
        for (int i = 0; i < taps; ++i) {
            fingers::tapAtOnce(place);
            // The gap between taps is 0.45 seconds. Eight of them last 3.6 seconds without a pause
            // long enough for the box to accept one; the extra 0.5 seconds afterwards make the gap
            // 0.95.
            play(0.45);
        }
        return claims();
    };
    show(SCENE_SETTINGS);
    engine::director().runningScene()->addChild(engine::create<TaskRewardMenu>(TASK_BOX), 10'000);
    EXPECT_TRUE(claimsAfter(8, kRow).empty());
    play(0.5);
    EXPECT_EQ(claimsAfter(1, kRow), std::vector{4001u}) << "taps after a pause must count";
    answer(e_command::resultTaskReward,
           ResultTaskReward{.success = true, .taskId = 4001, .rewardKind = 3, .rewardValue = 15});
    EXPECT_EQ(claimsAfter(2, kRow), std::vector{4003u}) << "the next reward needs no pause";
    give({.success = true, .taskId = 4003, .rewardKind = 1, .rewardValue = 3000});

    show(SCENE_SETTINGS);
    engine::director().runningScene()->addChild(engine::create<BeginnerAward>(nullptr), 10'000);
    EXPECT_TRUE(claimsAfter(8, kGift).empty());
    play(0.5);
    EXPECT_EQ(claimsAfter(1, kGift), std::vector{5001u});
}

TEST_F(TasksScreenTest, AWelcomeLiesOverTheListOfFinishedTasks) {
    const std::string welcome = engine::formatText(LocalizedText("return_reward_tip"), 50);
    registerTasks();
    g_taskList = {{.taskId = 2201, .state = 1}};
    g_haveDoneTaskId = 2201;
    SetReturnRewardInfo(50, 70);
    show(SCENE_HOME);
    ASSERT_TRUE(sight::find<TaskRewardMenu>());
    ASSERT_TRUE(sight::sees(welcome));
    // The tap goes to the button's place on the screen, so it would miss the welcome if the list
    // of tasks lay on top; seeing the text alone doesn't prove the order.
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    play(0.1);
    EXPECT_FALSE(sight::sees(welcome));
}

TEST_F(TasksScreenTest, OddTasksAreListedOrLeftOut) {
    const std::string longText(10'000, 'W');
    std::string rows;
    for (int list = 1; list <= 3; ++list)
        for (int kind = -1; kind <= 8; ++kind) {
            // Each list and kind gets an even id and the odd one after it: list 1 with kind -1
            // gives 90098 and 90099, with kind 8 it gives 90116 and 90117. Lists are 100 apart, so
            // no id occurs twice.
            const int id = 90'000 + list * 100 + kind * 2;
            rows += row(id, list, kind, INT_MAX, "nobody.png", "%s%n\xC3\xA4", "");
            rows += row(id + 1, list, kind, -1, "-1", longText, "-5,x");
        }
    add(rows);
    for (const auto& [id, task] : CTaskConfig::GetInstance()->GetAllTaskConfigPtr())
        if (id >= 90'000)
            for (const std::uint32_t state : {1u, 0u, 7u})
                g_taskList.push_back(
                    {.taskId = static_cast<std::uint32_t>(id), .state = state, .progress = UINT_MAX});
    g_taskList.push_back({.taskId = 0, .state = 1});
    g_taskList.push_back({.taskId = UINT_MAX, .state = 1});
    for (const SCENE_ID screen : {SCENE_TASKS, SCENE_GIFTS, SCENE_PVP_MISSIONS}) {
        show(screen);
        // No value is compared from here on: the pages only have to survive the taps and replies.
        // Each of the 24 replies names the front of the list, which is far longer than that, so
        // front() stays valid.
        fingers::tapAll();
        for (const std::uint32_t kind : {0u, 1u, 2u, 3u, 4u, 5u, 6u, 99u})
            give({.success = true,
                  .taskId = g_taskList.front().taskId,
                  .rewardKind = kind,
                  .rewardValue = INT_MAX,
                  .nextTask = {.taskId = 77}});
    }
}

// A box that waits for its reward must not cover the question whether to connect again.
TEST_F(TasksScreenTest, TheBoxOfALostConnectionLiesOverOtherBoxes) {
    g_taskList = {{.taskId = 2201, .state = 1}, {.taskId = 5001, .state = 1}};
    g_my_player_info.power = 0;
    CountDown::GetInstance()->up_server_time(0, 0, 0, true);
    const auto loses = [this](const std::function<void()>& claim) {
        claim();
        ASSERT_EQ(claims().size(), 1u);
        peer.hangUp();
        // At most 100 rounds of 0.2 seconds, so a message that doesn't appear fails the ASSERT
        // below after 20 seconds instead of hanging the test.
        for (int i = 0; i < 100 && !sight::sees(LocalizedText("ServerNoAnswer")); ++i) {
            client.processMsg();
            play(0.2);
        }
        ASSERT_TRUE(sight::sees(LocalizedText("ServerNoAnswer")));
        // The confirm button can only be hit if the message lies over the box; accept() then takes
        // the new connection.
        fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
        peer.accept();
        g_lander.Reset();
        play(3);
        EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
    };
    show(SCENE_SETTINGS);
    openBox(engine::create<TaskRewardMenu>(TASK_BOX));
    loses([] { fingers::tap(engine::Point{400, 790}); });
    show(SCENE_GIFTS);
    openBox(engine::create<BeginnerAward>(nullptr));
    loses([] {
        for (int i = 0; i < 2; ++i)
            fingers::tap(*sight::button("Take today's gift"));
    });
}

TEST_F(TasksScreenTest, AWeekOfGiftsEndsWhateverTheTableSays) {
    EXPECT_EQ(BeginnerAward::AcceptableDay(), 0);
    std::string ring;
    // The rows form a ring: day 0 has 80008 before it and 80001 after it. Whoever follows these
    // links never reaches a first day, so AcceptableDay() has to stop by itself, at 7.
    for (int day = 0; day < 9; ++day)
        ring += row(80'000 + day, 5, 3, 10 + day, "misson_demo.png", "", "1", 80'000 + (day + 8) % 9,
                    80'000 + (day + 1) % 9);
    add(ring);
    g_taskList = {{.taskId = 5004, .state = 0}, {.taskId = 80'002, .state = 1}, {.taskId = 5005, .state = 1}};
    // 5004 isn't finished, so the choice falls on 80002, which stands before 5005. Its row has the
    // reward 10 + 2, hence the 12 gems below.
    EXPECT_EQ(BeginnerAward::AcceptableTaskID(), 80'002);
    EXPECT_EQ(BeginnerAward::AcceptableDay(), 7);
    show(SCENE_SETTINGS);
    int closed = 0;
    openBox(engine::create<BeginnerAward>([&closed] { ++closed; }));
    EXPECT_TRUE(sight::sees("12 gems"));
    fingers::tap(*sight::button("Take today's gift"));
    EXPECT_EQ(claims(), std::vector{80'002u});
    give({.success = false, .taskId = 80'002});
    // Two refusals must close the box only once, so the callback runs a single time.
    give({.success = false, .taskId = 80'002});
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(sight::find<BeginnerAward>(), nullptr);
}

TEST_F(TasksScreenTest, AnExchangeNeverRemovesAMemberOfTheTeam) {
    const S_ExchangeConfig recipe = ExchangeConfig::GetInstance()->GetExchangeById(1);
    // The materials get ids from 500 on, so card 500 belongs to the first material of the recipe.
    std::uint32_t id = 500;
    for (const S_ExchangeMatiral& material : recipe.materials)
        for (int i = 0; i < material.num; ++i, ++id)
            my_card_data_manager.AddByID(id,
                                         sampleCard(id, static_cast<std::uint32_t>(material.configId), 1));
    const std::size_t cards = my_card_data_manager.size();
    const std::uint32_t fighter = g_team_manager.getTeamByType(TEAM_PVE)->members.at(0).cardId;
    show(SCENE_HALLOWEEN);
    // A reference into the live team: putting card 500 here makes a material a member, and
    // `fighter` keeps the real one for later.
    std::uint32_t& member = g_team_manager.getTeamByType(TEAM_PVE)->members.at(0).cardId;
    member = 500;
    fingers::tap(*sight::button("Exchange"));
    EXPECT_TRUE(sight::sees(LocalizedText("exchange_in_team")));
    member = fighter;
    fingers::tap(*sight::button("Exchange"));
    answer(e_command::cardExchangeResponse, CardExchangeResponse{});
    play(0.2);
    EXPECT_TRUE(sight::sees(LocalizedText("failed")));
    EXPECT_EQ(my_card_data_manager.size(), cards);
    // Copied first, because the empty MyCards below wipes the player's cards; the copy is then
    // sent back as the server's list.
    const std::vector<CardData> owned = my_card_data_manager.GetAllItemCopy();
    send(e_command::getCards);
    answerPacked(e_command::myCards, MyCards{});
    EXPECT_EQ(sight::button("Exchange"), nullptr) << "the cards were used on another device";
    send(e_command::getCards);
    answerPacked(e_command::myCards, MyCards{.cards = owned});

    // Read before the card is replaced, so the new card 500 has the same kind and still fits the
    // recipe.
    const std::uint32_t raised = my_card_data_manager.GetByID(500)->configId;
    *my_card_data_manager.GetByID(500) = sampleCard(500, raised, 30);  // valuable, so the game asks first
    fingers::tap(*sight::button("Exchange"));
    EXPECT_TRUE(sight::sees(LocalizedText("sell_card_tipWarning") + LocalizedText("strenthWaring1")));
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    // Of the three consumed ids only 500 may go: `fighter` is in the team, and 77777 doesn't
    // exist.
    const CardExchangeResponse reply{
        .success = 1,
        .card = sampleCard(900, static_cast<std::uint32_t>(recipe.result.configId), 1),
        .consumedCardIds = {500, fighter, 77'777}};
    answer(e_command::cardExchangeResponse, reply);
    EXPECT_EQ(my_card_data_manager.size(), cards);  // one card was added, one removed
    EXPECT_TRUE(my_card_data_manager.GetByID(fighter));
    EXPECT_EQ(sight::button("Exchange"), nullptr);
    play(1.5);
    // A second exchange succeeds while the first hero's animation still plays.
    askAndAnswer(e_command::exchangeCards, e_command::cardExchangeResponse, reply);
    play(3.3);
    EXPECT_TRUE(sight::sees(LocalizedText("exchange_sucess")));
    fingers::tapAll();
}

}  // namespace
