// Gems and the month card are bought.
#include "Classes/core/state/StoreState.h"
#include "Classes/screens/store/ChargeMenuLayer.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"

namespace {

class RechargeTest : public GameTest {
protected:
    void open() {
        JumpScene(SCENE_RECHARGE);
        for (int i = 0; i < 60; ++i)
            frame();
    }
    static int gifts() {
        int count = -1;
        sight::visit(*sight::find<ChargeMenuLayer>(), [&count](engine::Node& node) {
            if (const auto* const badge = dynamic_cast<CountBadge*>(&node))
                count = badge->count();
        });
        return count;
    }
    static void touchRow(int row) { fingers::tap(engine::Point{250, 600.0f - 127 * row}); }
};

TEST_F(RechargeTest, WhatIsPaidIsDeliveredOnce) {
    comeHomeWith({.gems = 10});
    open();
    const int before = gifts();
    touchRow(1);
    confirm("PurchaseSuccess");
    EXPECT_EQ(g_my_player_info.gems, 130);  // the first ones are doubled
    EXPECT_TRUE(until([before] { return gifts() == before + 1; })) << "the gift for it waits";
    touchRow(0);
    confirm("PurchaseSuccess");
    const int gems = g_my_player_info.gems;
    ASSERT_TRUE(until([] { return g_monthBuyLastDay == 30; }));
    touchRow(0);  // a second month card would be money for nothing
    EXPECT_TRUE(until([] { return sees(LocalizedText("store_have_buy_month")); }));
    server.settle();
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gems, gems);
    EXPECT_EQ(g_monthBuyLastDay, 30);
}

TEST_F(RechargeTest, AnOrderWhoseAnswerIsLostGoesOutOnce) {
    comeHomeWith({.gems = 10});
    open();
    server.settle();
    server.takeRequests();
    server.befall(Mishap::hangUp, e_command::orderStoreItem);
    touchRow(1);
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 130; }));  // what is true, after the new login
    server.settle();
    EXPECT_EQ(std::ranges::count(server.takeRequests(), e_command::orderStoreItem, &Message::command), 1);
}

}  // namespace
