// The arena: the search, attacks, revenge, swords and the season's reward.
#include "localserver/Arena.h"
#include "Classes/battle/Battle.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Things.h"
#include "engine/accelerometer.h"
#include "engine/base/clock.h"
#include "localserver/Duel.h"
#include "share/include/PvpConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// The server keeps swords as an item under this id, and the client holds its own copy in
// my_item_data_manager. A test that changes the number of swords by hand must change both.
constexpr int kSword = 125;
// Screen positions, used where a test taps a place instead of a button's title. They must follow
// the layout of the pages.
constexpr engine::Point kChest{100, 472}, kStart{320, 76}, kAnywhere{320, 900}, kMoreSwords{434, 60},
    kNewRival{102, 156};

// Each test first arranges the server's world, then plays through the client's pages, and at the
// end compares the two records of the player. The client's record is in globals such as
// g_my_player_info and pvpState(), the server's in the Player that me() finds. enterArena must
// come first, because me() looks the player up by the id that the login has set.
class ArenaTest : public GameTest {
protected:
    // Opens the arena. All other players are weak, and the server lets none of them attack the player today.
    void enterArena(Possessions his) {
        // The heroes and the team size are replaced whatever the caller passes, so only the rest
        // of his possessions, such as gold, gems and items, has an effect. Tests on a full bag
        // count on exactly two heroes here.
        his.cards = {{153048, 60, 4}, {152036, 60, 4}};
        his.teamSize = 2;
        comeHomeWith(his);
        {
            // A player without an account is one of the others. Each of them gets a single hero at
            // level 1, so that the two heroes at level 60 win.
            const auto world = server.world();
            for (auto& [id, player] : world->players)
                if (player.account.empty())
                    world->setPossessions(player, {.cards = {{111001, 1}}, .teamSize = 1});
            arenaOf(me(*world)).day = today();
        }
        goToArena();
    }
    void goToArena() {
        // The old data is cleared so that the wait for swordMax can end only with a new answer.
        // Otherwise it would end at once, with values from before a change that the test made on
        // the server.
        pvpState().m_selfInfo = {};
        JumpScene(SCENE_PVP);
        ASSERT_TRUE(untilScene(SCENE_PVP));
        ASSERT_TRUE(until([] { return pvpState().m_selfInfo.swordMax > 0; }));
        frame();
    }
    // Returns a reference into the server's world, so an assignment through it changes the
    // server's player.
    static Player& me(World& world) {
        return *world.find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    }
    // A copy. It doesn't follow later changes on the server, so call it again after each step.
    Player mine() { return me(*server.world()); }

    // Expects the arena's page to be open. An enemyId of 0 means that there is no rival.
    void findRival() {
        tap("Find a rival");
        ASSERT_TRUE(untilScene(SCENE_PVP_FIND));
        waitForDoors();
        ASSERT_NE(pvpState().rival.enemyId, 0u);
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void waitForDoors() {
        // A rivalUntil other than 0 shows that a rival has been set; the 150 frames leave time for
        // the doors. Tests that pay for a search also wait until the gold has gone down.
        ASSERT_TRUE(until([] { return pvpState().rivalUntil != 0; }));
        play(150);
    }
    // Starts the battle on the formation page, and goes on to the second page of its result.
    void fightOn() {
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
        fingers::tap(kStart);
        ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));
        seeResult();
    }
    static void seeResult() {
        ASSERT_TRUE(playUntilScene(SCENE_PVP_BATTLE_OVER));
        play(60);
        fingers::tap(kAnywhere);
        // The second tap follows at once at the same place. It must not reach the page that the
        // first tap opens.
        fingers::tapAtOnce(kAnywhere);
        ASSERT_TRUE(untilScene(SCENE_PVP_WIN));
        ASSERT_TRUE(untilScene(SCENE_PVP_WIN)) << "a double tap must close only one page";
    }
    // Lets another player defeat the test's player. For the revenge, the winner has only `hero`, at level 1.
    void loseToSomebody(int hero) {
        // The battle is fought on the server alone, so the client's score stays as it was. The
        // winner has three heroes at level 90 for this battle, and is made weak right after it so
        // that the revenge succeeds.
        const auto world = server.world();
        Player& thief = *arenaRanking(*world).front();
        world->setPossessions(thief,
                              {.cards = {{153048, 90, 5}, {152036, 90, 5}, {141047, 90, 5}}, .teamSize = 3});
        fightInArena(*world, thief, defenceFormation(thief), me(*world));
        world->setPossessions(thief, {.cards = {{hero, 1}}, .teamSize = 1});
        // New reports are put in front, so the first one is the battle just fought.
        const PvpWarReportData& report = arenaOf(me(*world)).reports.front().data;
        ASSERT_FALSE(report.isWin);
        // The tests jump straight to the revenge page, so the defeat it is about is set here from
        // the report.
        pvpState().revengeAttackId = report.attackId;
        pvpState().revengeTime = report.time;
    }
    static void tapBoth(engine::Point first, engine::Point second) {
        engine::advanceClock(0.4);  // after a change of the page, touches are ignored for a moment
        // Both fingers go down before the same frame and come up before the next one, so the
        // client gets the two taps together. The second finger needs its own number, 1.
        fingers::down(first);
        fingers::down(second, 1);
        frame();
        fingers::up(first);
        fingers::up(second, 1);
        frame();
    }
    // Checks that client and server agree on the player's gold, gems, arena points and items.
    void expectSameOnServer() {
        const Player player = mine();
        EXPECT_EQ(g_my_player_info.gold, player.info.gold);
        EXPECT_EQ(g_my_player_info.gems, player.info.gems);
        EXPECT_EQ(g_my_player_info.pvpScore, player.info.pvpScore);
        for (const auto& [id, count] : player.items) {
            // An item that the client doesn't hold counts as 0, which agrees with a server entry
            // whose count has fallen to 0.
            const ItemData* const held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(id));
            EXPECT_EQ(held ? held->count : 0, count) << "item " << id;
        }
    }
};

TEST_F(ArenaTest, ThePowerShownIsThatOfTheDefence) {
    enterArena({});
    // The team is cut from two heroes to one, so its power differs from that of the team which
    // enterArena formed. The server must have received it before defencePower is asked for the
    // expected number.
    OneTeam alone = *g_team_manager.getTeamByType(TEAM_PVP);
    alone.members.resize(1);
    g_team_manager.setOneTeam(alone);
    g_team_manager.send(TEAM_PVP);
    server.settle();
    const std::string might = std::to_string(defencePower(mine()));
    for (const SCENE_ID page : {SCENE_PVP, SCENE_TOP_PLAYERS}) {
        JumpScene(page);
        ASSERT_TRUE(untilScene(page));
        EXPECT_TRUE(sees(might)) << page;
    }
}

TEST_F(ArenaTest, AVictoryBringsPointsAndTheSeasonItsReward) {
    enterArena({.gold = 5000, .items = {{kSword, 1}}});
    const int score = g_my_player_info.pvpScore;
    findRival();
    EXPECT_EQ(g_my_player_info.gold, 5000) << "the first search is free";
    // Noted before the attack, as this is what the page promises for a victory. The score must
    // then rise by exactly this number.
    const int promised = pvpState().rival.winRank;
    tap("Attack");
    fightOn();
    EXPECT_EQ(g_my_player_info.pvpScore, score + promised);
    EXPECT_GT(g_my_player_info.gold, 5000);
    expectSameOnServer();
    const int gold = g_my_player_info.gold;
    fingers::tap(kAnywhere);
    ASSERT_TRUE(untilScene(SCENE_PVP_FIND));
    waitForDoors();
    // Leaving the result leads to another rival, and this search must not cost gold either.
    EXPECT_EQ(g_my_player_info.gold, gold);

    goToArena();
    // The server's answer arrives twice. If the client booked both, its gold would be higher than
    // the server's.
    server.befall(Mishap::twice, e_command::claimSeasonAward);
    fingers::tap(kChest);
    tap("Take it");
    EXPECT_GT(g_my_player_info.gold, gold);
    EXPECT_FALSE(sees(LocalizedText("PVPTouchToGetReward")));
    expectSameOnServer();
    fingers::tap(kChest);
    confirm("PVPRewardReceiveFailed");

    // After a new login the client has the server's state. What was claimed must still be there.
    quit();
    comeHome();
    expectSameOnServer();
}

TEST_F(ArenaTest, RevengeForADefeatIsOfferedOnce) {
    enterArena({.gold = 10, .items = {{kSword, 2}}});
    loseToSomebody(111001);
    // The defeat gives the player a shield, and the client has to know of it before it can ask
    // whether to give it up.
    ASSERT_TRUE(until([] { return g_protectSheild > 0; }));
    JumpScene(SCENE_PVP_REVENGE);
    tap("Take revenge");
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    frame();
    const int score = mine().info.pvpScore;
    EXPECT_LT(score, g_my_player_info.pvpScore) << "the client hasn't heard of the defeat yet";
    fingers::tap(kStart);
    tap(LocalizedText("protect_sheild_yes"));
    ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));
    EXPECT_EQ(g_protectSheild, 0u) << "an attack must end the player's shield";
    // The revenge has added its own report in front, so the defeat has moved from index 0 to index
    // 1.
    EXPECT_TRUE(mine().own.of<ArenaRecord>().reports[1].data.hasRevenge);
    seeResult();
    // The gain must be counted from the server's score after the defeat. Counted from the client's
    // outdated higher score, it would come out too small.
    EXPECT_EQ(battleGains().before.pvpScore, score);
    expectSameOnServer();
    fingers::tap(kAnywhere);
    ASSERT_TRUE(until(
        [] { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() != SCENE_PVP_WIN; }));
    JumpScene(SCENE_PVP_REVENGE);
    // Nothing signals that a button will not appear, so the page gets a fixed time to show its
    // content first.
    play(60);
    EXPECT_FALSE(button("Take revenge"));
}

TEST_F(ArenaTest, RevengeSurvivesTwoFingersAFullBagAndALostConnection) {
    enterArena({.gold = 10, .items = {{kSword, 2}}});
    // The bag has two places and enterArena gave two heroes, so it is full. Client and server must
    // both know the size.
    g_my_player_info.cardBagSize = me(*server.world()).info.cardBagSize = 2;
    loseToSomebody(153048);
    {
        const auto world = server.world();
        PvpConfig& rules = *PvpConfig::GetInstance();
        // The test relies on a hero being won: the two heroes become three, although the bag has
        // only two places.
        rules.pvp_award_blue_rate = rules.pvp_award_purple_rate = rules.pvp_award_orange_rate = 10'000;
    }
    // With late answers the second finger touches the page while the request of the first is still
    // under way.
    server.delayAnswers(std::chrono::milliseconds(100));
    server.befall(Mishap::cut, e_command::getRevengeTarget);
    JumpScene(SCENE_PVP_REVENGE);
    ASSERT_TRUE(until([] { return button("Take revenge") && !sight::find<WaitProgress>(); }));
    tapBoth(fingers::centreOf(*button("Take revenge")), kMoreSwords);
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    frame();
    fingers::tap(kStart);
    tap(LocalizedText("protect_sheild_yes"));
    ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));

    // On each page of the result the connection is lost and two fingers tap.
    ASSERT_TRUE(playUntilScene(SCENE_PVP_BATTLE_OVER));
    server.hangUp();
    play(60);
    tapBoth(kAnywhere, {320, 500});
    ASSERT_TRUE(untilScene(SCENE_PVP_WIN));
    EXPECT_EQ(my_card_data_manager.size(), 3u);
    expectSameOnServer();
    server.hangUp();
    play(60);
    tapBoth(kAnywhere, {320, 500});
    ASSERT_TRUE(untilScene(SCENE_PVP_LOG));
    ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
    // Compares the whole player as text, not just the values that expectSameOnServer checks.
    EXPECT_EQ(textOf(asTheClientKnows()), textOf(mine()));
}

TEST_F(ArenaTest, SwordsArePaidOnceWhateverHappensToTheAnswer) {
    enterArena({.gems = 1000});
    // The price depends on how many refills the server has counted today, so the next one is
    // refills + 1. After a refused refill the number, and with it the price, stays the same.
    const auto nextPrice = [this] {
        const auto world = server.world();
        return PvpConfig::GetInstance()->GetFillSwordNeedToken(arenaOf(me(*world)).refills + 1);
    };
    // The empty value is the round without a mishap. Of the five rounds only the refused one is
    // free; the other four cost their price once each.
    for (const std::optional<Mishap> mishap :
         {std::optional<Mishap>(), {Mishap::twice}, {Mishap::refused}, {Mishap::cut}, {Mishap::hangUp}}) {
        // Both sides start each round without swords, so that there is something to refill.
        me(*server.world()).items[kSword] = 0;
        my_item_data_manager.AddByID(kSword, {.itemId = kSword});
        const int price = pvpState().m_selfInfo.refillPrice, gems = mine().info.gems;
        ASSERT_GT(price, 0);
        if (mishap)
            server.befall(*mishap, e_command::refillSwords);
        engine::advanceClock(0.4);
        fingers::tap(kMoreSwords);
        EXPECT_TRUE(sees(LocalizedText("ReStoreChallengeSword") + amountOf(Thing::gems, price)));
        tap(LocalizedText("alertview_confirm"));
        if (mishap == Mishap::refused)
            confirm("PVPSowrdBuyError");
        const int paid = mishap == Mishap::refused ? 0 : price;
        ASSERT_TRUE(until([&] { return g_my_player_info.gems == gems - paid; }));
        ASSERT_TRUE(until([&] { return pvpState().m_selfInfo.refillPrice == nextPrice(); }));
        // Leaves time for a second answer, which could still change the gems, before the
        // comparison.
        play(10);
        expectSameOnServer();
    }
    quit();
    comeHome();
    expectSameOnServer();
}

// The player cancels the free search before its answer arrives. The next one costs gold for a while.
TEST_F(ArenaTest, ACancelledSearchShowsNobodyAndThePriceOfTheNextOne) {
    enterArena({.gold = 50'000});
    const int price = pvpState().m_selfInfo.matchGold;
    ASSERT_GT(price, 0);
    // Long enough for the player to cancel, leave the page and return before the answer comes.
    server.delayAnswers(std::chrono::seconds(8));
    tap("Find a rival");
    ASSERT_TRUE(untilScene(SCENE_PVP_FIND));
    tap(LocalizedText("alertview_cancel"));
    play(90);
    // Asks for a rival in both ways at once, by the button and by shaking the device. Together
    // they may cause one search at most.
    const auto search = [] {
        fingers::tap(kNewRival);
        engine::feedAccelerometer({.y = -1.7f});
        play(60);
    };
    search();
    JumpScene(SCENE_PVP_MISSIONS);
    ASSERT_TRUE(untilScene(SCENE_PVP_MISSIONS));
    GameSceneManager::SharedGameSceneManager()->goBack();
    ASSERT_TRUE(untilScene(SCENE_PVP_FIND));
    EXPECT_FALSE(sees(std::to_string(price)));
    search();
    EXPECT_EQ(sent(e_command::findOpponent), 1) << "before the answer, the next search's price isn't known";

    // The late answer brings the price, but the rival stays hidden and can't be attacked, because
    // the search was cancelled. It was the free one, so the gold is still 50,000.
    ASSERT_TRUE(until([price] { return sees(std::to_string(price)); }));
    EXPECT_TRUE(sees("????"));
    EXPECT_FALSE(button("Attack"));
    EXPECT_EQ(mine().info.gold, 50'000);
    search();
    ASSERT_TRUE(until([] { return button("Attack"); }));
    EXPECT_EQ(mine().info.gold, 50'000 - price);
    play(150);
    // Once the rival's time has passed, the price disappears and a search is free again. The gold
    // therefore stays at 50,000 - price.
    engine::advanceClock(pvpState().rival.changeSeconds);
    play(60);
    EXPECT_FALSE(sees(std::to_string(price)));
    search();
    ASSERT_TRUE(until([] { return button("Attack"); }));
    EXPECT_EQ(mine().info.gold, 50'000 - price) << "the last rival's time was over";
}

// Midnight passes while the player looks at a rival, with all swords left.
TEST_F(ArenaTest, SwordsHaveTheirFirstPriceAgainOnANewDay) {
    enterArena({.gems = 1000, .items = {{kSword, 10}}});
    constexpr int kRefills = 9;
    arenaOf(me(*server.world())).refills = kRefills;
    // The refills were changed on the server only. Opening the page again brings the client the
    // price of the tenth refill.
    goToArena();
    const int cheap = PvpConfig::GetInstance()->GetFillSwordNeedToken(1);
    ASSERT_GT(pvpState().m_selfInfo.refillPrice, cheap);
    findRival();
    engine::advanceClock(86'400);
    play(100);
    me(*server.world()).items[kSword] = 9;  // as after a fight, which costs one sword
    my_item_data_manager.AddByID(kSword, {.itemId = kSword, .count = 9});
    const int gems = g_my_player_info.gems;
    fingers::tap(kMoreSwords);
    ASSERT_TRUE(until([cheap] {
        return sight::sees(LocalizedText("ReStoreChallengeSword") + amountOf(Thing::gems, cheap));
    }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([&] { return g_my_player_info.gems == gems - cheap; }));
    play(10);
    expectSameOnServer();
}

TEST_F(ArenaTest, AnAttackCostsOneSwordWhateverHappensToTheAnswer) {
    enterArena({.items = {{kSword, 9}}});
    int swords = 9;
    // The order matters. The last mishap still lets the battle begin, which the lines after the
    // loop need. The swords go from 9 (refused) to 8 (cut), 7 (hangUp) and 6 (twice).
    for (const Mishap mishap : {Mishap::refused, Mishap::cut, Mishap::hangUp, Mishap::twice}) {
        goToArena();
        findRival();
        tap("Attack");
        ASSERT_TRUE(untilScene(SCENE_FORMATION));
        frame();
        server.befall(mishap, e_command::startPvpBattle);
        fingers::tap(kStart);
        if (mishap == Mishap::refused)
            tap(LocalizedText("alertview_confirm"));
        else
            --swords;
        if (mishap == Mishap::cut || mishap == Mishap::hangUp) {
            tap(LocalizedText("alertview_confirm"));  // this box leads to the war reports
            ASSERT_TRUE(untilScene(SCENE_PVP_LOG));
            EXPECT_EQ(swordsHeld(), swords);
            expectSameOnServer();
        }
    }
    ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));
    server.hangUp();
    seeResult();
    EXPECT_EQ(swordsHeld(), swords);
    expectSameOnServer();
}

TEST_F(ArenaTest, TheSeasonsRewardSurvivesTwoFingersAFullBagAndALostConnection) {
    enterArena({.gold = 10});
    // Two heroes in a bag with one place: the bag is more than full when the reward is claimed.
    g_my_player_info.cardBagSize = me(*server.world()).info.cardBagSize = 1;
    pvpState().m_selfInfo = {};
    // The first answer with the player's rank is cut off. The client has to get the data again, or
    // swordMax would stay 0.
    server.befall(Mishap::cut, e_command::getOwnRank);
    JumpScene(SCENE_PVP);
    ASSERT_TRUE(until([] { return pvpState().m_selfInfo.swordMax > 0 && !sight::find<WaitProgress>(); }));

    server.befall(Mishap::hangUp, e_command::claimSeasonAward);
    tapBoth(kChest, {320, 156});
    ASSERT_TRUE(until([] { return g_my_player_info.gold > 10 && !sight::find<WaitProgress>(); }));
    // The second finger must not lead to another page while the reward is being claimed.
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP);
    EXPECT_FALSE(sees(LocalizedText("PVPTouchToGetReward")));
    expectSameOnServer();
}

TEST_F(ArenaTest, OnlyASearchThatFindsARivalCostsGold) {
    enterArena({.gold = 2500, .gems = 0});
    findRival();
    const int price = pvpState().m_selfInfo.matchGold;
    ASSERT_GT(price, 0);
    ASSERT_TRUE(sees(std::to_string(price)));

    tap("Attack");
    // The player has neither swords nor gems, so buying swords must end with a message and leave
    // the rival in place.
    tap(LocalizedText("PVPSowrdRechargeBtn2"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("lottery_token_is_not_enough")); }));
    tap(LocalizedText("alertview_cancel"));
    frame();

    fingers::tap(kNewRival);
    waitForDoors();
    ASSERT_TRUE(until([] { return g_my_player_info.gold < 2500; }));
    play(150);
    EXPECT_EQ(g_my_player_info.gold, 2500 - price);
    // 2500 gold pays for one search but not for two. The test holds only while the price is above
    // 1250.
    fingers::tap(kNewRival);
    confirm("GoldInsufficient");
    expectSameOnServer();

    // If the answer to a paid search is lost, the client searches again, which is free.
    server.world()->find(static_cast<std::uint32_t>(g_my_player_info.playerId))->info.gold = 2500;
    // The gold is set on both sides, or the comparison at the end would fail.
    g_my_player_info.gold = 2500;
    server.befall(Mishap::cut, e_command::findOpponent);
    fingers::tap(kNewRival);
    waitForDoors();
    ASSERT_TRUE(until([] { return g_my_player_info.gold < 2500 && button("Attack"); }));
    EXPECT_EQ(g_my_player_info.gold, 2500 - price);
    expectSameOnServer();
}

}  // namespace
