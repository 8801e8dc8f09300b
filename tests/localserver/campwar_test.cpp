// The local server's camp war.
#include "localserver/CampWar.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/News.h"
#include "tests/support/asked_world.h"

namespace {

// A war with nobody in it who could fight.
struct CampWarServerTest : AskedWorldTest {
    CampWarServerTest() {
        for (auto& [id, player] : world.players)
            world.setPossessions(player, {});
        const std::int64_t now = engine::wallSeconds();
        world.own.of<CampWar>() = {
            .number = 1, .begins = now - 10, .ends = now + 3600, .movedAt = now + 3600};
    }
    bool canFight(Player& player) {
        player.own.of<Warrior>().attacksAt = player.own.of<Warrior>().revivesAt = 0;
        return ask<AncientRuinsBattleProgress>(player, e_command::attackInCampWar,
                                               AncientAttack{.team = player.teams.at(2)})
                   .progress.error_code == 0;
    }
};

TEST_F(CampWarServerTest, ComradesDontFightEachOther) {
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addVeteran("bea", "Bea");
    ann.own.of<Warrior>() = bea.own.of<Warrior>() = {.war = 1, .camp = 0};
    EXPECT_FALSE(canFight(ann));
    bea.own.of<Warrior>().camp = 1;
    EXPECT_TRUE(canFight(ann));
}

TEST_F(CampWarServerTest, TheWorldHearsOfFiveVictoriesInARow) {
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addNewcomer("bea", "Bea");
    ann.own.of<Warrior>() = {.war = 1, .camp = 0, .inARow = 3};
    bea.own.of<Warrior>() = {.war = 1, .camp = 1};
    ASSERT_TRUE(canFight(ann));
    ASSERT_EQ(ann.own.of<Warrior>().inARow, 4);
    EXPECT_TRUE(world.news.empty());
    canFight(ann);
    ASSERT_EQ(world.news.size(), 1u);
    const OneBroadcast news = world.news[0].second.as<Broadcasts>().broadcasts.at(0);
    EXPECT_EQ(news.kind, OneBroadcast::plain);
    EXPECT_TRUE(news.text.starts_with("Ann won 5 battles in a row!")) << news.text;
}

}  // namespace
