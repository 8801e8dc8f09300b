// The way from the formation to the battle and back.
#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

// Follows a team from the formation page into a battle and back, also when the server refuses or
// the connection breaks. The client keeps the team in g_team_manager and the server keeps its own
// copy. Tests compare the two through order() and savedOrder(). The pages take their task from
// globals such as g_selected_battle_id, formationState() and helperState(), so these must be
// filled before the jump to a page. A team is a list of five places in which 0 means an empty one.
// The first place is the front left and the last is the back middle.
constexpr int kStage = 10100101;
constexpr engine::Point kFrontLeft{213, 756}, kBackMiddle{320, 442}, kFight{320, 76}, kSave{320, 76},
    kBack{52, 1084};

class FormationTest : public GameTest {
protected:
    // Opens the formation page with two members, at the front left and the front right.
    void openFormation() {
        comeHomeWith({.cards = {{131014, 50, 3}, {121033, 50, 3}}, .teamSize = 2});
        g_selected_battle_id = kStage;
        formationState() = {.previous_scene = SCENE_PVE_BATTLE,
                            .finish_handler = [] { startStageBattle({}); }};
        JumpScene(SCENE_FORMATION);
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
    }
    // The client's view of the team, with the empty places included as 0.
    static std::vector<std::uint32_t> order() {
        std::vector<std::uint32_t> cards;
        for (const CardEquips& member : g_team_manager.getTeamByType(TEAM_PVE)->members)
            cards.push_back(member.cardId);
        return cards;
    }
    // The server's view of the same team. The ids are copied, so the result stays valid when the
    // hold on the world ends. The team must exist, since at() throws otherwise.
    std::vector<std::uint32_t> savedOrder() {
        const auto world = server.world();
        std::vector<std::uint32_t> cards;
        for (const CardEquips& member :
             world->find(static_cast<std::uint32_t>(g_my_player_info.playerId))->teams.at(TEAM_PVE).members)
            cards.push_back(member.cardId);
        return cards;
    }
};

TEST_F(FormationTest, TheBattleUsesThePlayersFormation) {
    openFormation();
    const auto before = order();
    // Moves the first member to the empty last place, which leaves 0 in the first.
    fingers::drag(kFrontLeft, kBackMiddle);
    fingers::tap(kFight);
    ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
    EXPECT_EQ(order().front(), 0u);
    EXPECT_EQ(order().back(), before.front());
    EXPECT_EQ(savedOrder(), order());
    // The battle numbers its places differently from the team: the back middle is 4 in the team's
    // list and 7 here.
    EXPECT_EQ(g_my_battle_array[7], before.front());
}

// The connection is lost with the first formation. Until the player's teams are known again, he chooses the
// second, and saves the arena's team too.
TEST_F(FormationTest, FormationsThatWereLostAreSentAgainInTheirOrder) {
    openFormation();
    const SocketClient& client = *SocketClient::GetInstance();
    // Changes the client's team and sends it, without going through the page.
    const auto save = [](std::vector<std::uint32_t> cards) {
        g_team_manager.swapTeamData(TEAM_PVE, cards);
        g_team_manager.send(TEAM_PVE);
    };
    const auto before = order();
    // Slow answers stretch the login and the fetching of the teams, so that the moments below can
    // be caught.
    server.delayAnswers(std::chrono::milliseconds(300));
    // The points of the reconnection at which the second formation is saved. The first needs no
    // waiting, as the connection is known to be closed by then.
    const std::pair<const char*, std::function<bool()>> moments[] = {
        {"without a connection", [] { return true; }},
        {"during the login", [&client] { return client.isOpen(); }},
        {"while the teams are fetched", [&client] { return client.questions().has(e_command::getTeams); }}};
    for (const auto& [moment, isNow] : moments) {
        // The server never gets the first formation, so the client alone knows of it.
        server.befall(Mishap::unheard, e_command::setTeam);
        save({0, 0, before[0], before[2], 0});
        ASSERT_TRUE(until([&client] { return !client.isOpen(); }));
        ASSERT_TRUE(until(isNow));
        // Differs from the first formation, where the two members stand in the third and fourth
        // places. If the first were sent after this one, the server would end up with the wrong
        // team.
        const std::vector<std::uint32_t> last{before[2], 0, 0, 0, before[0]};
        save(last);
        // Another team's order follows, and it must not push out the one still waiting for the
        // first team.
        g_team_manager.send(TEAM_PVP);
        // The teams are compared only when the client is connected again and no question is open.
        // Before that, an answer could still replace the client's team.
        ASSERT_TRUE(
            until([&client] { return client.isConnectToServer() && client.questions().size() == 0; }));
        EXPECT_EQ(savedOrder(), last) << moment;
        EXPECT_EQ(order(), last) << moment;
    }
}

TEST_F(FormationTest, AfterARefusalCardsCanBeMovedAgain) {
    openFormation();
    // The power is taken away on the server alone. The client still believes that it has enough,
    // so the refusal comes from the server.
    server.world()->find(static_cast<std::uint32_t>(g_my_player_info.playerId))->info.power = 0;
    fingers::tap(kFight);
    const auto isRefillOffered = [] {
        return sight::seesFilled(LocalizedText("battle_menu_power_is_not_enough"));
    };
    ASSERT_TRUE(until(isRefillOffered));
    // The box must be closed before the cards can be dragged.
    tap(LocalizedText("alertview_cancel"));
    const auto before = order();
    fingers::drag(kFrontLeft, kBackMiddle);
    fingers::tap(kFight);
    ASSERT_TRUE(until(isRefillOffered));
    // The drag after the refusal took effect, so the page was not left locked by the first order.
    EXPECT_EQ(order().back(), before.front());
}

TEST_F(FormationTest, ABattleWhoseAnswerIsLostIsReportedAndLeadsToTheStages) {
    openFormation();
    // Helper 7 is chosen and stands first in the list, with 8 behind him. Once the battle counts
    // as fought, 7 must be gone and 8 must be first.
    g_battle_friend = {.playerId = 7};
    helperState().m_randomList = {g_battle_friend, {.playerId = 8}};
    server.befall(Mishap::cut, e_command::startBattle);
    fingers::tap(kFight);
    tap(LocalizedText("alertview_confirm"));  // the box that says that the battle was fought
    EXPECT_TRUE(untilScene(SCENE_BATTLE_MENU));
    // The stage counts as finished in the client although the battle's result never arrived.
    EXPECT_TRUE(pveState().finishedBattles.contains(kStage));
    EXPECT_EQ(helperState().m_randomList.front().playerId, 8) << "a helper can be used only once";
}

TEST_F(FormationTest, AFriendlyFightWhoseAnswerIsLostIsReportedToo) {
    comeHomeWith({.cards = {{131014, 50, 3}, {121033, 50, 3}}, .teamSize = 2});
    // The opponent is a player without an account. The world must contain one, as the result of
    // the search is used directly.
    friendState().battlePlayerId =
        static_cast<int>(std::ranges::find_if(server.world()->players, [](auto& one) {
                             return one.second.account.empty();
                         })->first);
    friendState().battleType = DUEL_STRANGER;
    // The two mishaps need different messages. An unheard order never started a fight and is
    // reported as lost, while after a cut the fight took place and the player is told that he
    // didn't see it.
    for (const Mishap mishap : {Mishap::unheard, Mishap::cut}) {
        JumpScene(SCENE_FRIEND_BATTLE);
        tap("Fight");
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
        server.befall(mishap, e_command::startStrangerBattle);
        fingers::tap(kFight);
        const std::string told = LocalizedText(mishap == Mishap::cut ? "battle_unseen" : "order_lost");
        EXPECT_TRUE(until([&] { return sight::seesFilled(told); })) << told;
    }
}

TEST_F(FormationTest, AHelperBringsFriendPointsAndIsThanked) {
    comeHomeWith({.cards = {{131014, 50, 3}, {121033, 50, 3}}, .teamSize = 2});
    const int points = g_my_player_info.friendPoints;
    g_selected_battle_id = kStage;
    g_battle_speedup_ratio = 3;
    g_battle_auto_forward = true;
    JumpScene(SCENE_CHOOSE_HELPER);
    ASSERT_TRUE(until([] { return !helperState().isEmpty(); }));
    // Friends are listed before strangers, so this is the helper in the first row, the one tapped
    // below. His name is compared after the tap.
    const FriendDetail first = helperState().m_friendList.empty() ? helperState().m_randomList.front()
                                                                  : helperState().m_friendList.front();
    // Found out before the battle, because a friend brings 10 points and a stranger 5.
    const bool isFriend = !helperState().checkIsRandom(first.playerId);
    for (int i = 0; i < 60; ++i)  // the rows slide in
        frame();
    fingers::tap(engine::Point{300, 828});
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    EXPECT_EQ(g_battle_friend.name, first.name);

    frame();
    fingers::tap(kBack);
    ASSERT_TRUE(untilScene(SCENE_CHOOSE_HELPER)) << "going back must lead to the list of helpers";
    for (int i = 0; i < 60; ++i)
        frame();
    // The same helper must still be in the first row after going back, and choosing him again must
    // work.
    fingers::tap(engine::Point{300, 828});
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    EXPECT_EQ(g_battle_friend.name, first.name);

    frame();
    fingers::tap(kFight);
    ASSERT_TRUE(untilScene(SCENE_PVE_BATTLE));
    ASSERT_TRUE(playUntilScene(SCENE_BATTLE_WIN));
    for (int i = 0; i < 100; ++i)
        frame();
    // The condition itself taps, so the tap is repeated until the points change, however many
    // pages lie between.
    ASSERT_TRUE(until([points] {  // leaves the pages of the result and the rewards
        fingers::tap(engine::Point{320, 900});
        return g_my_player_info.friendPoints != points;
    }));
    EXPECT_EQ(g_my_player_info.friendPoints, points + (isFriend ? 10 : 5));
}

}  // namespace
