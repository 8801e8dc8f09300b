// Heroes and gear are drawn, also in the tavern: free, one, ten, without enough money, with a full bag.
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/PopBox.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

constexpr engine::Point kTenMore{528, 68};

class DrawsTest : public GameTest {
protected:
    // Changes the player on the server and in the client.
    void setPlayer(const std::function<void(MyPlayerInfo&)>& change) {
        change(server.world()->find(g_my_player_info.playerId)->info);
        change(g_my_player_info);
    }
    static void open(SCENE_ID page) {
        JumpScene(page);
        ASSERT_TRUE(untilScene(page));
        frame();
    }
    void draw(const char* button) {
        tap(button);
        ASSERT_TRUE(untilScene(SCENE_LOTTERY_ANIMATION));
        ASSERT_TRUE(until([] { return !drawn().empty(); }));
        ASSERT_TRUE(playUntilScene(SCENE_LOTTERY_RESULT));
        frame();
    }
    // Ids of the cards and gear of the last draw.
    static std::vector<std::uint32_t> drawn() {
        std::vector<std::uint32_t> ids;
        for (const CardData& card : drawState().m_new_cards)
            ids.push_back(card.id);
        for (const EquipData& equip : drawState().m_new_equips)
            ids.push_back(equip.id);
        return ids;
    }
    int sentDraws() {
        server.settle();
        return static_cast<int>(
            std::ranges::count(server.takeRequests(), e_command::drawLottery, &Message::command));
    }
};

TEST_F(DrawsTest, AFreeHeroThenTenForFriendPoints) {
    comeHomeWith({.level = 40, .cards = {{153048, 30}}, .teamSize = 1});
    setPlayer([](MyPlayerInfo& info) { info.friendPoints = 2'100; });
    ASSERT_TRUE(until([] { return storeState().isFriendDrawFree(); }));
    open(SCENE_LOTTERY_FRIEND);
    draw("Draw free");
    EXPECT_EQ(drawn().size(), 1u);
    EXPECT_EQ(g_my_player_info.friendPoints, 2'100);
    // The server then sends the time until the next free draw.
    ASSERT_TRUE(until([] { return storeState().friendFreeCount.seconds() > 0; }));

    open(SCENE_LOTTERY_FRIEND);
    draw("Draw ten");
    EXPECT_EQ(drawn().size(), 10u);
    EXPECT_EQ(g_my_player_info.friendPoints, 100);
    EXPECT_EQ(my_card_data_manager.size(), 12u);

    sentDraws();
    fingers::tap(kTenMore);  // too few friend points
    confirm("lottery_friend_point_is_not_enough");
    EXPECT_EQ(sentDraws(), 0);
    const auto heroes = drawn();
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.friendPoints, 100);
    for (const std::uint32_t id : heroes)
        EXPECT_TRUE(my_card_data_manager.GetByID(id)) << id;
}

// Drawing ten heroes for gems brings a stamp. Three stamps open the chest.
TEST_F(DrawsTest, TenHeroesForGemsBringAStamp) {
    comeHomeWith({.level = 40, .gems = 5'500, .cards = {{153048, 30}}, .teamSize = 1});
    setPlayer([](MyPlayerInfo& info) { info.cardBagSize = 60; });
    ASSERT_TRUE(until([] { return storeState().isGemDrawFree(); }));
    open(SCENE_LOTTERY_GEM);
    draw("Draw free");
    EXPECT_EQ(g_my_player_info.gems, 5'500);
    for (int stamps = 1; stamps <= 3; ++stamps) {
        open(SCENE_LOTTERY_GEM);
        draw("Draw ten");
        EXPECT_EQ(g_my_player_info.gems, 5'500 - 1'800 * stamps);
    }
    open(SCENE_LOTTERY_GEM);
    ASSERT_TRUE(until([] { return sees("3/3"); }));
    tap("Draw ten");  // too few gems: a box offers more
    tap(LocalizedText("alertview_cancel"));
    tap("Look");
    tap("Take it");
    ASSERT_TRUE(until([] { return sees("0/3"); }));
    EXPECT_EQ(g_my_player_info.gold, 50'000);
    EXPECT_EQ(g_my_player_info.gems, 200);
    const std::size_t cards = my_card_data_manager.size();
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gold, 50'000);
    EXPECT_EQ(my_card_data_manager.size(), cards);
}

// The hero drawn is one of the guests. For gems, the tavern gets other guests at once.
TEST_F(DrawsTest, ADrawInTheTavernBringsOneOfItsGuests) {
    comeHomeWith({.level = 40, .gems = 350, .cards = {{153048, 30}}, .teamSize = 1});
    open(SCENE_PUB_ACTIVITY);
    ASSERT_EQ(g_lotteryPool.pool_items.size(), 5u);
    tap("Draw one");
    ASSERT_TRUE(until([] { return drawn().size() == 1; }));
    ASSERT_TRUE(playUntilScene(SCENE_LOTTERY_RESULT));
    const std::uint32_t guest = drawState().m_new_cards[0].configId + 10'000;
    EXPECT_TRUE(std::ranges::count(g_lotteryPool.pool_items, guest, &pool_one_item::cardValue));
    const auto price = static_cast<int>(g_lotteryPool.value5);
    EXPECT_EQ(g_my_player_info.gems, 350 - price);

    open(SCENE_PUB_ACTIVITY);
    const std::uint32_t pool = g_lotteryPool.value1;
    const int left = g_my_player_info.gems - static_cast<int>(g_lotteryPool.value3);
    look();
    const engine::Point now = fingers::centreOf(*button("Now"));
    for (int i = 0; i < 2; ++i)  // a double tap must not pay twice
        fingers::tap(now);
    ASSERT_TRUE(until([pool] { return g_lotteryPool.value1 != pool; }));
    fingers::tap(now);
    server.settle();
    frame();
    EXPECT_EQ(g_my_player_info.gems, left);
    tap("Draw one");  // too few gems now
    EXPECT_TRUE(until([] { return sees(LocalizedText("lottery_token_is_not_enough")); }));
}

// Midnight changes the guests too. This change must not be taken for the result of the player's order, which
// was lost.
TEST_F(DrawsTest, AnOrderOfNewGuestsThatWasLostIsReportedAsLost) {
    comeHomeWith({.level = 40, .gems = 350, .cards = {{153048, 30}}, .teamSize = 1});
    open(SCENE_PUB_ACTIVITY);
    const std::uint32_t pool = g_lotteryPool.number();
    server.befall(Mishap::unheard, e_command::changeLotteryPool);
    tap("Now");
    engine::advanceClock(86'400);
    EXPECT_TRUE(until([] { return sees(LocalizedText("order_lost")); }));
    EXPECT_NE(g_lotteryPool.number(), pool);
    EXPECT_EQ(g_my_player_info.gems, 350);
}

// The price has stopped rising, and a gift of as many gems arrives meanwhile: neither shows that he has paid.
TEST_F(DrawsTest, PaidGuestsWhoseAnswerWasLostAreReportedAsDoneInSpiteOfAGift) {
    comeHomeWith({.level = 40, .gems = 5000, .cards = {{153048, 30}}, .teamSize = 1});
    open(SCENE_PUB_ACTIVITY);
    for (std::uint32_t price = 0; price != g_lotteryPool.changePrice();) {
        price = g_lotteryPool.changePrice();
        const std::uint32_t pool = g_lotteryPool.number();
        tap("Now");
        ASSERT_TRUE(until([pool] { return g_lotteryPool.number() != pool; }));
    }
    server.world()->find(g_my_player_info.playerId)->info.gems +=
        static_cast<int>(g_lotteryPool.changePrice());
    server.befall(Mishap::hangUp, e_command::changeLotteryPool);
    tap("Now");
    EXPECT_TRUE(until([] { return sees(LocalizedText("order_done")); }));
}

TEST_F(DrawsTest, AFullBagStopsADrawUntilThereIsRoom) {
    comeHomeWith({.level = 40,
                  .gold = 25'000,
                  .gems = 5'000,
                  .cards = {{153048, 30}},
                  .equips = {{11}, {11}},
                  .teamSize = 1});
    setPlayer([](MyPlayerInfo& info) { info.equipBagSize = 2; });
    open(SCENE_LOTTERY_GOLD);
    sentDraws();
    tap("Draw ten");
    confirm("lottery_gold_is_not_enough");
    tap("Draw one");
    ASSERT_TRUE(until([] { return sight::seesFilled(LocalizedText("battle_equip_bag_is_full")); }));
    EXPECT_EQ(sentDraws(), 0);
    // If the client doesn't know that the bag is full, the server refuses, and the player is told why.
    g_my_player_info.equipBagSize = 60;
    open(SCENE_HOME);
    open(SCENE_LOTTERY_GOLD);
    tap("Draw one");
    ASSERT_TRUE(until([] { return sight::seesFilled(LocalizedText("battle_equip_bag_is_full")); }));
    tap(LocalizedText("alertview_cancel"));
    EXPECT_EQ(g_my_player_info.gold, 25'000);
    setPlayer([](MyPlayerInfo& info) { info.equipBagSize = 3; });
    draw("Draw one");
    EXPECT_EQ(g_my_player_info.gold, 15'000);
    EXPECT_EQ(my_equip_data_manager.size(), 3u);

    setPlayer([](MyPlayerInfo& info) { info.equipBagSize = 60; });
    open(SCENE_LOTTERY_GOLD);
    server.answer(e_command::drawLottery, e_command::lotteryResponse, LotteryResponse());
    tap("Draw one");
    ASSERT_TRUE(untilScene(SCENE_LOTTERY_ANIMATION));
    ASSERT_TRUE(untilScene(SCENE_LOTTERY_GOLD));
    for (int i = 0; i < 30; ++i)
        frame();
    EXPECT_TRUE(isBoxOpen() && sees(LocalizedText("failed")))
        << "a refusal without a known reason is shown in a box";
}

TEST_F(DrawsTest, ADrawWhoseAnswerIsLostIsPaidOnce) {
    comeHomeWith({.level = 40, .gold = 300'000, .cards = {{153048, 30}}, .teamSize = 1});
    open(SCENE_LOTTERY_GOLD);
    sentDraws();
    server.befall(Mishap::hangUp, e_command::drawLottery);
    tap("Draw ten");
    ASSERT_TRUE(untilScene(SCENE_LOTTERY_RESULT));
    EXPECT_EQ(drawn().size(), 10u);  // shown although the answer was lost
    EXPECT_EQ(g_my_player_info.gold, 200'000);
    EXPECT_EQ(my_equip_data_manager.size(), 10u);
    EXPECT_EQ(sentDraws(), 1);
    // "Back" must skip the animation's page, and nothing may be drawn again.
    GameSceneManager::SharedGameSceneManager()->BackToLastScene();
    ASSERT_TRUE(untilScene(SCENE_LOTTERY_GOLD));
    EXPECT_EQ(sentDraws(), 0);
}

}  // namespace
