// The camp war: joining, an attack, reviving, and the end.
#include "localserver/CampWar.h"
#include "Classes/core/state/CampWarState.h"
#include "engine/base/clock.h"
#include "localserver/Trade.h"
#include "tests/support/game_test.h"

namespace {

// Plays one camp war from joining to its end through the real pages, while the test reaches into
// the server's world to set up what would take hours. It prepares a war with weak towers, lets the
// player join and win an attack, and checks the damage on the server. It then defeats the player
// by hand to try the paid revival, and finally lets the war's time run out. The steps depend on
// each other: the camp read after the fight decides where the later tap goes.
class CampWarTest : public GameTest {
protected:
    static Player& me(World& world) {
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
};

TEST_F(CampWarTest, ATowerFallsAndADefeatedPlayerRevives) {
    comeHomeWith({.cards = {{153048, 90, 5}, {152036, 90, 5}, {141047, 90, 5}}, .teamSize = 3});
    const std::int64_t now = engine::wallSeconds();
    {
        const auto world = server.world();
        for (auto& [id, player] : world->players)
            if (player.account.empty())
                world->setPossessions(player, {.cards = {{111001, 1}}, .teamSize = 1});
        // The war has begun, the made-up players don't fight, and all towers are about to fall.
        CampWar& war = world->own.of<CampWar>();
        // This assignment replaces the whole war, so the towers must be lowered after it.
        war = {.number = 1, .begins = now - 10, .ends = now + 3600, .movedAt = now + 3600};
        for (CampWar::Camp& camp : war.camps)
            camp.towers = {100, 100, 100};
    }
    JumpScene(SCENE_CAMP_WAR_ENTRANCE);
    ASSERT_TRUE(until([] { return g_ancient_ruins_info != nullptr; }));
    tap("Join the war");
    confirm("ancientBattleJionTip");
    tap("To the towers");
    ASSERT_TRUE(untilScene(SCENE_CAMP_WAR));
    {
        const auto world = server.world();
        const std::uint32_t fighter = my_card_data_manager.GetAllItemCopy().front().id;
        EXPECT_TRUE(fightsInCampWar(me(*world), {fighter})) << "a hero in the camp war can't be sold";
    }
    play(30);
    tap("Attack");
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    play(30);
    fingers::tap(engine::Point{320, 76});
    ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));
    ASSERT_TRUE(playUntilScene(SCENE_PVP_BATTLE_OVER));
    play(60);
    fingers::tap(engine::Point{320, 900});
    tap(LocalizedText("ancientRuinsWinContinueBtn"));
    ASSERT_TRUE(untilScene(SCENE_CAMP_WAR)) << "no fight can go on at a fallen tower";
    int camp = 0;
    {
        const auto world = server.world();
        Player& player = me(*world);
        Warrior& warrior = player.own.of<Warrior>();
        camp = warrior.camp;
        // Camps are numbered 0 and 1, so 1 - camp is the enemy.
        const CampWar::Camp& others = world->own.of<CampWar>().camps[static_cast<std::size_t>(1 - camp)];
        EXPECT_EQ(others.towers[2], 0) << "the tower in the chosen lane must fall";
        // The other two towers still hold the 100 given above, so exactly one has fallen.
        EXPECT_EQ(others.fallen(), 1);
        EXPECT_EQ(g_my_player_info.honor, player.info.honor);
        // Revival lies 600 seconds ahead and there are no gems, so the first attempt below must
        // leave revivesAt unchanged.
        warrior.revivesAt = now + 600;
        player.info.gems = 0;
    }
    play(30);
    JumpScene(SCENE_CAMP_WAR);
    play(60);
    // The heart is on the player's own side, 250 left or right of x = 320.
    const engine::Point heart{camp == 0 ? 70.0f : 570.0f, 1058};
    const auto getUp = [&] {
        fingers::tap(heart);
        tap(LocalizedText("alertview_confirm"));
        play(30);
    };
    getUp();
    tap(LocalizedText("alertview_cancel"));  // the box that offers gems, since the player has too few
    EXPECT_GT(me(*server.world()).own.of<Warrior>().revivesAt, now);
    // Reviving costs 10 gems: 15 become 5, and revivesAt returns to 0.
    me(*server.world()).info.gems = 15;
    getUp();
    EXPECT_EQ(me(*server.world()).own.of<Warrior>().revivesAt, 0);
    EXPECT_EQ(g_my_player_info.gems, 5);

    // The war ends while its page is open.
    server.world()->own.of<CampWar>().ends = engine::wallSeconds() + 5;
    JumpScene(SCENE_CAMP_WAR);
    play(60);
    EXPECT_EQ(g_ancient_battle_info->state, 0u);
    // Ten seconds carry the clock past the end, which was set 5 seconds ahead.
    engine::advanceClock(10);
    EXPECT_TRUE(until([] { return g_ancient_battle_info->state == 2; }));

    // With the old data cleared, state 2 below can only come from a new answer, not from the page
    // that was open when the war ended.
    g_ancient_battle_info = nullptr;
    JumpScene(SCENE_CAMP_WAR);
    ASSERT_TRUE(until([] { return g_ancient_battle_info != nullptr; }));
    EXPECT_EQ(g_ancient_battle_info->state, 2u);
    frame();
    EXPECT_TRUE(sees("1")) << "the fallen tower";
    tap("To the mail");
    ASSERT_TRUE(untilScene(SCENE_MAIL));
    EXPECT_TRUE(until([] { return sees("About: Camp war"); }));
}

}  // namespace
