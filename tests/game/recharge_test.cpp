// Payments: gems and the month card are bought, and each payment is delivered and reported once.
#include "Classes/core/DeviceSettings.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/Lander.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/screens/store/ChargeMenuLayer.h"
#include "engine/settings.h"
#include "share/include/LocaleConfig.h"
#include "share/include/TaskConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/news.h"

namespace {

// Buys from the store page against the local server and checks that a delivered payment reaches
// the player's balance and is announced a single time, even if connection, order or game fails in
// between. A typical test gives the player 10 gems, calls `open`, taps a row with `touchRow` and
// waits for the message. Where the payment has to arrive at a chosen moment, `payNothing` comes
// before the page is opened, and `pay` later sends the server the notice that the platform would
// send. `gifts` and `promisesDouble` read the page itself and so need it to be open.
class RechargeTest : public GameTest {
protected:
    // The 60 frames give the page time to build its rows, because the helpers below search it and
    // tap fixed points on it.
    void open() {
        JumpScene(SCENE_RECHARGE);
        for (int i = 0; i < 60; ++i)
            frame();
    }
    // Visits the whole page and keeps the count of the last badge it meets. The result is -1 if
    // there is no badge, so a page without one can be told from a badge that shows 0.
    static int gifts() {
        int count = -1;
        sight::visit(*sight::find<ChargeMenuLayer>(), [&count](engine::Node& node) {
            if (const auto* const badge = dynamic_cast<CountBadge*>(&node))
                count = badge->count();
        });
        return count;
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // The device's payment window opens, but no payment reaches the server.
    static void payNothing() {
        // Every test that uses this calls it before it opens the page from which it buys. The
        // order then stays open until `pay` is called or the test changes the balance by itself.
        java::call<std::string>("java/lang/System", "setProperty", std::string("game.payments"),
                                std::string("http://127.0.0.1:1"));
    }
    // Looks for an account instead of the client's player id, so it doesn't depend on what the
    // client currently knows. The result is used without a check, so the world must hold a player
    // with an account. The reference points into `world` and must not outlive it.
    static Player& me(World& world) {
        return std::ranges::find_if(world.players,
                                    [](const auto& one) { return !one.second.account.empty(); })
            ->second;
    }
    // The account is copied in a statement of its own, so the handle from `server.world()` is
    // already released when the server receives the notice. The product, such as "gems_60", is
    // sent as the order id.
    void pay(const char* product) {
        const std::string account = me(*server.world()).account;
        server.receiveNotice(account,
                             message(e_command::orderPaySuccess, OrderPaySuccess{.orderId = product}));
    }
    // Compares only the end of each label, so a row may put other words before the promise.
    static bool promisesDouble() {
        bool found = false;
        sight::visit(*sight::find<ChargeMenuLayer>(), [&found](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            found = found || (label && label->text().ends_with(LocalizedText("doubled_once")));
        });
        return found;
    }
    // The rows are 127 apart and are counted from the top: row 0 is tapped at y = 600, row 1 at y
    // = 473. Row 0 sells the month card, row 1 the 60 gems.
    static void touchRow(int row) { fingers::tap(engine::Point{250, 600.0f - 127 * row}); }
};

TEST_F(RechargeTest, APurchaseIsDeliveredOnce) {
    comeHomeWith({.gems = 10});
    open();
    const int before = gifts();
    EXPECT_TRUE(promisesDouble());
    touchRow(1);
    confirm("PurchaseSuccess");
    // 10 gems from the start and twice 60 make 130.
    EXPECT_EQ(g_my_player_info.gems, 130);  // the first purchase is doubled
    EXPECT_TRUE(until([before] { return gifts() == before + 1; }))
        << "the gift for the purchase must be offered";
    EXPECT_FALSE(promisesDouble());
    touchRow(0);
    confirm("PurchaseSuccess");
    // Read after the month card has been confirmed, so the comparison after the new login covers
    // both purchases.
    const int gems = g_my_player_info.gems;
    ASSERT_TRUE(until([] { return g_monthBuyLastDay == 30; }));
    touchRow(0);  // while a month card is valid, no second one can be bought
    EXPECT_TRUE(until([] { return sees(LocalizedText("store_have_buy_month")); }));
    server.settle();
    // The new login must bring the same gems and the same 30 days. Higher values would mean that a
    // payment was delivered again.
    quit();
    comeHome();
    EXPECT_EQ(g_my_player_info.gems, gems);
    EXPECT_EQ(g_monthBuyLastDay, 30);
    // `open` lets just 60 frames pass, so with this delay the page is examined before the server
    // has answered.
    server.delayAnswers(std::chrono::seconds(4));
    open();
    EXPECT_FALSE(promisesDouble()) << "the page must not promise double gems before the server does";
}

// The connection is lost while the platform's payment window is open. Afterwards the purchase is reported
// once: on the server's message, or because the player's gems and VIP points have grown.
TEST_F(RechargeTest, APaymentDuringALostConnectionIsReportedOnceAfterTheLogin) {
    comeHomeWith({.gems = 10});
    // Both rounds use the same player, and the second starts with what the first has bought. That
    // is why `gems` is read anew in each round.
    for (const bool isKept : {true, false}) {
        SCOPED_TRACE(isKept);
        payNothing();
        open();
        touchRow(1);
        server.settle();
        const int gems = g_my_player_info.gems;
        server.refuseConnections(true);
        server.hangUp();
        server.settle();
        if (isKept) {
            pay("gems_60");
        } else {
            // Gems and points are raised together without any message, so their growth is the only
            // sign of this payment. The handle on the world ends with this block, before the
            // server accepts connections again.
            const auto world = server.world();
            me(*world).info.gems += 60;
            me(*world).info.vipExp += 60;
        }
        server.refuseConnections(false);
        confirm("PurchaseSuccess");
        EXPECT_GT(g_my_player_info.gems, gems);
        // Gives a second report time to appear after the first one has been confirmed.
        play(120);
        EXPECT_FALSE(sees(LocalizedText("PurchaseSuccess")));
        EXPECT_FALSE(sees(LocalizedText("payment_late")));
    }
}

TEST_F(RechargeTest, APaymentThatArrivesAsTheHomePageOpensIsNotCalledLate) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    touchRow(1);
    play(60);
    Logout();
    tap("Enter");
    // Picks the moment for the payment: right after the login has let go of `g_lander`, while the
    // home page is opening.
    ASSERT_TRUE(until([] { return !g_lander.hasDelegate(); }));
    News news;
    pay("gems_60");
    confirm("PurchaseSuccess");
    play(60);
    // Compares the whole list, so a "payment_late" or a second success would fail the test as
    // well.
    EXPECT_EQ(news.all, std::vector{LocalizedText("PurchaseSuccess")});
}

// A new phone has no record of earlier payments. The game ends after it has written the first value of the
// new record.
TEST_F(RechargeTest, AGameThatEndsWhileItSavesAPaymentReportsNoFalseOne) {
    // Lets the first write through and drops the later ones, as if the process had died between
    // two writes. `std::exchange` returns false just once, so the record of the payment stays
    // incomplete.
    class Ending : public DeviceSettings {
        void write(const std::string& key, const std::string& value) override {
            if (!std::exchange(m_hasEnded, true))
                DeviceSettings::write(key, value);
        }
        bool m_hasEnded = false;
    };
    comeHome();
    // Server and client get the same points, so nothing has grown before the purchase. They differ
    // from 0, for which an absent entry of the record might be taken; the 300 points would then
    // look like a payment.
    g_my_player_info.vipExp = me(*server.world()).info.vipExp = 300;
    payNothing();
    open();
    // Replaced after the page has opened, so that nothing the page writes while it opens uses up
    // the single write.
    engine::settings().setStore(std::make_unique<Ending>());
    touchRow(1);
    quit();
    comeHome();
    play(60);
    EXPECT_FALSE(sees(LocalizedText("PurchaseSuccess")));
}

TEST_F(RechargeTest, TheGameAsksBeforeASecondPaymentWhileOneIsOpen) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    // The server refuses the order, though the platform may have taken the money already.
    server.befall(Mishap::refused, e_command::orderStoreItem);
    touchRow(1);
    ASSERT_TRUE(until([] { return sees(LocalizedText("payment_late")); }));
    // The first round asks on the connection on which the order was refused, the second after a
    // new login. The open payment must be remembered in both cases.
    for (const bool isBack : {false, true}) {
        if (isBack) {
            server.hangUp();
            ASSERT_TRUE(until([] { return sees(LocalizedText("payment_late")); }));
        }
        server.settle();
        // Drops the requests recorded so far, or the refused order would be counted below.
        server.takeRequests();
        touchRow(1);
        ASSERT_TRUE(until([] { return sees(LocalizedText("payment_again")); }));
        tap(LocalizedText("alertview_cancel"));
        server.settle();
        EXPECT_EQ(sent(e_command::orderStoreItem), 0);
        // Lets the old messages disappear. Otherwise the next round could take an old
        // "payment_late" for the new one.
        play(300);
    }
    quit();
    pay("gems_60");  // the payment arrives while the game is closed
    comeHome();
    confirm("PurchaseSuccess");
    EXPECT_EQ(g_my_player_info.gems, 130);
}

// The first payment may have been cancelled, or both payments may still arrive: the client can't know.
TEST_F(RechargeTest, ASecondPaymentReplacesTheFirstAndBothAreReportedIfTheyCome) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    // The 60 frames let the page finish with the previous tap or box before the row is tapped
    // again. Returns false if the question doesn't appear in time.
    const auto askedAgain = [&] {
        play(60);
        touchRow(1);
        return until([] { return sees(LocalizedText("payment_again")); });
    };
    touchRow(1);
    ASSERT_TRUE(askedAgain());
    tap(LocalizedText("alertview_confirm"));
    play(60);
    // The first order and the one that the player has just confirmed.
    EXPECT_EQ(sent(e_command::orderStoreItem), 2);
    {
        const auto world = server.world();  // VIP points from a task, which are no sign of a payment
        me(*world).info.vipExp += 7;
    }
    // Tells the client of the same 7 points that the server has just added. Growth that a task
    // explains must not be taken for a payment at the login that `hangUp` causes.
    EndAcceptAward({.success = true, .rewardKind = S_TaskConfig::givesVipPoints, .rewardValue = 7});
    server.hangUp();
    play(300);
    EXPECT_FALSE(sees(LocalizedText("PurchaseSuccess")));
    ASSERT_TRUE(askedAgain());
    pay("gems_60");  // a payment arrives while the question is open
    confirm("PurchaseSuccess");
    play(60);
    // This answers a question about a payment that has arrived in the meantime. The yes must not
    // send another order, as the count of 0 below shows.
    tap(LocalizedText("alertview_confirm"));
    play(60);
    EXPECT_EQ(sent(e_command::orderStoreItem), 0);
    pay("gems_60");
    confirm("PurchaseSuccess");
    play(60);
    // Both payments have come, so this tap orders at once, without the question.
    touchRow(1);
    play(60);
    EXPECT_EQ(sent(e_command::orderStoreItem), 1) << "nothing is open any more";
}

TEST_F(RechargeTest, ACancelledMonthCardCanBeBoughtAgain) {
    comeHomeWith({.gems = 10});
    payNothing();
    activityState().childType = EVENT_MONTH_CARD;
    JumpScene(SCENE_ACTIVITIES);
    const std::string buy = engine::formatText(LocalizedText("month_card_price"), "$4.99");
    tap(buy);
    // The answer to a further tap depends on the time. After 10 frames the purchase is still being
    // started and the player is asked to wait; 30 frames after that message the payment counts as
    // open, and he is asked whether he wants to pay again.
    play(10);
    tap(buy);
    EXPECT_TRUE(until([] { return sees("you are in purchasing, please wait!"); }));
    play(30);
    tap(buy);
    EXPECT_TRUE(until([] { return sees(LocalizedText("payment_again")); }));
}

TEST_F(RechargeTest, ADeliveredPaymentIsReportedBeforeASecondOneBegins) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    touchRow(1);
    play(60);
    server.takeRequests();
    // Raises the points in the client alone, as if the payment had been delivered before the
    // server's message about it. The next tap must notice this and report the purchase instead of
    // sending an order.
    g_my_player_info.vipExp += 60;
    touchRow(1);
    confirm("PurchaseSuccess");
    EXPECT_EQ(sent(e_command::orderStoreItem), 0);
    pay("gems_60");  // the server's message comes late: the payment must not be reported again
    play(120);
    EXPECT_FALSE(sees(LocalizedText("PurchaseSuccess")));
}

// An open payment of one account must not hinder another account on the same device.
TEST_F(RechargeTest, EachPlayerHasHisOwnPayment) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    touchRow(1);
    const int first = g_my_player_info.playerId;
    ASSERT_TRUE(isPaymentOpen());
    // Only the id changes, without a login, because this test is about whose record is read.
    // Beginning and forgetting the other player's payment must leave the first player's untouched.
    g_my_player_info.playerId = first + 1;
    EXPECT_FALSE(isPaymentOpen());
    beginPayment();
    forgetPayment();
    g_my_player_info.playerId = first;
    EXPECT_TRUE(isPaymentOpen());
}

// The platform has taken the money, whatever happens to the request.
TEST_F(RechargeTest, APaidPurchaseIsReportedOnceAndNeverAsAFailure) {
    comeHomeWith({.gems = 10});
    News news;
    for (const Mishap mishap : {Mishap::refused, Mishap::twice, Mishap::cut, Mishap::hangUp, Mishap::unheard,
                                Mishap::silence, Mishap::overtaken, Mishap::phoneCall}) {
        SCOPED_TRACE(static_cast<int>(mishap));
        open();
        const int points = g_my_player_info.vipExp;
        news.all.clear();
        server.befall(mishap, e_command::orderStoreItem);
        touchRow(1);
        // Points are a steadier measure than gems here: the first purchase brings 120 gems because
        // it is doubled, but each one brings 60 points.
        ASSERT_TRUE(until([&] { return g_my_player_info.vipExp == points + 60; }));
        confirm("PurchaseSuccess");
        ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
        play(120);
        EXPECT_EQ(std::ranges::count(news.all, LocalizedText("PurchaseSuccess")), 1);
        // None of these messages may appear, because each would tell a player who has paid that
        // something went wrong or that he should pay again.
        for (const char* const lie : {"order_lost", "unknow_error", "payment_again"})
            EXPECT_EQ(std::ranges::count(news.all, LocalizedText(lie)), 0) << lie;
        const auto world = server.world();
        EXPECT_EQ(g_my_player_info.gems, me(*world).info.gems);
        EXPECT_EQ(g_my_player_info.vipExp, points + 60) << "paid once";
    }
}

// The payment may arrive before the order can be sent.
TEST_F(RechargeTest, APurchaseDuringAReconnectIsNoFailure) {
    comeHomeWith({.gems = 10});
    News news;
    open();
    // Connections are refused before the line is cut, or the client could log in again at once.
    // The tap then happens while no order can be sent.
    server.refuseConnections(true);
    server.hangUp();
    play(30);
    touchRow(1);
    play(60);
    server.refuseConnections(false);
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 130; }));
    ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
    play(120);
    EXPECT_EQ(std::ranges::count(news.all, LocalizedText("PurchaseSuccess")), 1);
    EXPECT_EQ(std::ranges::count(news.all, LocalizedText("order_lost")), 0);
}

TEST_F(RechargeTest, APurchaseIsReportedOnceToAPlayerWhoHasLeftThePage) {
    comeHomeWith({.gems = 10});
    open();
    server.refuseConnections(true);
    server.hangUp();
    play(30);
    touchRow(1);
    confirm("ServerNoAnswer");
    tap(LocalizedText("leavePage"));
    // Starts to listen after the player has left, so the earlier "ServerNoAnswer" isn't in the
    // list that is compared below.
    News news;
    server.refuseConnections(false);
    confirm("PurchaseSuccess");
    play(120);
    EXPECT_EQ(news.all, std::vector{LocalizedText("PurchaseSuccess")});
}

TEST_F(RechargeTest, AMonthCardDeliveredBeforeItsOrderIsNoFailure) {
    comeHomeWith({.gems = 10});
    payNothing();
    open();
    pay("month_card");
    ASSERT_TRUE(until([] { return g_monthBuyLastDay != 0; }));
    g_monthBuyLastDay = 0;  // as if the client didn't know of the card yet
    server.takeRequests();
    // Listens from here on, after the delivery, so the empty list below speaks of the tap alone:
    // it may cause neither an error nor a second report.
    const News news;
    touchRow(0);
    ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
    play(30);
    EXPECT_EQ(news.all, std::vector<std::string>{});
}

TEST_F(RechargeTest, APurchaseWhoseAnswerIsLostIsSentOnce) {
    comeHomeWith({.gems = 10});
    open();
    server.settle();
    server.takeRequests();
    // The line is cut at the order, so the client can't know whether it has arrived. It must learn
    // of the 130 gems from the new login and not repeat the order.
    server.befall(Mishap::hangUp, e_command::orderStoreItem);
    touchRow(1);
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 130; }));  // as the new login reports
    server.settle();
    EXPECT_EQ(sent(e_command::orderStoreItem), 1);
}

}  // namespace
