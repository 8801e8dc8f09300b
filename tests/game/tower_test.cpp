// The tower: climbed battle by battle, by the quick climb, and again from the start; and its ranking.
#include "Classes/core/state/TowerState.h"
#include "Classes/net/IEventObserver.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/tells.h"

namespace {

// The tests record climbed floors on the server, open the tower, and climb by touches or with the
// quick climb. `floor()` tells how far the client believes the player has come, and
// `climbedOnServer()` counts the battles that the server has recorded; the two must agree even
// after a lost answer or an early departure. The tower's state outlives its page, so a test that
// changes the floors on the server later on clears `towerState()` before it opens the page again.
// The ranking is followed through an observer that keeps the server's replies.
constexpr engine::Point kRightFloor{488, 629}, kLeftFloor{158, 629}, kFight{320, 76}, kBack{52, 1088};
constexpr int kVip = 980;  // the VIP points that the quick climb needs

class TowerTest : public GameTest {
protected:
    // Opens the tower with this many floors climbed. `level` is that of the player's heroes: with 100 he has
    // five heroes and wins, otherwise he has one hero and loses.
    void enter(int climbed, int gems = 0, int level = 100) {
        Possessions his{.gems = gems, .cards = {{151001, level, 5}}, .teamSize = 1};
        if (level == 100) {
            his.cards = {
                {153048, 100, 5}, {141047, 100, 5}, {152036, 100, 5}, {143034, 100, 5}, {121014, 100, 5}};
            his.teamSize = 5;
        }
        comeHomeWith(his);
        climb(climbed);
        // The points are set on both sides, because no new login follows that would carry them to
        // the client.
        player(*server.world()).info.vipExp = g_my_player_info.vipExp = kVip;
        open();
    }
    void open() {
        JumpScene(SCENE_TOWER);
        // Waits for the tower's data from the server. Data kept from an earlier visit would end
        // this wait at once.
        ASSERT_TRUE(until([] { return !towerState().m_floorMonster.empty(); }));
        wait(5);
    }
    // Records the lowest floors as won, on the server alone. With 4 floors these are the battles
    // from kFirstBattle to kFirstBattle + 3, and with 0 there are none.
    void climb(int floors) {
        const auto world = server.world();
        for (int battle = TowerState::kFirstBattle; floors-- > 0; ++battle)
            player(*world).finishedBattles[battle] = {.battleId = battle, .stars = 3, .battleCount = 1};
    }
    // Takes the world from its caller, who must keep it for as long as he uses the player.
    static Player& player(World& world) {
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    int climbedOnServer() {
        const auto world = server.world();
        return static_cast<int>(std::ranges::count_if(player(*world).finishedBattles, [](const auto& one) {
            // The player's other battles are in the same map, so only the ids of the tower's
            // floors count.
            return one.first >= TowerState::kFirstBattle &&
                   one.first < TowerState::kFirstBattle + TowerState::kFloors;
        }));
    }
    static void wait(int frames) {
        while (frames-- > 0)
            frame();
    }
    // Plays on for up to 50 seconds, since the quick climb takes four seconds a floor.
    static bool climbUntil(const std::function<bool()>& holds) {
        // 3,000 frames in 50 seconds are enough for about twelve floors. The condition is called
        // once more after the loop, so one that uses something up has to remember its result.
        for (int i = 0; i < 3000 && !holds(); ++i)
            frame();
        return holds();
    }
    std::string possessions() {
        const auto world = server.world();
        return textOf(player(*world));
    }
    static int floor() { return getBabelTowerNowFloor(); }
};

TEST_F(TowerTest, AFloorIsClimbedByHand) {
    enter(0);
    fingers::tap(kLeftFloor);  // the second floor is still closed
    wait(90);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_TOWER);
    for (const engine::Point next : {kRightFloor, kLeftFloor}) {
        const int before = floor();
        fingers::tap(next);
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        wait(5);
        fingers::tap(kFight);
        ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
        ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
        wait(150);
        // The floor must count as soon as the battle is won, not when the player comes back to the
        // tower.
        EXPECT_EQ(floor(), before + 1) << "whatever page is open";
        // The number of pages after a victory isn't fixed, so this taps until the tower is open,
        // with a limit in case it never opens.
        for (int i = 0;
             i < 40 && GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() != SCENE_TOWER; ++i) {
            fingers::tap(engine::Point{320, 900});
            wait(40);
        }
        ASSERT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_TOWER);
        EXPECT_EQ(floor(), before + 1);
        EXPECT_EQ(climbedOnServer(), before + 1);
        wait(30);
    }
}

TEST_F(TowerTest, TheQuickClimbKeepsWhatItWins) {
    enter(3);
    tap("Quick climb");
    ASSERT_TRUE(climbUntil([] { return floor() >= 5; }));
    wait(150);
    EXPECT_TRUE(sees("Floor 5 "));
    // A new start must not be offered while the climb is running.
    EXPECT_EQ(button("Begin again"), nullptr);

    // The next battle's answer is lost: the quick climb stops, and a box reports it.
    server.befall(Mishap::lost, e_command::startBattle);
    ASSERT_TRUE(climbUntil([] { return sees(LocalizedText("ServerNoAnswer")); }));
    confirm("ServerNoAnswer");
    ASSERT_TRUE(climbUntil([] { return button("Quick climb") != nullptr; }));
    ASSERT_TRUE(until([this] { return floor() == climbedOnServer(); }));
    // The server has fought the sixth battle although its answer was lost, so the client has to
    // catch up with it.
    EXPECT_EQ(floor(), 6);

    const std::string his = possessions();
    // Waits, since the client may still be learning the result. If it fails, both texts are
    // printed for comparison.
    EXPECT_TRUE(until([&] { return his == textOf(asTheClientKnows()); })) << his << "\n"
                                                                          << textOf(asTheClientKnows());
    quit();
    comeHome();
    open();
    EXPECT_EQ(floor(), 6);
    EXPECT_EQ(possessions(), his);
}

TEST_F(TowerTest, ALostBattleLeadsBackAFloor) {
    // A single hero of level 1 can't win so high up, so the climb ends with its first battle.
    enter(60, 0, 1);
    tap("Quick climb");
    ASSERT_TRUE(climbUntil([] { return sees("Lost"); }));
    ASSERT_TRUE(climbUntil([] { return button("Quick climb") != nullptr; }));
    EXPECT_EQ(floor(), 60);
    tap("Watch");
    ASSERT_TRUE(untilScene(SCENE_REPLAY));
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    wait(60);
    fingers::tap(engine::Point{320, 900});
    EXPECT_TRUE(untilScene(SCENE_TOWER));
}

TEST_F(TowerTest, BeginningAgainCostsMoreEachTime) {
    constexpr int kPerFloor = 2;  // gems for each floor, at the second new start of a day
    // The price of the second new start is 2 * 4 = 8 gems, which leaves 1 of the 9. That is too
    // little for the third.
    enter(4, kPerFloor * 4 + 1);
    const auto beginAgain = [this](int price) {
        tap("Begin again");
        const std::string question =
            LocalizedText("babel_tower_battle_reset") + std::to_string(price) + " gems";
        ASSERT_TRUE(until([&] { return sees(question); })) << question;
        tap(LocalizedText("alertview_confirm"));
        ASSERT_TRUE(until([] { return floor() == 0; }));
        EXPECT_EQ(climbedOnServer(), 0);
    };
    // The first new start of the day is free, and two of three are left after it.
    beginAgain(0);
    EXPECT_TRUE(sees("2/3"));
    climb(4);
    // The floors were changed on the server alone. With the old state cleared, `open` waits for
    // new data.
    towerState() = {};
    open();
    // The answer is lost: the page shows the result, and nothing is paid twice.
    server.befall(Mishap::cut, e_command::resetTower);
    tap("Begin again");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees("1/3"); }));
    // 9 - 8 = 1: the price was paid once, though the connection broke during the request.
    EXPECT_EQ(g_my_player_info.gems, 1);
    EXPECT_EQ(climbedOnServer(), 0);

    climb(2);
    towerState() = {};
    open();
    ASSERT_TRUE(until([] { return floor() == 2; }));
    wait(60);
    tap("Begin again");
    ASSERT_TRUE(until([] { return sees(LocalizedText("buy_gift_failed_2")); }));
    // The refusal must leave the climbed floors as they are.
    EXPECT_EQ(climbedOnServer(), 2);
}

TEST_F(TowerTest, AFullBagIsMadeLargerBeforeTheClimb) {
    enter(0, 1000);
    // The five heroes fill a bag of this size. Just the client's copy is changed, because the
    // client checks for room before it opens the formation.
    g_my_player_info.cardBagSize = 5;
    fingers::tap(kRightFloor);
    ASSERT_TRUE(until([] { return sight::seesFilled(LocalizedText("battle_menu_bag_is_full")); }));
    tap("Larger bag");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize > 5; }));
    EXPECT_LT(g_my_player_info.gems, 1000);
    wait(5);
    fingers::tap(kRightFloor);
    EXPECT_TRUE(untilScene(SCENE_FORMATION));
}

// Keeps the server's replies about the ranking. A test registers it with the SocketClient and has
// to remove it before it goes out of scope, because the client holds its address.
struct RankingEar : IEventObserver {
    std::vector<TowerRankPlayer> players;
    std::size_t rank = 0;
    std::vector<std::string> teams;  // the players whose teams were received
    void OnGetBabelTowerTop100Callback(AckTowerRank& reply) override {
        players = reply.players;
        rank = reply.rank;
    }
    void OnAckTop100PlayerInfoCallback(ResPVPFormat& reply) override { teams.push_back(reply.name); }
};

TEST_F(TowerTest, TheRankingShowsEachPlayersTeam) {
    constexpr engine::Point kSecondHead{190, 789}, kBefore{120, 74}, kAfter{520, 74};
    enter(2);
    RankingEar ear;
    // Registered before the page opens, so that the first reply isn't missed.
    SocketClient::GetInstance()->addObserver(&ear);
    JumpScene(SCENE_TOWER_RANKING);
    // The places 0 to 2 are visited below, so there must be enough players.
    ASSERT_TRUE(until([&] { return ear.players.size() > 3; }));
    EXPECT_TRUE(std::ranges::is_sorted(ear.players, std::ranges::greater(), &TowerRankPlayer::floor));
    // Ranks count from 1, and the list from 0.
    EXPECT_EQ(ear.players.at(ear.rank - 1).name, g_my_player_info.name);
    wait(90);
    // Touches a point and expects the team of the player at this place. The list is cleared first,
    // so that it holds exactly one name if the touch asked for one team.
    const auto look = [&](engine::Point where, std::size_t place) {
        ear.teams.clear();
        fingers::tap(where);
        ASSERT_TRUE(until([&] { return !ear.teams.empty(); }));
        wait(3);
        EXPECT_EQ(ear.teams, std::vector{ear.players[place].name});
        EXPECT_TRUE(sees(ear.players[place].name));
    };
    look(kSecondHead, 1);
    look(kAfter, 2);
    look(kBefore, 1);
    look(kBefore, 0);
    ear.teams.clear();
    fingers::tap(kBefore);      // nobody is before the first place
    fingers::tap(kSecondHead);  // the ranking below must not take this tap
    // Gives an unwanted request the time to be answered, so that the empty list really means that
    // none was sent.
    server.settle();
    wait(5);
    EXPECT_TRUE(ear.teams.empty());
    fingers::tap(kBack);
    wait(5);
    // "Back" closes the team alone. The ranking stays open and must take touches again.
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_TOWER_RANKING);
    look(kSecondHead, 1);
    SocketClient::GetInstance()->removeObserver(&ear);
}

TEST_F(TowerTest, LeavingTheQuickClimbLosesNothing) {
    enter(3);
    // With slow answers, the player can leave the tower while a battle is still unanswered.
    server.delayAnswers(std::chrono::milliseconds(400));
    tap("Quick climb");
    server.takeRequests();
    bool fights = false;
    ASSERT_TRUE(climbUntil([&] {
        const auto asked = server.takeRequests();
        // `takeRequests` empties the record, so the request is seen just once. `fights` keeps the
        // result for the last call in `climbUntil`.
        return fights = fights || std::ranges::count(asked, e_command::startBattle, &Message::command) > 0;
    }));
    // Touches "back" again and again, as a single touch may come at a moment when the page doesn't
    // take it.
    ASSERT_TRUE(until([] {
        fingers::tap(kBack);
        return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() != SCENE_TOWER;
    }));
    server.delayAnswers(std::chrono::milliseconds(0));
    // The battle under way was answered after its page had closed, and its result must still have
    // reached the client.
    EXPECT_EQ(possessions(), textOf(asTheClientKnows()));
    EXPECT_EQ(floor(), climbedOnServer());
}

}  // namespace
