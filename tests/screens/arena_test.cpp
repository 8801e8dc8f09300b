// The arena: the search for a rival, in any order of taps, shakes and answers; odd replies; boxes of rewards.
#include <limits>

#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/PVPSeasonRewardBox.h"
#include "engine/accelerometer.h"
#include "engine/base/clock.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"

namespace {

// Drives the arena's pages by touch, shake and server message, and checks what is shown, requested
// and booked. A test prepares the global arena state, opens a page and then plays the server
// through `peer`. Requests are read in the order in which they were sent, so an expected one must
// be taken with expectSearch before asksNothing can tell that no other follows. The last tests
// feed extreme records to the pages and to the reward box. The points are the screen positions
// that the tests touch.
constexpr engine::Point kNewRival{102, 156}, kAttack{320, 156}, kCancel{320, 84}, kBack{52, 1088},
    kHisHero{226, 512};

// Starts with 1000 gold and a search price of 500, so the player can pay for a search, and with
// one sword, item 125.
class ArenaScreenTest : public ScreenTest {
protected:
    ArenaScreenTest() {
        pvpState().m_selfInfo = {.swordItemId = 125, .swordMax = 10, .refillPrice = 20, .matchGold = 500};
        holdItems({{125, 1}});
        g_my_player_info.gold = 1000;
    }
    // Sends the answer to a search. An empty name: no rival was found.
    void find(const std::string& name, std::uint32_t gold) {
        // `gold` is the player's new total after the search, not a price: 900 means that he now
        // has 900. The formation names card 1, which is added below when a rival was found; his
        // level 9 is what the hero's page must show later.
        AckPVPMatch rival{.enemyId = 7, .name = name, .formation = {1}, .gold = gold, .changeSeconds = 30};
        if (!name.empty())
            rival.cards = {sampleCard(1, 121014, 9, 3)};
        answerPacked(e_command::ackPVPMatch, rival);
    }
    // Takes the request out of the queue, so a second call needs a second search.
    void expectSearch() { EXPECT_EQ(peer.receive().first, e_command::findOpponent); }
    // If the result is false, the earlier request is used up, while the marker stays in the queue
    // for the next receive.
    bool asksNothing() {
        send(e_command::getMails);  // a marker: any earlier request would arrive first
        return peer.receive().first == e_command::getMails;
    }
};

TEST_F(ArenaScreenTest, ACancelledSearchShowsNobody) {
    show(SCENE_PVP_FIND);
    expectSearch();
    fingers::tap(kBack);  // the closed doors cover this button
    fingers::tap(kCancel);
    play(2);
    EXPECT_TRUE(sight::sees("????"));
    // Neither tap may send anything: there is no rival to attack, and a new search has to wait for
    // the answer to the cancelled one.
    fingers::tap(kAttack);
    fingers::tap(kNewRival);
    EXPECT_TRUE(asksNothing()) << "the answer to the first search is still to come";
    // The late answer is booked, though its rival must not appear: the server has already taken
    // the gold.
    find("Too late", 900);
    EXPECT_EQ(g_my_player_info.gold, 900);
    play(0.1);
    EXPECT_FALSE(sight::sees("Too late"));
    EXPECT_TRUE(sight::sees("500"));
    // Still nobody to attack, but the first answer has arrived and 900 gold covers the price of
    // 500, so the second tap searches.
    fingers::tap(kAttack);
    fingers::tap(kNewRival);
    expectSearch();
    // Leaves 400 gold, less than the 500 that the next search costs.
    find("Right", 400);
    play(2);
    EXPECT_TRUE(sight::sees("Right"));
    fingers::tap(kNewRival);  // costs more gold than is left
    EXPECT_TRUE(sight::sees(LocalizedText("GoldInsufficient")));
    EXPECT_TRUE(asksNothing());
}

// The player has a hero of the same kind, but must see the level of the rival's hero, and no buttons to
// change that hero.
TEST_F(ArenaScreenTest, ARivalsHeroIsShownWithHisOwnLevel) {
    show(SCENE_PVP_FIND);
    expectSearch();
    play(1);
    find("Right", 400);
    play(3);
    fingers::tap(kHisHero);
    play(0.5);
    // Makes sure that the tap has opened the hero's page; otherwise the missing button below would
    // prove nothing.
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_CARD_INFO);
    EXPECT_TRUE(sight::sees("9/40"));
    EXPECT_FALSE(sight::sees("Strengthen"));
}

TEST_F(ArenaScreenTest, ACancelledSearchIsPaidThoughThePageWasLeft) {
    show(SCENE_PVP_FIND);
    expectSearch();
    play(1);
    fingers::tap(kCancel);
    play(2);
    fingers::tap(kBack);
    play(0.5);
    // The answer must arrive after the page of the search is gone, or the test would not show that
    // the booking works without it.
    ASSERT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP);
    find("Too late", 900);
    EXPECT_EQ(g_my_player_info.gold, 900);
}

// The server accepts an attack only on the rival that it has found last.
TEST_F(ArenaScreenTest, ACancelledSearchEndsTheOfferOfTheRivalBefore) {
    pvpState().rival = {.enemyId = 7, .name = "Stored", .formation = {1}};
    // With a minute left on the offer, the page shows the stored rival and doesn't search by
    // itself, so the request comes from the tap.
    pvpState().rivalUntil = engine::wallSeconds() + 60;
    show(SCENE_PVP_FIND);
    fingers::tap(kNewRival);
    expectSearch();
    play(1);
    fingers::tap(kCancel);
    play(2);
    EXPECT_TRUE(sight::sees("Stored"));
    // The first round attacks on the page where the search was cancelled, the second on a page
    // opened anew, which must not bring the old offer back from the stored state. Staying on
    // SCENE_PVP_FIND means that the attack was not accepted.
    for (int visit = 0; visit < 2; ++visit) {
        fingers::tap(kAttack);
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP_FIND);
        show(SCENE_PVP_FIND);
    }
}

TEST_F(ArenaScreenTest, ASearchWithoutAResultIsRepeated) {
    show(SCENE_PVP_FIND);
    expectSearch();
    // An answer without a name books nothing: its gold of 0 must leave the 1000 untouched.
    find("", 0);
    EXPECT_EQ(g_my_player_info.gold, 1000);
    // The pause before the next search lies between 2.5 and 3.5 seconds: no request after the
    // first wait, one after the second.
    play(2.5);
    EXPECT_TRUE(asksNothing());
    play(1);
    expectSearch();
    find("Right", 1000);
    play(2);
    fingers::tap(kAttack);
    // The attack goes by way of the formation, which is told where it was called from; 7 is the
    // enemy id that `find` sends.
    EXPECT_EQ(formationState().previous_scene, SCENE_PVP_BATTLE);
    EXPECT_EQ(g_pvp_enemy_id, 7);
}

TEST_F(ArenaScreenTest, ASecondFingerDoesNothingDuringASearch) {
    for (const engine::Point second : {kAttack, kBack}) {
        // Set again in each round, because the rival found in the round before has replaced the
        // stored one.
        pvpState().rival = {.enemyId = 7, .name = "Stored", .formation = {1}};
        pvpState().rivalUntil = engine::wallSeconds() + 60;
        show(SCENE_PVP_FIND);
        // Both fingers are down before either is lifted, so the second button is already pressed
        // when the first one starts the search. Its release must then neither attack nor leave the
        // page.
        fingers::down(kNewRival, 0);
        fingers::down(second, 1);
        fingers::frame();
        fingers::up(kNewRival, 0);
        fingers::up(second, 1);
        play(0.1);
        expectSearch();
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP_FIND);
        find("Right", 1000);
        EXPECT_TRUE(sight::sees("Stored"))
            << "the stored rival must be shown until the search's animation covers him";
        play(2);
        EXPECT_TRUE(sight::sees("Right"));
    }
}

TEST_F(ArenaScreenTest, AnEmptyArenaIsNotReportedAsALostConnection) {
    show(SCENE_PVP_FIND);
    // Ten empty answers with 3.1 seconds after each make 31 seconds without a rival. Each wait is
    // long enough for the next automatic search, which the next round takes; the one still open at
    // the end is cancelled below.
    for (int i = 0; i < 10; ++i) {
        expectSearch();
        find("", 0);
        play(3.1);
    }
    EXPECT_FALSE(sight::sees(LocalizedText("ServerNoAnswer")));
    fingers::tap(kCancel);
    play(2);
    fingers::tap(kBack);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVP);
}

TEST_F(ArenaScreenTest, AShakeSearchesOnce) {
    pvpState().rival = {.enemyId = 7, .name = "Stored", .formation = {1}};
    pvpState().rivalUntil = engine::wallSeconds() + 60;
    show(SCENE_PVP_FIND);
    EXPECT_TRUE(sight::sees("Stored"));
    // Each axis counts by itself: 1.6 on two axes is no shake, although together they are stronger
    // than the single 1.7 below, which is one.
    engine::feedAccelerometer({1.6f, -1.6f, 1});
    EXPECT_TRUE(asksNothing());
    // Without gold a shake opens a box instead of searching. Five readings in a row must not stack
    // five boxes.
    g_my_player_info.gold = 0;
    for (int i = 0; i < 5; ++i)
        engine::feedAccelerometer({0, -1.7f, 1});
    EXPECT_EQ(sight::count<PopBox>(*director().runningScene()), 1);
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    // Lets the shake come to rest, so that the next reading can count as a new one.
    play(0.6);
    g_my_player_info.gold = 500;
    struct Chat : Layer {  // modal, but no box
        bool isModal() const override { return isVisible(); }
    };
    // An open modal layer must keep a shake from reaching the page beneath. Hiding it makes
    // isModal false, and shaking works again though the layer is still in the scene.
    const auto chat = create<Chat>();
    director().runningScene()->addChild(chat, 100);
    engine::feedAccelerometer({0, -1.7f, 1});
    EXPECT_TRUE(asksNothing());
    chat->setVisible(false);
    play(0.6);
    // Feeds one strong reading per 0.1 seconds; gaps that short belong to the same shake.
    const auto shake = [this](double seconds) {
        for (; seconds > 0; seconds -= 0.1) {
            engine::feedAccelerometer({0, -1.7f, 1});
            play(0.1);
        }
    };
    shake(0.5);
    expectSearch();
    find("Right", 1000);
    // Goes on shaking after the answer has come, when a new search would be possible again. After
    // 0.6 seconds of rest, a single short shake has to search.
    shake(4);
    EXPECT_TRUE(asksNothing()) << "one long shake must search only once";
    play(0.6);
    shake(0.1);
    expectSearch();
}

TEST_F(ArenaScreenTest, NoRecordBreaksTheArenasPages) {
    constexpr int kMost = std::numeric_limits<int>::max(), kLeast = std::numeric_limits<int>::min();
    constexpr std::uint32_t kAll = std::numeric_limits<std::uint32_t>::max();
    // Format marks, bytes that are not valid UTF-8, no name at all and a very long one, each
    // combined with the three numbers: twelve cases.
    const std::string names[] = {"%s%n{0}", "\xff\xfe\x80", "", std::string(10'000, 'W')};
    for (const std::string& name : names)
        for (const int number : {kMost, kLeast, 0}) {
            const auto count = static_cast<std::uint32_t>(number);
            // The formation's length follows from the number: 2147483647 % 7 gives 1 entry,
            // kLeast, which is 2147483648 as unsigned, gives 2, and 0 gives none. The entries name
            // card 1, so with two the same card stands twice.
            const AckPVPMatch rival{.enemyId = count,
                                    .name = name,
                                    .rank = kAll,
                                    .formation = std::vector<std::uint32_t>(count % 7, 1),
                                    .winRank = number,
                                    .loseRank = number,
                                    .cards = {{.id = 1, .configId = count, .star = kAll, .level = kAll}},
                                    .gold = count,
                                    .changeSeconds = count,
                                    .power = kAll};
            // An expired offer, so that no rival of the previous case is still on offer when the
            // page opens.
            pvpState().rivalUntil = 0;
            show(SCENE_PVP_FIND);
            answerPacked(e_command::ackPVPMatch, rival);
            play(2);
            show(SCENE_PVP_REVENGE);
            answerPacked(e_command::revengeMatch, rival);
            play(0.1);

            g_my_player_info.level = 30;  // the replies of the previous case have changed it
            show(SCENE_PVP);
            answer(e_command::ackSelfRankInfo, AckSelfRankInfo{.rank = number,
                                                               .score = number,
                                                               .swordItemId = number,
                                                               .swordCount = number,
                                                               .swordMax = number,
                                                               .refillPrice = number,
                                                               .matchGold = number,
                                                               .seasonGold = number,
                                                               .seasonSeconds = count});
            play(0.1);
            // The page shows a value one above the reply's: 2147483648 for kMost. 1LL makes the
            // sum 64 bits wide; as an int it would overflow.
            EXPECT_TRUE(sight::sees(std::to_string(number + 1LL)));

            // Clears the global record and binds the reference to it, so the lines below write
            // into what the pages read.
            BattleProgress& battle = g_battle_info = {};
            battle.kill_record.resize(1);
            battle.result = {.winner_id = count,
                             .new_cards = {{.id = 5, .configId = count, .star = kAll}, {}},
                             .new_equips = std::vector<EquipData>(20, {.id = 5, .configId = count}),
                             .battle_star = 255};
            battle.result.attr_update = {.exp = number, .gold = number, .power = number, .pvpScore = number};
            battle.result.item_update.items = {{.itemId = number, .count = number}, {.itemId = 125}};
            for (const SCENE_ID kind : {SCENE_PVP_BATTLE, SCENE_PVP_REVENGE}) {
                // The old values lie at the far end from the new ones, so the gain doesn't fit
                // into an int: from kLeast to kMost it is 4294967295, and from kLeast to 0 still
                // 2147483648.
                g_my_player_info.gold = g_my_player_info.pvpScore = number < 0 ? kMost : kLeast;
                formationState() = {.previous_scene = kind};
                battleState() = {};
                show(SCENE_PVP_BATTLE_OVER);
                show(SCENE_PVP_WIN);
            }
        }
}

TEST_F(ArenaScreenTest, AnAnswerCountsOnce) {
    show(SCENE_PVP_REVENGE);
    // Takes the request that the page sends on opening, so that `buy` later finds its own first.
    EXPECT_EQ(peer.receive().first, e_command::getRevengeTarget);
    answer(e_command::errorNo, ErrorNo{.code = 3});
    play(0.1);
    EXPECT_TRUE(sight::sees(LocalizedText("revenge_settled")));

    holdItems({{125, 0}});
    const engine::Point more{434, 60};
    // One purchase up to its request; the answer is left to the caller, who may refuse it, or send
    // it twice.
    const auto buy = [&] {
        fingers::tap(more);
        fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
        EXPECT_EQ(peer.receive().first, e_command::refillSwords);
    };
    buy();
    answer(e_command::errorNo, ErrorNo{.code = 3});
    play(0.1);
    EXPECT_TRUE(sight::sees(LocalizedText("PVPSowrdBuyError")));
    EXPECT_EQ(peer.receive().first, e_command::getOwnRank) << "swords are drawn anew";
    answer(e_command::ackSelfRankInfo, AckSelfRankInfo());
    // Closes the box with the error, which would otherwise lie over the button that `buy` taps.
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    buy();
    // The second, equal answer belongs to no request, so it must not open a second box.
    for (int i = 0; i < 2; ++i)
        answer(e_command::ackFillPvpSword, AckFillPvpSword{.result = 1});
    play(0.1);
    EXPECT_EQ(sight::count<PopBox>(*director().runningScene()), 1);
}

// --- rewards

TEST_F(ArenaScreenTest, NoRewardBreaksItsBox) {
    constexpr int kMost = std::numeric_limits<int>::max(), kLeast = std::numeric_limits<int>::min();
    show(SCENE_HOME);
    g_my_player_info.gold = g_my_player_info.gems = -5;
    const auto season = create<PVPSeasonRewardBox>(RwardBoxType::pvp);
    // Ids that no item should have, one item listed twice, and the largest amounts: ~0u is
    // 4294967295, more than an int holds.
    season->setAckReceiveSeasonAward({.itemIds = {kLeast, 987654, 40, 40}, .gold = ~0u, .gems = kMost});
    const auto offer = create<PVPSeasonRewardBox>(RwardBoxType::pvp);
    offer->setTenTimesAward({{kLeast, 5, kMost}, {987654, 4, kLeast}, {0, 2, 0}, {1, 99, 1}, {0, 1, kLeast}},
                            false, {});
    // The boxes are opened one after the other. A drag across the list must leave the box open;
    // the close button then removes it from its parent.
    for (const auto& box : {season, offer}) {
        director().runningScene()->addChild(box, 10000);
        play(1);
        fingers::drag(engine::Point{300, 500}, engine::Point{300, 900});
        EXPECT_TRUE(box->parent());
        fingers::tap(engine::Point{562, 906});  // the box's close button
        play(0.1);
        EXPECT_FALSE(box->parent());
    }
}

TEST_F(ArenaScreenTest, AClaimedRewardIsBookedOnceWhateverIsTapped) {
    show(SCENE_HOME);
    int claims = 0;
    const auto box = create<PVPSeasonRewardBox>(RwardBoxType::pvp);
    box->setTenTimesAward({{0, 3, 100}, {0, 3, 200}, {5, 2, 1}, {5, 2, 4}}, true, [&claims] { ++claims; });
    director().runningScene()->addChild(box, 10000);
    play(1);
    EXPECT_TRUE(sight::sees("200"));
    EXPECT_FALSE(sight::sees("4"));
    // The second tap falls outside the button while the claim is still unanswered. It must neither
    // claim again nor keep the answer from being booked.
    fingers::tap(*sight::button("Take it"));
    fingers::tap(engine::Point{20, 20});
    answer(e_command::tokenFreeLottery10TimesReward,
           TokenFreeLottery10TimesReward{.gold = 1200, .items = {{.itemId = 5, .count = 3}}});
    play(0.1);
    EXPECT_EQ(claims, 1);
    // The reply holds totals, not gains: the fixture's 1000 gold become 1200, not 2200.
    EXPECT_EQ(g_my_player_info.gold, 1200);
    EXPECT_EQ(my_item_data_manager.GetByID(5)->count, 3);
    EXPECT_FALSE(box->parent());
}

}  // namespace
