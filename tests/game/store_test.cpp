// Purchases in the store: room, power, goods for honor and VIP gifts. Some fail for lack of money or room,
// and during others the connection is lost.
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/BagRoom.h"
#include "engine/base/clock.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"
#include "share/include/VIPConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

// The tests play the game client against a test server: they bring in a player, open a page, touch
// fixed points or labelled buttons, and run frames until a result shows. Then they compare
// g_my_player_info with the expected amounts, and often log in again to see whether the server
// kept the same. The player in `server.world()` and g_my_player_info are separate copies, so a
// change made to one reaches the other through an answer or a new login. The helpers that open a
// page end by dropping the requests recorded so far, so that later counts cover what the test does
// there.
constexpr engine::Point kFirstRow{320, 650}, kSecondRow{320, 370}, kLastRow{320, 338};
constexpr engine::Point kFirstOffer{231, 620}, kNewOffers{77, 410};

class StoreTest : public GameTest {
protected:
    // Opens the home page with these possessions, after `change` has changed the player on the server.
    void comeHomeAs(const Possessions& his, const std::function<void(MyPlayerInfo&)>& change) {
        comeHomeWith(his);
        // `comeHomeWith` must run first, since the id looked up here belongs to the player it
        // brings in. The change touches the server's copy alone, and the new login below carries
        // it to the client.
        change(server.world()->find(g_my_player_info.playerId)->info);
        quit();
        comeHome();
    }
    void openStore(int tab) {
        // The tab lies in state shared with the page, so it is set before the jump.
        storeState().tabType = tab;
        JumpScene(SCENE_STORE);
        ASSERT_TRUE(untilScene(SCENE_STORE));
        play();
        // For other tabs this holds at once. The honor store's offers come from the server, and
        // `offer()` would throw while the list is empty.
        ASSERT_TRUE(until([tab] { return tab != STORE_TAB_HONOR || !honorStoreState().items.empty(); }));
        play();
        server.takeRequests();
    }
    void openVip() {
        JumpScene(SCENE_VIP);
        ASSERT_TRUE(untilScene(SCENE_VIP));
        ASSERT_TRUE(until([] { return button(LocalizedText("vip_gift_buy")) != nullptr; }));
        play();
        server.takeRequests();
    }
    static void play(int frames = 40) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void touch(engine::Point place) {
        engine::advanceClock(0.4);  // after an answer, touches are ignored for a moment
        fingers::tap(place);
        play(5);
    }
    // Looks for a label with exactly this text whose centre is less than 140 from the row's
    // height. Two rows can show the same price, so the text alone wouldn't tell them apart. The
    // rows at 650 and 370 get the bands 510 to 790 and 230 to 510, which don't overlap.
    static bool seesBeside(engine::Point row, const std::string& text) {
        bool found = false;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            found = found ||
                    (label && label->text() == text && std::abs(fingers::centreOf(node).y - row.y) < 140);
        });
        return found;
    }
    // Reads the shared list anew at each call, so a condition that waits on it sees the offers
    // change.
    static const RandStoreItem& offer() { return honorStoreState().items.at(0); }
};

TEST_F(StoreTest, EveryPriceShownIsThePricePaid) {
    // The purchases below take 20 + 30 + 20 + 40 = 110 gems and the price of one larger bag. What
    // is left of the 165 must not pay for a second larger bag.
    comeHomeAs({.gems = 165, .cards = {{153048, 30}}, .teamSize = 1}, [](MyPlayerInfo& info) {
        info.power = 3;
        info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        info.cardBagSize = 50 + 8 + 5;  // places at the start, for levels, and bought
    });
    // Buys from this row and checks that the price on its label is also what leaves the purse. It
    // first waits for the label, because the price in a row can rise after a purchase.
    const auto buyFor = [](engine::Point row, int price) {
        const int gems = g_my_player_info.gems;
        ASSERT_TRUE(until([&] { return seesBeside(row, formatText("%d gems", price)); })) << price;
        touch(row);
        tap(LocalizedText("alertview_confirm"));
        ASSERT_TRUE(until([gems] { return g_my_player_info.gems != gems; }));
        EXPECT_EQ(gems - g_my_player_info.gems, price);
        play(150);  // until the toast has gone
    };
    openStore(STORE_TAB_ITEMS);
    // The last row lies below the visible part of the list, so the list is pulled up before
    // kLastRow is touched.
    fingers::drag({320, 300}, {320, 740});
    play(60);
    buyFor(kLastRow, 20);
    buyFor(kLastRow, 30);
    // Opening the store again brings the list back to its start, where kFirstRow and kSecondRow
    // are valid.
    openStore(STORE_TAB_ITEMS);
    const int room = g_my_player_info.cardBagSize;
    // The price is worked out before the purchase, since afterwards `priceOfCardRoom` may give
    // that of the next one.
    buyFor(kFirstRow, priceOfCardRoom());
    EXPECT_EQ(g_my_player_info.cardBagSize, room + 5);
    // One purchase adds 60 power: 3 becomes 63. The second would lead to 123, but power stops at
    // 120.
    buyFor(kSecondRow, 20);
    EXPECT_GE(g_my_player_info.power, 63);
    buyFor(kSecondRow, 40);
    EXPECT_EQ(g_my_player_info.power, 120);
    // With full power, the row refuses instead of asking for a confirmation.
    touch(kSecondRow);
    confirm("buy_power_refuse_info");
    touch(kFirstRow);
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("lottery_token_is_not_enough")); }));
    // This one request is the purchase made above. The attempt without enough gems must not reach
    // the server.
    EXPECT_EQ(sent(e_command::buyCardBag), 1);
    tap(LocalizedText("goToBuy"));
    ASSERT_TRUE(untilScene(SCENE_RECHARGE));
    // This is a copy, because the new login fills g_my_player_info again.
    const MyPlayerInfo now = g_my_player_info;
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gems, now.gems);
    EXPECT_EQ(g_my_player_info.cardBagSize, now.cardBagSize);
}

TEST_F(StoreTest, TheHonorStoreSellsAnOfferOnceAndBringsNewOnes) {
    comeHomeAs({.gold = 100'000, .gems = 50, .cards = {{153048, 30}}, .teamSize = 1},
               [](MyPlayerInfo& info) { info.honor = 50'000; });
    openStore(STORE_TAB_HONOR);
    ASSERT_EQ(honorStoreState().items.size(), 6u);
    // An offer may cost gold or honor. The sum falls by the price in both cases, so the test
    // needn't know which it is.
    const auto purse = [] { return g_my_player_info.gold + g_my_player_info.honor; };
    // The offer may likewise be a card, a piece of equipment or an item, so all three bags are
    // counted together.
    const auto things = [] {
        return my_card_data_manager.size() + my_equip_data_manager.size() + my_item_data_manager.size();
    };
    const int before = purse();
    const std::size_t owned = things();
    touch(kFirstOffer);
    tap("Buy");
    ASSERT_TRUE(until([] { return offer().soldOut != 0; }));
    EXPECT_EQ(purse(), before - offer().price);
    EXPECT_EQ(things(), owned + 1);
    // An offer that is sold out still opens its box, but without the button to buy it.
    touch(kFirstOffer);
    EXPECT_FALSE(button("Buy"));
    tap("Not now");

    // The slot tells offers apart: a different slot in first place means that new offers have
    // arrived.
    const int sold = offer().slot;
    touch(kNewOffers);
    tap("Change them");
    ASSERT_TRUE(until([sold] { return offer().slot != sold; }));
    // The first change costs 20 of the 50 gems.
    EXPECT_EQ(g_my_player_info.gems, 30);
    touch(kNewOffers);  // the second change costs more than is left
    ASSERT_TRUE(until([] { return sees(LocalizedText("RefreshStoreTokenNotEnough")); }));
    tap(LocalizedText("goToBuy"));
    ASSERT_TRUE(untilScene(SCENE_RECHARGE));
    EXPECT_EQ(sent(e_command::refreshHonorStore), 1);
    const int left = purse(), first = offer().slot;
    quit();
    comeHome();
    // The new login must bring neither the money nor the old offers back.
    EXPECT_EQ(purse(), left);
    EXPECT_EQ(things(), owned + 1);
    openStore(STORE_TAB_HONOR);
    EXPECT_EQ(offer().slot, first);
}

TEST_F(StoreTest, APurchaseWhoseAnswerIsLostIsSentOnce) {
    comeHomeAs({.gold = 100'000, .gems = 500, .cards = {{153048, 30}}, .teamSize = 1},
               [](MyPlayerInfo& info) { info.honor = 50'000, info.vipExp = 100; });
    openStore(STORE_TAB_HONOR);
    const int before = g_my_player_info.gold + g_my_player_info.honor, price = offer().price;
    // The mishap is set up before the touch, so that it strikes the request which the touch
    // causes.
    server.befall(Mishap::hangUp, e_command::buyHonorItem);
    touch(kFirstOffer);
    tap("Buy");
    ASSERT_TRUE(until([] { return offer().soldOut != 0; }));  // the new login has told the client
    EXPECT_EQ(g_my_player_info.gold + g_my_player_info.honor, before - price);
    EXPECT_EQ(sent(e_command::buyHonorItem), 1);

    openStore(STORE_TAB_ITEMS);
    // Both values are taken before the purchase, because the bag and the price of the next
    // enlargement change with it.
    const int room = g_my_player_info.cardBagSize, roomPrice = priceOfCardRoom();
    server.befall(Mishap::hangUp, e_command::buyCardBag);
    touch(kFirstRow);
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("buy_bag_success")); }));
    EXPECT_EQ(g_my_player_info.cardBagSize, room + 5);
    EXPECT_EQ(g_my_player_info.gems, 500 - roomPrice);
    EXPECT_EQ(sent(e_command::buyCardBag), 1);
    ASSERT_TRUE(until([] { return sees(formatText("%d gems", priceOfCardRoom())); }))
        << "the row must show the next purchase's price";

    openVip();
    server.befall(Mishap::hangUp, e_command::buyVipGift);
    tapFirst(LocalizedText("vip_gift_buy"));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("vip_gift_already_buy")); }));
    // The gift costs 50 gems: 500 - 50 - roomPrice. The offer bought in the honor store took no
    // gems.
    EXPECT_EQ(g_my_player_info.gems, 450 - roomPrice);
    EXPECT_EQ(sent(e_command::buyVipGift), 1);
}

TEST_F(StoreTest, AVipGiftIsBoughtOnceAtItsLevel) {
    comeHomeAs({.gold = 7, .gems = 70, .cards = {{153048, 30}}, .teamSize = 1},
               [](MyPlayerInfo& info) { info.vipExp = 300; });
    const S_VipGift gift = *VIPConfig::GetInstance()->GetVipGift(1);
    // Changes the bag on the server alone. The client still believes in its old room and sends the
    // purchase, so the refusal tested here is the server's.
    const auto setRoom = [this](int cards) {
        server.world()->find(g_my_player_info.playerId)->info.cardBagSize = cards;
    };
    openVip();
    // The player's one card fills a bag of this size, and the gift brings another card.
    setRoom(1);
    tapFirst(LocalizedText("vip_gift_buy"));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sight::seesFilled(LocalizedText("buy_gift_failed_4")); }));
    tap(LocalizedText("alertview_cancel"));
    EXPECT_EQ(g_my_player_info.gems, 70);
    setRoom(10);
    tapFirst(LocalizedText("vip_gift_buy"));
    tap(LocalizedText("alertview_confirm"));
    confirm("PurchaseSuccess");
    EXPECT_EQ(g_my_player_info.gold, 7 + gift.give_gold);
    EXPECT_EQ(g_my_player_info.gems, 70 - gift.need_token);
    EXPECT_EQ(my_card_data_manager.size(), 2u);
    fingers::drag({320, 300}, {320, 740});
    play(60);
    // The player has reached the level of the second gift, but lacks the gems for it.
    tapFirst(LocalizedText("vip_gift_buy"));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("lottery_token_is_not_enough")); }));
    tap(LocalizedText("alertview_cancel"));
    {
        // The gems are set on both sides, so that they agree without a new login. The bags shrink
        // on the server alone, and the client has to learn of it from the refusal. The block ends
        // the use of the world before the game goes on.
        const auto world = server.world();
        MyPlayerInfo& info = world->find(g_my_player_info.playerId)->info;
        info.gems = g_my_player_info.gems = 1000;
        info.cardBagSize = info.equipBagSize = 0;
    }
    tapFirst(LocalizedText("vip_gift_buy"));  // this gift contains a bow, and both bags are full
    tap(LocalizedText("alertview_confirm"));
    tap("Larger bag");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.equipBagSize > 0; }));
    // The button must enlarge the bag that the bow needs, and leave the card bag as it is.
    EXPECT_EQ(g_my_player_info.cardBagSize, 0);
    quit();
    comeHome();
    // Enlarging the bag doesn't complete the purchase, so no card of the second gift has arrived.
    EXPECT_EQ(my_card_data_manager.size(), 2u);
    openVip();
    EXPECT_TRUE(sees(LocalizedText("vip_gift_already_buy")));
}

TEST_F(StoreTest, NothingIsBoughtForAFullBag) {
    // One card and one piece of equipment fill bags of size 1. The honor is ample, so a refusal
    // can't come from lack of money.
    comeHomeAs({.cards = {{153048, 30}}, .equips = {{13}}, .teamSize = 1}, [](MyPlayerInfo& info) {
        info.honor = 50'000;
        info.cardBagSize = info.equipBagSize = 1;
    });
    // The first entry names std::tuple, which gives the list its type, so the second can do
    // without the name.
    for (const auto& [kind, id, refusal] :
         {std::tuple(0, 121014, "battle_menu_bag_is_full"), {3, 13, "battle_equip_bag_is_full"}}) {
        // The offers are normally mixed, so the server is given a fixed answer with a single offer
        // of the kind under test.
        server.answer(
            e_command::getHonorStore, e_command::myRandStoreItems,
            MyRandStoreItems{
                .items = {{.slot = 1, .goodsKind = kind, .configId = id, .priceKind = 2, .price = 400}},
                .value2 = 600});
        openStore(STORE_TAB_HONOR);
        touch(kFirstOffer);
        tap("Buy");
        ASSERT_TRUE(until([&] { return sight::seesFilled(LocalizedText(refusal)); }));
    }
    EXPECT_EQ(sent(e_command::buyHonorItem), 0);
}

TEST_F(StoreTest, GemsRaiseTheVipLevelAndBackStillLeadsHome) {
    comeHomeWith({.gems = 10});
    openVip();
    EXPECT_FALSE(VIPConfig::GetInstance()->GetLevel(g_my_player_info.vipExp));
    tap("Get gems");
    ASSERT_TRUE(untilScene(SCENE_RECHARGE));
    play(60);
    touch({250, 600 - 127});
    confirm("PurchaseSuccess");
    EXPECT_EQ(VIPConfig::GetInstance()->GetLevel(g_my_player_info.vipExp), 1);
    GameSceneManager::SharedGameSceneManager()->BackToLastScene();
    ASSERT_TRUE(untilScene(SCENE_VIP));
    // The visit to the recharge page must not replace the scene that the VIP page goes back to, or
    // "back" would lead in a circle between the two.
    EXPECT_EQ(vipState().m_vipLastScene, SCENE_HOME);
}

}  // namespace
