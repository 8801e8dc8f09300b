// The local server's camp war.
#include "localserver/CampWar.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/News.h"
#include "share/include/AncientRuinsConfig.h"
#include "tests/support/asked_world.h"

namespace {

// A running war in which nobody but the test's players can fight.
struct CampWarServerTest : AskedWorldTest {
    // The constructor runs before a test adds Ann or Bea, so just the players that the world
    // already holds lose their possessions here.
    CampWarServerTest() {
        for (auto& [id, player] : world.players)
            world.setPossessions(player, {});
        // The war began ten seconds ago and lasts another hour, so it stays open unless a test
        // moves the clock or brings down towers.
        const std::int64_t now = engine::wallSeconds();
        world.own.of<CampWar>() = {
            .number = 1, .begins = now - 10, .ends = now + 3600, .movedAt = now + 3600};
    }
    // Sends the attack as it stands and leaves the waiting times alone, so the reply may also be
    // `mustWait` or `isDead`.
    AncientRuinsBattleProgress attack(Player& player, std::uint32_t lane = 0) {
        return ask<AncientRuinsBattleProgress>(player, e_command::attackInCampWar,
                                               AncientAttack{.targetId = lane, .team = player.teams.at(2)});
    }
    // Clears both waiting times, then really fights. A call therefore counts as a battle and
    // starts new waiting times.
    bool canFight(Player& player, std::uint32_t lane = 0) {
        player.own.of<Warrior>().attacksAt = player.own.of<Warrior>().revivesAt = 0;
        return attack(player, lane).progress.error_code == 0;
    }
    AncientRuinsBattleInfo look(Player& player) {
        return ask<AncientRuinsBattleInfo>(player, e_command::getCampBattle);
    }
};

TEST_F(CampWarServerTest, PlayersOfOneCampDontFightEachOther) {
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addVeteran("bea", "Bea");
    ann.own.of<Warrior>() = bea.own.of<Warrior>() = {.war = 1, .camp = 0};
    EXPECT_FALSE(canFight(ann));
    // Nothing but Bea's camp changes between the two attempts, so it alone gives Ann an opponent.
    bea.own.of<Warrior>().camp = 1;
    EXPECT_TRUE(canFight(ann));
}

TEST_F(CampWarServerTest, FiveVictoriesInARowAreBroadcast) {
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addNewcomer("bea", "Bea");
    ann.own.of<Warrior>() = {.war = 1, .camp = 0, .inARow = 3};
    bea.own.of<Warrior>() = {.war = 1, .camp = 1};
    // The fight against a newcomer raises the row from 3 to 4, one short of the broadcast.
    ASSERT_TRUE(canFight(ann));
    ASSERT_EQ(ann.own.of<Warrior>().inARow, 4);
    EXPECT_EQ(attack(ann).result, AncientRuinsBattleProgress::mustWait);
    // Bea loses this fight and is dead from now on. The clock stands still, so her time to revive
    // is counted from this second.
    canFight(bea);
    engine::advanceClock(AncientRuinsConfig::GetInstance()->revive_time - 1);
    EXPECT_EQ(attack(bea).result, AncientRuinsBattleProgress::isDead);
    // This is the exact boundary: at `revive_time - 1` seconds she is still dead, at `revive_time`
    // she fights again.
    engine::advanceClock(1);
    EXPECT_EQ(attack(bea).result, AncientRuinsBattleProgress::fought);
    // Bea's two attacks must not lengthen Ann's row. It stays at 4 until Ann's own next attack
    // makes it 5.
    EXPECT_TRUE(world.news.empty());
    canFight(ann);
    ASSERT_EQ(world.news.size(), 1u);
    const OneBroadcast news = world.news[0].second.as<Broadcasts>().broadcasts.at(0);
    EXPECT_EQ(news.kind, OneBroadcast::plain);
    EXPECT_TRUE(news.text.starts_with("Ann won 5 battles in a row!")) << news.text;
}

TEST_F(CampWarServerTest, TwoPlayersCanFightAWarToItsEnd) {
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addVeteran("bea", "Bea");
    for (Player* const one : {&ann, &bea})
        ask<AncientRuinsInitCamp>(*one, e_command::joinCampWar);
    for (CampWar::Camp& camp : world.own.of<CampWar>().camps)
        camp.towers = {900, 900, 900};
    // Finds the first lane in which both towers stand, or 3 if there is none. With lives {0, 900,
    // 900} against {900, 0, 900} it returns 2.
    const auto openLane = [](const AncientRuinsBattleInfo& war) {
        std::uint32_t lane = 0;
        while (lane < 3 && (war.aurelLives.at(lane) == 0 || war.noxenLives.at(lane) == 0))
            ++lane;
        return lane;
    };
    int fights = 0;
    // Ann and Bea attack in turn while the state is 0, a running war. The limit of 200 ends the
    // loop if the war never does, and the check of the state below then fails.
    for (Player* one = &ann; look(*one).state == 0 && fights < 200;
         one = one == &ann ? &bea : &ann, ++fights) {
        const std::uint32_t lane = openLane(look(*one));
        ASSERT_LT(lane, 3u) << "a lane must be open to attack";
        ASSERT_TRUE(canFight(*one, lane));
    }
    EXPECT_GE(fights, 6);
    const AncientRuinsBattleInfo his = look(ann), hers = look(bea);
    ASSERT_EQ(his.state, 2u);
    ASSERT_EQ(hers.state, 2u);
    // The war ends when each of the three lanes has lost a tower.
    EXPECT_EQ(openLane(his), 3u);
    EXPECT_NE(his.camp, hers.camp);
    EXPECT_NE(his.won, hers.won);
    // Camp 0 owns `aurelLives`. Three lanes are closed by one fallen tower each, so a winner who
    // has lost at most one has brought down at least two.
    const auto& winner = (his.won ? his.camp : hers.camp) == 0 ? his.aurelLives : his.noxenLives;
    EXPECT_LE(std::ranges::count(winner, 0), 1);

    // The server sends the war's result until the player joins the next one.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(look(ann).state, 2u);
    EXPECT_EQ(ask<AckMailList>(ann, e_command::getMails).mails.at(0).title, "Camp war");
    ask<AncientRuinsInitCamp>(bea, e_command::joinCampWar);
    EXPECT_EQ(look(bea).state, 1u) << "after joining the next war, the old result must not be sent";
}

// In the last two cases both camps keep two towers, so the sums decide: 600 against 1400 loses,
// 1500 against 1400 wins.
TEST_F(CampWarServerTest, TheWarIsDecidedByTowersThenByTheirLives) {
    struct Case {
        std::array<std::int32_t, 3> aurel, noxen;
        bool aurelWins;
    };
    const Case cases[] = {{{0, 10, 10}, {900, 900, 900}, false},
                          {{0, 100, 500}, {800, 0, 600}, false},
                          {{0, 700, 800}, {800, 0, 600}, true}};
    Player& ann = world.addVeteran("ann", "Ann");
    for (const Case& each : cases) {
        CampWar& war = world.own.of<CampWar>();
        // The number is read anew in each round, so that Ann belongs to the war that is decided
        // next.
        ann.own.of<Warrior>() = {.war = war.number, .camp = 0};
        // Aurel has the glory in each case and still loses the first two, so glory doesn't decide.
        war.camps = {CampWar::Camp{.towers = each.aurel, .glory = 50}, CampWar::Camp{.towers = each.noxen}};
        // The war is already over when Ann looks, so this one request must settle it and bring the
        // result.
        war.begins = war.movedAt = war.ends = engine::wallSeconds() - 1;
        const AncientRuinsBattleInfo told = look(ann);
        ASSERT_EQ(told.state, 2u);
        EXPECT_EQ(told.won, each.aurelWins);
    }
}

}  // namespace
