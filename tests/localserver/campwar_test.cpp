// The local server's camp war.
#include "localserver/CampWar.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/Answers.h"
#include "tests/support/peer.h"

TEST(CampWarServerTest, ComradesDontFightEachOther) {
    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    const TableSet::Use tables(world.tables);
    const Answers answers;
    for (auto& [id, player] : world.players)
        world.setPossessions(player, {});
    const std::int64_t now = engine::wallSeconds();
    world.own.of<CampWar>() = {.number = 1, .begins = now - 10, .ends = now + 3600, .movedAt = now + 3600};
    Player &ann = world.addVeteran("ann", "Ann"), &bea = world.addVeteran("bea", "Bea");
    ann.own.of<Warrior>() = bea.own.of<Warrior>() = {.war = 1, .camp = 0};
    const auto canFight = [&] {
        ann.own.of<Warrior>().attacksAt = ann.own.of<Warrior>().revivesAt = 0;
        Session session{.player = &ann};
        answers.give(world, session,
                     message(e_command::attackInCampWar, AncientAttack{.team = ann.teams.at(2)}));
        return session.replies.at(0).as<AncientRuinsBattleProgress>().progress.error_code == 0;
    };
    EXPECT_FALSE(canFight());
    bea.own.of<Warrior>().camp = 1;
    EXPECT_TRUE(canFight());
}
