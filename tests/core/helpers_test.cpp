// The login, task rewards, formations, the order of cards, gear and tasks, and the line breaks of texts.
#include <gmock/gmock.h>

#include "Classes/core/CardLists.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/Lander.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/TaskConfig.h"
#include "tests/support/afresh.h"
#include "tests/support/own_files.h"
#include "tests/support/own_tables.h"
#include "tests/support/peer.h"

using testing::ElementsAre;

namespace {

// Drives the game's global managers directly and checks what they hold, return or send afterwards.
// The fixture first starts the state afresh and loads the initial player; a test that needs more
// tables loads them itself, from the real files through config or from rows written on the spot.
// Tests about messages call connect, which joins the game's shared socket client to a Peer in the
// same process, then read from the Peer what was sent, and close the socket at their end.
class HelpersTest : public OwnTablesTest {
protected:
    HelpersTest() {
        useTestFolders();
        startAfresh();
        InitialPlayerConfig::GetInstance()->LoadInitialPlayerConfig(config("initial_player.xml"));
    }
    static std::string config(const char* name) {
        return std::string(SOURCE_FOLDER) + "assets/config/" + name;
    }
    // The keys are set before the connection opens. A failing ASSERT_TRUE leaves this function,
    // not the calling test.
    static void connect(Peer& peer) {
        SocketClient::GetInstance()->setKeys(kKeys);
        ASSERT_TRUE(SocketClient::GetInstance()->changeTo("127.0.0.1", peer.port));
        peer.accept();
    }
};

// Writes down the calls as one text, so a single comparison checks which came, how often and in
// what order.
struct Outcome : LanderDelegate {
    std::string told;
    void OnLandFinish() override { told += "in "; }
    void OnNewGuideCallback() override { told += "new "; }
    void DealWithLoginError(LoginResult& reply) override { told += std::to_string(reply.result) + " "; }
    void EmptyAccountCallBack() override { told += "empty "; }
};

// Result 0 logs in, 1 calls the guide for new players, 2 reports an empty account and sends a
// login, and 5 goes to the error handler. In the case 2, 1, 1 the second 1 is not reported again;
// in 0, 5 the error leaves the player logged in.
TEST_F(HelpersTest, TheLoginSendsItsRequestsInOrder) {
    Peer peer;
    connect(peer);
    struct Case {
        std::vector<int> results;
        bool watched;
        const char* told;
        std::vector<e_command> sent;
        bool loggedIn;
    };
    using enum e_command;
    // A successful login requests the player's state. Where `watched` is false, `sent` lists all these
    // requests; where it is true, only the first two are compared.
    const Case cases[] = {
        {{0}, true, "", {getShieldTime, getCards}, true},
        {{0},
         false,
         "",
         {getShieldTime,    getPlayerInfo, getItems,          getFinishedBattles, getFieldsWithReward,
          getPowerBuyCount, getTower,      getMonthCard,      getTasks,           getMails,
          getPowerCounters, getFriends,    getFriendRequests, getFreeFriendDraws, getFreeGemDraws,
          getLotteryPool,   getCardRecord, getTeams,          getCards,           getEquips},
         true},
        {{1}, true, "new ", {}, false},
        {{2, 1, 1}, true, "empty new ", {login}, false},
        {{0, 5}, true, "5 ", {getShieldTime, getCards}, true},
        {{1, 5}, false, "", {}, false}};
    for (const Case& road : cases) {
        Outcome outcome;
        g_lander.Reset();
        g_lander.SetDelegate(road.watched ? &outcome : nullptr);
        for (const int result : road.results) {
            LoginResult reply{.result = result};
            g_lander.OnLoginCallBack(reply);
        }
        send(addFriend);  // marks the end of the login's requests
        std::vector<e_command> sent;
        // Reading up to the marker shows that nothing else was sent, without waiting for a message
        // that may not come.
        for (e_command next; (next = peer.receive().first) != addFriend;)
            sent.push_back(next);
        if (road.watched && road.loggedIn)
            sent.resize(2);
        EXPECT_EQ(outcome.told, road.told);
        EXPECT_EQ(sent, road.sent) << road.told;
        EXPECT_EQ(g_lander.getLoginState(), road.loggedIn) << road.told;
    }
    // Leaves no pointer to an Outcome, which lives for one case, in the global lander.
    g_lander.SetDelegate(nullptr);
    g_lander.Reset();
    SocketClient::GetInstance()->closeSocket();
}

TEST_F(HelpersTest, TaskRewardsAreBookedOnceAndTheNextTaskFollows) {
    g_taskList = {{.taskId = 7, .state = 1}, {.taskId = 8}};
    my_item_data_manager.AddByID(30, {.itemId = 30, .count = 4});
    // The failed answer carries a full reward, to show that nothing is booked without success.
    EndAcceptAward({.success = false, .taskId = 7, .rewardKind = 1, .rewardValue = 500});
    EXPECT_EQ(g_my_player_info.gold, 0);
    EndAcceptAward(
        {.success = true, .taskId = 7, .rewardKind = 1, .rewardValue = 500, .nextTask = {.taskId = 9}});
    EXPECT_EQ(g_my_player_info.gold, 500);
    EXPECT_THAT(g_taskList,
                ElementsAre(testing::Field(&TaskData::taskId, 8u), testing::Field(&TaskData::taskId, 9u)));
    // For this kind the value is the id of an item, not a number of pieces: item 30 goes from 4 to
    // 5, and item 31 is created with 1.
    for (const std::uint32_t item : {30u, 31u})
        EndAcceptAward({.success = true, .rewardKind = 2, .rewardValue = item});
    EXPECT_EQ(my_item_data_manager.GetByID(30)->count, 5);
    EXPECT_EQ(my_item_data_manager.GetByID(31)->count, 1);

    // A reward of power is added to the power that has grown since the server's last message.
    g_my_player_info.power = 10;
    CountDown::GetInstance()->set_up_interval(1);
    // Starts at 10 with a second per point, so five ticks make 15, and the reward of 20 makes 35.
    // Adding it to the stored 10 would give 30.
    CountDown::GetInstance()->up_server_time(0, 0, 10);
    for (int second = 0; second < 5; ++second)
        CountDown::GetInstance()->count_time_down();
    EndAcceptAward({.success = true, .rewardKind = 4, .rewardValue = 20});
    EXPECT_EQ(g_my_player_info.power, 35);
    CountDown::ReleaseInstance();
}

TEST_F(HelpersTest, ASavedFormationMovesCardsWithWhatTheyWearAndIsSent) {
    Peer peer;
    connect(peer);
    OneTeam team{.teamType = TEAM_PVP};
    for (const std::uint32_t card : {11u, 12u, 13u})
        team.members.push_back({.cardId = card, .equips = {.equipIds = {card * 10}}});
    g_team_manager.setOneTeam(team);
    formationState().previous_scene = SCENE_FRIEND_BATTLE;
    saveFormation({13, 99, 0, 11});  // ignored: a formation has nine places
    saveFormation({13, 0, 0, 11, 0, 12, 0, 0, 0});
    // The first message to arrive must already be the second formation, so this also shows that
    // the first call sent nothing.
    const auto [command, body] = peer.receive();
    EXPECT_EQ(command, e_command::setTeam);
    ReadStream stream(body);
    OneTeam sent;
    ASSERT_TRUE(sent.Restore(stream));
    std::vector<std::uint32_t> cards, worn;
    for (const CardEquips& member : sent.members) {
        cards.push_back(member.cardId);
        worn.push_back(member.equips.equipIds.at(0));
    }
    // The message has five members instead of nine places. The cards keep their order, and an
    // empty member wears 0.
    EXPECT_THAT(cards, ElementsAre(13, 0, 11, 12, 0));
    EXPECT_THAT(worn, ElementsAre(130, 0, 110, 120, 0));
    // The local array, in contrast, is indexed by place: 11 stood at index 3 of the list.
    EXPECT_EQ(g_my_battle_array[3], 11u);
    formationState() = {};
    SocketClient::GetInstance()->closeSocket();
}

TEST_F(HelpersTest, GearListsLeaveOutWornAndMissingPieces) {
    EquipConfig& table = *EquipConfig::GetInstance();
    ASSERT_TRUE(table.LoadEquipConfig(config("equip.xml")) &&
                table.LoadEquipLevelConfig(config("equipLevel.xml")) &&
                table.LoadEquipQualityCfg(config("equipQuality.xml")));
    // Pieces 3 and 6 are of the same kind and differ in experience, which puts 6 before 3.
    constexpr std::uint32_t kKinds[] = {13, 11, 12, 201, 14, 12};
    for (std::uint32_t id = 1; id <= std::size(kKinds); ++id)
        my_equip_data_manager.AddByID(id,
                                      {.id = id, .configId = kKinds[id - 1], .exp = id == 6 ? 5000u : 0u});
    // 0 is an empty slot, so piece 1 alone is worn.
    g_team_manager.setOneTeam(
        {.teamType = TEAM_PVP, .members = {{.cardId = 1, .equips = {.equipIds = {0, 1}}}}});
    EXPECT_THAT(GetEquipmentAllSortedId(true, true, false), ElementsAre(1, 5, 6, 3, 4, 2));
    EXPECT_THAT(GetEquipmentAllSortedId(true, true, true), ElementsAre(5, 1, 6, 3, 4, 2))
        << "gear of the other team doesn't count as worn";
    // Here the order is the reverse of the lists above; worn piece 1 is left out, and so are 4 and
    // 5.
    EXPECT_THAT(GetAutoFillEquipmentUpAllId(), ElementsAre(2, 3, 6));
    IdList ids;
    for (std::uint32_t id = 100; id > 0; --id)  // most of these ids belong to no gear
        ids.push_back(id);
    // Ascending order: 100, which has no gear, stays in front, and 5, the first of the unworn
    // pieces above, comes last.
    SortSpecifiedEquipmentId(ids, false, false);
    EXPECT_EQ(ids.front(), 100u);
    EXPECT_EQ(ids.back(), 5u);
}

TEST_F(HelpersTest, CardsThatCanEvolveNowComeFirst) {
    ASSERT_TRUE(GlobalConfig::GetInstance()->LoadConfig(config("global.xml")) &&
                CardUpgradeConfig::GetInstance()->LoadConfig(config("card_upgrade.xml")) &&
                CardConfig::GetInstance()->LoadCardConfig(config("card.xml")));
    EvolveConfig::GetInstance()->LoadConfig();
    g_my_player_info.gold = 100'000;
    my_item_data_manager.AddByID(11, {.itemId = 11, .count = 2});
    for (const CardData& card : {CardData{.id = 1, .configId = 111014, .quality = 1, .star = 1, .level = 20},
                                 {.id = 2, .configId = 111014, .quality = 1, .star = 1, .level = 19},
                                 {.id = 3, .configId = 121014, .quality = 2, .star = 1, .level = 1},
                                 {.id = 4, .configId = 151014, .quality = 5, .star = 3, .level = 85}})
        my_card_data_manager.AddByID(card.id, card);
    // Card 1 can evolve and leads; card 2, one level lower, can't. Card 3 precedes 2 by quality,
    // and 4 isn't listed.
    EXPECT_THAT(GetHeroSortedAllIDForEvolution(true), ElementsAre(1, 3, 2));
    g_my_player_info.gold = 0;
    // Without gold none can evolve, so quality decides and then level: 3, then 1 at level 20, then
    // 2 at 19.
    EXPECT_THAT(GetHeroSortedAllIDForEvolution(true), ElementsAre(3, 1, 2));
}

TEST_F(HelpersTest, FinishedTasksComeFirstAndHiddenOnesDisappear) {
    std::string rows;
    for (const auto& [id, priority] : {std::pair(1, 5), {2, 1}, {3, 9}, {4, 0}})
        rows += engine::formatText(
            R"(<task Task_ID="%d" Task_Type="0" Task_Icon="" Task_Priority="%d" Task_Next="0" Task_Level="1" Task_Event="0"
            Event_Param="" LimitedCount="1" Reward_Type="1" Reward="1" Task_Disc="" Task_Last="0" Task_entrance="1" TaskTag="0"/>)",
            id, priority);
    ASSERT_TRUE(CTaskConfig::GetInstance()->LoadTaskConfig(tableFile(rows)));
    // Task 5 is not in the table and task 4 has priority 0; both must vanish from the sorted list.
    std::vector<TaskData> tasks = {{.taskId = 1},
                                   {.taskId = 5, .state = 1},
                                   {.taskId = 2, .state = 1},
                                   {.taskId = 3, .state = 1},
                                   {.taskId = 4}};
    g_taskList = tasks;
    int finished = 0;
    EXPECT_TRUE(isTaskHasCompleteWithEnterance(finished, 1));
    EXPECT_EQ(finished, 2) << "a task that the table lacks doesn't count";
    g_taskList.clear();
    sortTaskList(tasks);
    // Finished tasks 3 and 2 come by priority, 9 before 1. Task 1 follows despite its 5, as it is
    // unfinished.
    EXPECT_THAT(tasks,
                ElementsAre(testing::Field(&TaskData::taskId, 3u), testing::Field(&TaskData::taskId, 2u),
                            testing::Field(&TaskData::taskId, 1u)));
}

TEST(LongTexts, BreakWhereTheyMayAndAlwaysEnd) {
    std::string text(40, 'b');
    stringLineFeed(text, 10);
    // The width doubles after a break and counts from the start of the text, with the line breaks
    // already inserted: they land at indices 10, 20 and 40.
    EXPECT_EQ(text, std::string(10, 'b') + "\n" + std::string(9, 'b') + "\n" + std::string(19, 'b') + "\nbb");
    std::string narrow(40, 'b');
    // Taking 6 off the width of 12 and doubling the rest gives 12 again: the function must stop instead of
    // repeating this for ever.
    stringLineFeed(narrow, 12, true, 0, 6);
    EXPECT_LT(narrow.size(), 50u);
    std::string noPlace(40, 'a');
    // Unlike the letter b, the letter a gives no place for a break, so the text stays whole.
    stringLineFeed(noPlace, 10);
    EXPECT_EQ(noPlace, std::string(40, 'a'));
    std::string face = "ab\xF0\x9F\x98\x80z";
    // Counts characters, not bytes: the third is four bytes long, so six bytes remain and z is cut
    // off.
    EXPECT_EQ(CutChineseString(face, 3), 3u);
    EXPECT_EQ(face, "ab\xF0\x9F\x98\x80");
}

}  // namespace
