// The store and the VIP page, with any reply that the server may send.
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/RowList.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"

namespace {

// Opens the store and the VIP page, taps through them and plays the server's part with prepared
// replies. The tab is chosen through global state before the page opens, and the player's level,
// gems and VIP points are read from the global player record. The tests compare what a page shows
// with these values and check that refusals or replaced offers change nothing they shouldn't. The
// point below lies on the first offer of the honor store.
constexpr engine::Point kFirstOffer{231, 620};

class StoreScreensTest : public ScreenTest {
protected:
    // The tab has to be set first, since the page opens on the one stored there.
    void openStore(int tab) {
        storeState().tabType = tab;
        show(SCENE_STORE);
    }
    static void tap(engine::Point place) {
        fingers::tap(place);
        play(0.3);
    }
    // Two offers, the second with numbers unlike those of the first. The 309 is a time in seconds
    // that the page shows as minutes and seconds: 5 * 60 + 9, hence "05" and "09" in the test of
    // refusals.
    static MyRandStoreItems goods(int price) {
        return {.items = {{.slot = 7, .goodsKind = 0, .configId = 153048, .priceKind = 2, .price = price},
                          {.slot = 8, .goodsKind = 1, .configId = 999'999, .priceKind = 9, .price = 5}},
                .value2 = 309};
    }
};

TEST_F(StoreScreensTest, GearOpensWithItsLevel) {
    for (const auto& [level, opens] : {std::pair(27, false), std::pair(28, true)}) {
        openStore(STORE_TAB_CARDS);
        // Set after the page was opened, so the level has to be checked at the tap. 27 is refused
        // with a message, 28 opens the tab.
        g_my_player_info.level = level;
        fingers::tap(*sight::button("Gear"));
        play(0.3);
        EXPECT_EQ(storeState().tabType == STORE_TAB_EQUIPS, opens) << level;
        EXPECT_EQ(sight::sees(LocalizedText("EquipmentLevelLimit")), !opens) << level;
    }
}

TEST_F(StoreScreensTest, ADrawCostsWhatItsBannerSays) {
    g_lotteryPool = {.value3 = 100, .value5 = 250};
    for (const auto& [tab, banners] : {std::pair(STORE_TAB_CARDS, 3), std::pair(STORE_TAB_EQUIPS, 2)})
        for (int banner = 0; banner < banners; ++banner) {
            // The store is opened anew for each banner, so a box left by the last draw can't cover
            // the next one.
            openStore(tab);
            engine::Node& row = *sight::find<RowList>()->table()->cellAtIndex(banner);
            std::string price;
            // Reads the price from the banner itself: the label that starts with a digit and
            // contains a space, cut at that space. A label such as "100 gems" would give "100". An
            // empty label is passed over, since its first character is then the null character.
            sight::visit(row, [&price](engine::Node& node) {
                const auto* const label = dynamic_cast<engine::Label*>(&node);
                if (label && std::isdigit(label->text()[0]) && label->text().find(' ') != std::string::npos)
                    price = label->text().substr(0, label->text().find(' '));
            });
            // Near the row's top edge: of the third row, little more is visible.
            tap(row.toWorld(engine::Point{320, 265}));
            play(0.5);
            EXPECT_TRUE(sight::sees(price)) << price;
        }
}

TEST_F(StoreScreensTest, ARefusalOfTheHonorStoreSaysWhy) {
    openStore(STORE_TAB_HONOR);
    answer(e_command::myRandStoreItems, goods(300));
    play(0.2);
    EXPECT_TRUE(sight::sees("05"));
    EXPECT_TRUE(sight::sees("09"));
    const MyPlayerInfo before = g_my_player_info;
    // Each round buys the same offer and is refused for another reason. The message has to be
    // closed at the end, or it would cover the offer in the next round.
    for (const auto& [result, text] :
         {std::pair(1, "BuyHonorStoreErrNoGoods"), std::pair(3, "BuyHonorStoreErrGold"),
          std::pair(5, "BuyHonorStoreErrHonor"), std::pair(7, "BuyHonorStoreErrAlreadyBuy")}) {
        tap(kFirstOffer);
        fingers::tap(*sight::button("Buy"));
        play(0.1);
        answer(e_command::buyRandStoreItemResult, BuyRandStoreItemResult{.result = result});
        play(0.1);
        // Stops the test if the message is missing, because the next step uses the button of that
        // box without a check.
        ASSERT_TRUE(sight::sees(LocalizedText(text))) << result;
        fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
        play(0.1);
    }
    EXPECT_EQ(g_my_player_info.gems, before.gems);
    EXPECT_EQ(honorStoreState().items.size(), 2u);
}

TEST_F(StoreScreensTest, ReplacedOffersCannotBeBought) {
    openStore(STORE_TAB_HONOR);
    answer(e_command::myRandStoreItems, goods(300));
    play(0.2);
    tap(kFirstOffer);
    // An identical list leaves the open box alone. The later one has another price, so the box
    // must close: it would offer the goods for 300 when they now cost 900.
    askAndAnswer(e_command::getHonorStore, e_command::myRandStoreItems, goods(300));  // the same offers again
    play(0.2);
    ASSERT_TRUE(sight::button("Buy"));
    askAndAnswer(e_command::getHonorStore, e_command::myRandStoreItems, goods(900));
    play(0.2);
    EXPECT_FALSE(sight::button("Buy"));
    EXPECT_TRUE(sight::sees("900"));
}

// The body of `getPowerBuyCount` consists of two numbers of four bytes.
TEST_F(StoreScreensTest, TheRequestForPowerPurchasesIsComplete) {
    openStore(STORE_TAB_ITEMS);
    send(e_command::getMails);  // marks the end of the requests sent so far
    std::size_t size = 0;
    // Reads up to the marker. An empty command ends the loop too, so it can't run on when nothing
    // is left to receive.
    for (auto asked = peer.receive(); asked.first != e_command::getMails && asked.first != e_command{};
         asked = peer.receive())
        if (asked.first == e_command::getPowerBuyCount)
            size = asked.second.size();
    // The size stays 0 if the request was never sent, so this also proves that it was.
    EXPECT_EQ(size, 8u);
}

TEST_F(StoreScreensTest, APaymentBringsItsPointsToTheVipPage) {
    g_my_player_info.vipExp = 10;
    show(SCENE_VIP);
    // VIP 1 needs 60 points: 10 are there and 50 are missing. With 70 points, the next goal is VIP
    // 2 at 300, which leaves 230.
    EXPECT_TRUE(sight::sees("50 more points to VIP 1"));
    g_my_player_info.vipExp = 70;
    answer(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_60", .newGems = 60});
    play(0.1);
    EXPECT_TRUE(sight::sees("230 more points to VIP 2"));
}

TEST_F(StoreScreensTest, VipGiftsWaitForTheServersAnswer) {
    const std::string buy = LocalizedText("vip_gift_buy");
    show(SCENE_VIP);
    // Until the server has told which gifts were bought, none may be offered.
    EXPECT_FALSE(sight::button(buy));
    // The first gift is already bought, so the button for buying can belong only to the second,
    // whose level 99 is out of the player's reach.
    answer(e_command::myVipGiftInfo,
           my_vip_gift_info{.gifts = {{.vipLevel = 1, .bought = 1}, {.vipLevel = 99}}});
    play(0.1);
    EXPECT_TRUE(sight::sees(LocalizedText("vip_gift_already_buy")));
    ASSERT_TRUE(sight::button(buy));
    // The player has not reached this gift's VIP level.
    sight::button(buy)->sendEvents(engine::ButtonEvent::upInside);
    play(0.1);
    // The test sends no reply after the press, so the client itself refuses.
    EXPECT_TRUE(sight::sees(LocalizedText("buy_gift_failed_1")));
}

}  // namespace
