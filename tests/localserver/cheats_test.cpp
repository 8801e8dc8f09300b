// Requests of a manipulated client, which the server must refuse.
#include <gmock/gmock.h>

#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "share/include/BattleConfig.h"
#include "tests/support/possessions.h"
#include "tests/support/served.h"

using testing::ElementsAre;

namespace {

// The callbacks keep the last reply of each kind. A request that gets no such reply leaves the
// previous one in place, so a test must read `battle` or `team` right after asking.
struct CheatsServerTest : ServedTest {
    void OnBattleInfoCallBack(BattleProgress& reply) override { battle = reply; }
    // Battles against the computer and against players land in the same field, so the tests check
    // both in one way.
    void OnPVPBattleInfoCallBack(BattleProgress& reply) override { battle = reply; }
    void OnSetOneTeamCallback(SetTeamResult& reply) override { team = reply; }

    // The account must exist before `ann()` is used, because that method dereferences the search
    // result without a check.
    CheatsServerTest() {
        server.world()->addVeteran("ann", "Ann");
        enter();
    }
    Player& ann() { return *server.world()->findAccount("ann"); }

    BattleProgress battle;
    SetTeamResult team;
};

}  // namespace

TEST_F(CheatsServerTest, APaymentReportedByTheClientIsRefused) {
    const int gems = ann().info.gems;
    // The message is serialized by hand and sent as raw bytes, the way a changed client could do
    // it.
    WriteStream forged;  // only the platform may send this message
    OrderPaySuccess{.orderId = "gems_60"}.Store(forged);
    // Forgets the commands heard so far, so that the list below holds just the answer to the
    // forged message.
    heard.clear();
    client.sendMsgToServer(e_command::orderPaySuccess, forged.bytes());
    exchange();
    EXPECT_THAT(heard, ElementsAre(e_command::errorNo));
    EXPECT_EQ(ann().info.gems, gems);
}

TEST_F(CheatsServerTest, WavesCannotBeSkipped) {
    constexpr std::uint32_t kThreeWaves = 10100105;
    const auto formation = formationOf(ann().teams.at(TEAM_PVE));
    // Wave 2 is refused before the battle has begun, wave 0 is granted, and wave 2 is refused
    // again because wave 1 hasn't been fought.
    for (const std::uint32_t wave : {2u, 0u, 2u}) {
        ask(e_command::startBattle,
            StartBattle{.battleId = kThreeWaves, .wave = wave, .formation = formation});
        EXPECT_EQ(battle.error_code != 0, wave != 0) << wave;
    }
}

// The victim is a real player from the ranking, so the id itself is valid. The request must fail
// because `findOpponent` was never asked and no rival has been offered.
TEST_F(CheatsServerTest, ARivalCannotBeChosen) {
    ask(e_command::getOwnRank);
    const auto rivals = arenaRanking(*server.world());
    const auto victim = static_cast<std::uint32_t>(rivals.front()->info.playerId);
    ask(e_command::startPvpBattle,
        StartPvpBattle{.enemyId = victim, .formation = formationOf(ann().teams.at(TEAM_PVP))});
    EXPECT_NE(battle.error_code, 0u);
}

TEST_F(CheatsServerTest, EachRivalIsFoughtOnceEvenAfterADefeat) {
    ask(e_command::getOwnRank);
    ask(e_command::findOpponent);
    // The first fight is granted and costs points. The second one must be refused and leave the
    // points as they are.
    for (const bool isFirst : {true, false}) {
        // Read anew in each round, because the first defeat has already lowered the points.
        const int points = ann().info.pvpScore;
        // An empty team loses.
        ask(e_command::startPvpBattle, StartPvpBattle{.enemyId = arenaOf(ann()).rivalId});
        EXPECT_EQ(battle.error_code == 0, isFirst);
        EXPECT_EQ(ann().info.pvpScore < points, isFirst);
    }
}

TEST_F(CheatsServerTest, AClimbedFloorCannotBeFoughtAgain) {
    int fifth = 0;
    {
        const auto world = server.world();  // while it lives, `GetInstance` finds the server's tables
        fifth = BattleConfig::GetInstance()->GetTowerBattles().at(4);
        // Marks the fifth floor, index 4, as climbed without fighting for it.
        ann().finishedBattles[fifth] = {.battleId = fifth};
    }
    // The refusal comes as an ordinary battle reply with an error code, not as `errorNo` like the
    // forged payment.
    EXPECT_THAT(ask(e_command::startBattle, StartBattle{.battleId = static_cast<std::uint32_t>(fifth)}),
                ElementsAre(e_command::battleProgress));
    EXPECT_NE(battle.error_code, 0u);
}

TEST_F(CheatsServerTest, LostFloorsGiveNothing) {
    StartBattle tooHigh{.formation = formationOf(ann().teams.at(TEAM_PVE))};
    {
        // `floors` refers into the tables, so the world must be held for the whole block.
        const auto world = server.world();
        const std::vector<int>& floors = BattleConfig::GetInstance()->GetTowerBattles();
        tooHigh.battleId = static_cast<std::uint32_t>(floors.at(59));
        tooHigh.helperCardId = world->find(ann().friends.begin()->first)->cards.begin()->first;
        // Floor 60, index 59, opens once floor 59, index 58, is finished.
        ann().finishedBattles[floors.at(58)] = {};
    }
    // Friend points are compared as well, because the fights below use a friend's hero as helper.
    const auto possessions = [this] {
        return textOf(ann()) + ", points " + std::to_string(ann().info.friendPoints);
    };
    const std::string before = possessions();
    // Many repetitions make it likelier that a reward given by chance would show. The error code
    // proves that each fight took place.
    for (int i = 0; i < 20; ++i) {
        ask(e_command::startBattle, tooHigh);
        ASSERT_EQ(battle.error_code, 0u);
    }
    EXPECT_EQ(possessions(), before);
}

TEST_F(CheatsServerTest, OnlyOfferedPlayersHelpAndNoneInTheTower) {
    // Both requests share the formation. The stage then gets a stranger's hero as helper and the
    // tower floor a friend's.
    StartBattle stage{.battleId = 10100101, .formation = formationOf(ann().teams.at(TEAM_PVE))},
        floor = stage;
    {
        const auto world = server.world();
        floor.battleId = static_cast<std::uint32_t>(BattleConfig::GetInstance()->GetTowerBattles().at(0));
        floor.helperCardId = world->find(ann().friends.begin()->first)->cards.begin()->first;
        // Skips Ann, compared by address, and her friends, so the result is a player whose help
        // she was never offered.
        const auto stranger = std::ranges::find_if_not(world->players, [this](const auto& one) {
            return &one.second == &ann() || ann().friends.contains(one.first);
        });
        stage.helperCardId = stranger->second.cards.begin()->first;
    }
    // The wrong helper doesn't make the request fail. Ann fights and wins, but no friend points
    // are given.
    for (const StartBattle& fight : {stage, floor}) {
        const int points = ann().info.friendPoints;
        ask(e_command::startBattle, fight);
        EXPECT_EQ(battle.error_code, 0u);
        EXPECT_EQ(battle.result.winner_id, static_cast<std::uint32_t>(ann().info.playerId));
        EXPECT_EQ(ann().info.friendPoints, points) << fight.battleId;
    }
}

TEST_F(CheatsServerTest, AFormationTakesEachMemberOfTheTeamOnce) {
    const OneTeam& own = ann().teams.at(TEAM_PVE);
    const std::uint32_t leader = own.leaderCardId;
    const auto isMember = [&own](const auto& card) {
        return std::ranges::find(own.members, card.first, &CardEquips::cardId) != own.members.end();
    };
    // A hero that Ann owns but hasn't put in this team.
    const std::uint32_t other = std::ranges::find_if_not(ann().cards, isMember)->first;
    // The leader is named for places 1, 2 and 4 and the outsider for place 3. One fighter must
    // remain, the leader at 1, the first place that names him.
    const Team fighters = fightersInFormation(ann(), {0, leader, leader, other, leader}, TEAM_PVE);
    EXPECT_EQ(std::ranges::count_if(fighters, [](const Combatant& one) { return one.card.id != 0; }), 1);
    EXPECT_EQ(fighters[1].card.id, leader);
}

TEST_F(CheatsServerTest, PlacesAndSlotsOpenWithTheLevel) {
    OneTeam five = ann().teams.at(TEAM_PVE);
    // Captures the team by reference, so each call sends it as it is at that moment, including the
    // gear changed below.
    const auto isPossible = [&](int level) {
        ann().info.level = level;
        ask(e_command::setTeam, five);
        return team.result == 0;
    };
    EXPECT_TRUE(isPossible(40));
    EXPECT_FALSE(isPossible(39)) << "the fifth place is closed";
    five.members[0].equips.equipIds.resize(7);
    // Level 60 is enough for five places, as 40 was above, so the refusal is due to the seventh
    // slot.
    EXPECT_FALSE(isPossible(60)) << "a hero has only six slots for gear";
}
