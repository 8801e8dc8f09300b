// Pages about other players: war reports, the ranking, explorers nearby.
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/TopPlayerInfo.h"
#include "engine/accelerometer.h"
#include "engine/audio.h"
#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "share/include/PlayerLevelConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

// Both points are on the 640 by 1136 screen: the first starts a battle from the formation page,
// the second dismisses the pages that follow a battle.
constexpr engine::Point kStart{320, 76}, kAnywhere{320, 900};

class RivalsTest : public GameTest {
protected:
    // Gives the player three strong cards and each player with an empty account a single weak one,
    // so that `winOn` can count on a victory. Gold is the only thing the tests choose for
    // themselves.
    void comeAsChampion(int gold) {
        comeHomeWith(
            {.gold = gold, .cards = {{153048, 90, 5}, {152036, 90, 5}, {141047, 90, 5}}, .teamSize = 3});
        const auto world = server.world();
        for (auto& [id, player] : world->players)
            if (player.account.empty())
                world->setPossessions(player, {.cards = {{111001, 1}}, .teamSize = 1});
    }
    static Player& me(World& world) {
        // The result of `find` isn't checked, so the player must have entered the game before;
        // `comeAsChampion` sees to that. The reference points into the world, so changes through
        // it are changes on the server.
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    int goldOnServer() { return me(*server.world()).info.gold; }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void shake() { engine::feedAccelerometer({.y = -1.7f}); }

    // Empties the list before the shake, so that entries can only come from the new search and not
    // from an earlier one.
    void lookAround() {
        g_LBS_list.players.clear();
        shake();
        ASSERT_TRUE(until([] { return !g_LBS_list.players.empty(); }));
        play(150);
    }
    // Searches nearby until the visible rows show an entry of this kind, and opens it.
    void openNearby(int kind) {
        // Each try is a new search and costs gold, so the tests that call this start with
        // 1'000'000.
        for (int tries = 0; tries < 20; ++tries) {
            lookAround();
            for (std::size_t i = 0; i < std::min<std::size_t>(5, g_LBS_list.players.size()); ++i)
                if (g_LBS_list.players[i].kind == kind) {
                    // Rows are 148 apart and the first has its centre at 936: entry 2 is tapped at
                    // 936 - 296 = 640, and the last one considered, entry 4, at 344.
                    fingers::tap(engine::Point{300, 936 - 148 * static_cast<float>(i)});
                    ASSERT_TRUE(untilScene(SCENE_NEARBY_FORMATION));
                    // Shows that the tap has met the intended row, in case the list and its layout
                    // no longer fit together.
                    EXPECT_EQ(g_select_LBS_player.targetId, g_LBS_list.players[i].targetId);
                    return frame();
                }
        }
        FAIL() << "no suitable player is near";
    }
    // Follows the whole road from the formation page through the battle and its result pages back
    // to the list. `field` is the battle page expected on the way; both kinds of battle end on the
    // same result pages.
    void winOn(SCENE_ID field, bool reachesLevel) {
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
        fingers::tap(kStart);
        ASSERT_TRUE(untilScene(field));
        ASSERT_TRUE(playUntilScene(SCENE_PVP_BATTLE_OVER));
        play(60);
        fingers::tap(kAnywhere);
        ASSERT_TRUE(untilScene(SCENE_PVP_WIN));
        play(30);
        fingers::tap(kAnywhere);
        // The page for a new level comes between the victory and the list, and needs a tap of its
        // own before the list can appear.
        if (reachesLevel) {
            ASSERT_TRUE(untilScene(SCENE_LEVEL_UP));
            play(300);
            fingers::tap(kAnywhere);
        }
        ASSERT_TRUE(untilScene(SCENE_NEARBY_LIST));
        play(60);
        EXPECT_TRUE(engine::audio().isMusicPlaying());
    }
};

TEST_F(RivalsTest, AReportLeadsToTheAttacker) {
    comeAsChampion(10);
    std::string thief;
    int attackId = 0;
    {
        const auto world = server.world();
        Player& own = me(*world);
        // Up to three others attack the player. The number of reports is checked anew for each
        // opponent, so the loop does nothing more once there are three.
        for (Player* const other : arenaRanking(*world))
            if (other != &own && arenaOf(own).reports.size() < 3) {
                // Teams are set again before each fight: one weak card against two strong ones, so
                // that the player loses and has something to avenge.
                world->setPossessions(own, {.cards = {{111001, 1}}, .teamSize = 1});
                world->setPossessions(*other, {.cards = {{153048, 90, 5}, {152036, 90, 5}}, .teamSize = 2});
                arenaOf(own).shieldUntil = 0;
                fightInArena(*world, *other, defenceFormation(*other), own);
            }
        // The middle one of three reports, so that a page which always picks the first or the last
        // would be noticed. The taps below aim at its row.
        const ArenaRecord::Report& second = arenaOf(own).reports.at(1);
        ASSERT_FALSE(second.data.isWin);
        thief = second.data.name;
        attackId = second.data.attackId;
    }
    JumpScene(SCENE_PVP_LOG);
    ASSERT_TRUE(until([&] { return sees(thief); }));
    play(100);
    fingers::tap(engine::Point{506, 786});
    ASSERT_TRUE(untilScene(SCENE_PVP_REVENGE));
    EXPECT_EQ(pvpState().revengeAttackId, attackId);
    EXPECT_TRUE(until([&] { return sees(thief); }));

    // Marks the revenge as taken on the server only; the client has to learn it when the page
    // opens again.
    arenaOf(me(*server.world())).reports.at(1).data.hasRevenge = 1;
    JumpScene(SCENE_PVP_LOG);
    ASSERT_TRUE(until([&] { return sees(thief); }));
    play(100);
    fingers::tap(engine::Point{506, 786});
    // Gives the tap time to open a page. Without these frames the next check would pass before
    // anything could have happened.
    play(10);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP_LOG)
        << "a second revenge must not be possible";
}

TEST_F(RivalsTest, AHeadInTheRankingShowsTheTeam) {
    comeAsChampion(10);
    const auto ownRank = [this] {
        const auto world = server.world();
        return arenaRank(*world, me(*world));
    };
    EXPECT_GT(ownRank(), 0);
    EXPECT_EQ(g_my_player_info.pvpRank, ownRank());
    const std::string best = arenaRanking(*server.world()).front()->info.name;
    // Only the server knows of the new score, so the rank compared below must come from the
    // ranking page's own request.
    me(*server.world()).info.pvpScore += 500;

    server.befall(Mishap::cut, e_command::getRankList);
    JumpScene(SCENE_TOP_PLAYERS);  // the client sends the lost request again
    ASSERT_TRUE(until([&] { return sees(best); }));
    EXPECT_EQ(g_my_player_info.pvpRank, ownRank());
    play(100);
    server.befall(Mishap::cut, e_command::getFormation);
    fingers::tap(engine::Point{190, 937});
    ASSERT_TRUE(until([] { return sees("Top team"); }));
    EXPECT_TRUE(until([] { return sight::count<SuperCard>(*sight::find<TopPlayerInfoLayer>()) > 0; }));
    int firsts = 0;
    // Counts the labels that read exactly "1", anywhere in the layer. A new label with this text
    // changes the expected number.
    sight::visit(*sight::find<TopPlayerInfoLayer>(), [&firsts](engine::Node& node) {
        const auto* const label = dynamic_cast<engine::Label*>(&node);
        firsts += label && label->text() == "1";
    });
    EXPECT_EQ(firsts, 2);

    constexpr engine::Point kNext{520, 74};
    // The button must be the first to get a touch at this point. If something else lies on top,
    // such as a wait cover, the cast gives null and the wait goes on.
    const auto mayGoOn = [kNext] {
        const auto order = engine::director().touches().handlersAt(kNext);
        const auto* const next = dynamic_cast<const engine::ControlButton*>(order.front().get());
        return next && next->isEnabled();
    };
    fingers::look();
    // The page starts at place 0, and each tap must move it on by one at once, before the team has
    // arrived. The third request is refused: the place still becomes 3, but a message appears
    // instead of a team.
    for (std::size_t place = 1; place <= 3; ++place) {
        if (place == 3)
            server.befall(Mishap::refused, e_command::getFormation);
        ASSERT_TRUE(until(mayGoOn));
        play(9);  // long enough not to count as a double tap
        fingers::tapAtOnce(kNext);
        EXPECT_EQ(pvpState().rankedPlace, place) << "quick taps on the button must all count";
    }
    EXPECT_TRUE(until([] { return sees(LocalizedText("cannot_find_player")); }));
    EXPECT_TRUE(until(mayGoOn)) << "the others can still be looked at";
}

TEST_F(RivalsTest, APlayerNearbyCanBeFought) {
    comeAsChampion(1'000'000);
    JumpScene(SCENE_PVP);
    ASSERT_TRUE(untilScene(SCENE_PVP));
    frame();
    ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
    fingers::tap(engine::Point{566, 290});
    ASSERT_TRUE(untilScene(SCENE_EXPLORE));
    frame();
    // Kind 0 is a player and leads to a battle between players; kind 1 is a site and leads to the
    // other battle page.
    for (const auto& [kind, title, field] :
         {std::tuple(0, "Attack", SCENE_PVP_BATTLE), {1, "Explore it", SCENE_PVE_BATTLE}}) {
        const bool isSite = kind == 1;
        if (isSite) {  // a point of experience short of the next level
            const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
            MyPlayerInfo& own = g_my_player_info;
            // If a level takes 100 points and 30 are earned, this adds 100 - 30 - 1 = 69, so that
            // the victory brings the next level. The server gets the same total, or the two would
            // disagree after the battle.
            own.exp += levels.GetLevelMaxExp(own.level) - levels.GetLevelCurExp(own.exp) - 1;
            me(*server.world()).info.exp = own.exp;
        }
        openNearby(kind);
        // Taken after `openNearby`, since its searches replace the list, and before the battle,
        // which must remove exactly one entry.
        const std::size_t found = g_LBS_list.players.size();
        tap(title);
        winOn(field, isSite);
        EXPECT_EQ(g_LBS_list.players.size(), found - 1) << "a beaten player must leave the list";
        if (isSite) {
            const auto world = server.world();
            // `at` throws if the server hasn't booked this battle. Stars and number of fights must
            // then be the same on both sides.
            const BattleData& won = me(*world).finishedBattles.at(g_selected_battle_id);
            EXPECT_EQ(pveState().getBattleStar(g_selected_battle_id), won.stars);
            EXPECT_EQ(pveState().battleCounts[g_selected_battle_id], won.battleCount);
        }
    }
    EXPECT_EQ(g_my_player_info.gold, goldOnServer());
}

// The player's power, or today's fights at the site, were used up on another device.
TEST_F(RivalsTest, ASiteThatCantBeExploredSaysWhy) {
    comeAsChampion(1'000'000);
    JumpScene(SCENE_EXPLORE);
    ASSERT_TRUE(untilScene(SCENE_EXPLORE));
    frame();
    // In the first round the power is missing, in the second the fights are used up. Only the
    // server's data change, so the client can't know beforehand.
    for (const bool isUsedUp : {false, true}) {
        openNearby(LBSPlayerInfoData::site);
        {
            const auto world = server.world();
            // The second round restores the power, so that its lack can't be the reason for the
            // refusal again.
            me(*world).info.power = isUsedUp ? 100 : 0;
            if (isUsedUp)
                me(*world).finishedBattles[static_cast<int>(g_select_LBS_player.targetId)].battleCount = 99;
        }
        tap("Explore it");
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
        fingers::tap(kStart);
        const std::string words =
            LocalizedText(isUsedUp ? "numNotEnough" : "battle_menu_power_is_not_enough");
        ASSERT_TRUE(until([&words] { return sight::seesFilled(words); })) << words;
        tap(LocalizedText(isUsedUp ? "alertview_confirm" : "alertview_cancel"));
        // Confirming the second message leads back to the explorer's page by itself; after
        // cancelling the first, the test goes there on its own.
        if (isUsedUp)
            EXPECT_TRUE(untilScene(SCENE_EXPLORE));
        else
            JumpScene(SCENE_EXPLORE);
        play(60);
    }
}

TEST_F(RivalsTest, EachSearchNearbyIsPaidOnce) {
    constexpr int kRich = 1'000'000;
    comeAsChampion(kRich);
    JumpScene(SCENE_EXPLORE);
    ASSERT_TRUE(untilScene(SCENE_EXPLORE));
    frame();
    lookAround();
    // The price is measured by a first search instead of being written here, so the test holds for
    // other prices too.
    const int price = kRich - goldOnServer();
    ASSERT_GT(price, 0);
    EXPECT_EQ(g_my_player_info.gold, kRich - price);

    // Enough for two searches with 1 left. At a price of 100 the server has 201: one paid search
    // leaves 101, a second would leave 1.
    me(*server.world()).info.gold = price * 2 + 1;
    g_LBS_list.players.clear();
    shake();
    shake();
    // The third shake comes a little later than the first two, but still before the test has
    // waited for any result.
    play(20);
    shake();
    ASSERT_TRUE(until([] { return !g_LBS_list.players.empty(); }));
    play(150);
    EXPECT_EQ(goldOnServer(), price + 1);
    EXPECT_EQ(g_my_player_info.gold, price + 1);

    // The answer is lost with the connection.
    server.befall(Mishap::cut, e_command::findNearby);
    // The server books this search although its answer is lost: price + 1 becomes 1. The client
    // must learn the new amount and say that the search was lost.
    shake();
    ASSERT_TRUE(until([] { return g_my_player_info.gold == 1; }));
    ASSERT_TRUE(until([] { return sees(LocalizedText("search_lost")); }));
    play(150);
    // With 1 gold left, two quick shakes must bring up a single message; after it is confirmed, no
    // second one may be waiting below.
    shake();
    shake();
    confirm("GoldInsufficient");
    play(10);
    EXPECT_FALSE(sees(LocalizedText("GoldInsufficient"))) << "the message must not be shown twice";
    EXPECT_EQ(goldOnServer(), 1);
}

}  // namespace
