// The events' pages: gems bought and spent, the hot spring, missed power, month card, invitations, rockets.
#include "localserver/Events.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/SCTextField.h"
#include "localserver/Answers.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"
#include "tests/support/warm_spring.h"

namespace {

// Plays the events' pages as a player would, with taps and waits, against a server that runs with
// the test. A test prepares the player, opens a page, acts on it and compares what the client
// shows and holds with the figures expected. Two copies of the player matter: the client's
// globals, and the server's record behind me(). A change made through me() reaches the client when
// it next asks the server or logs in. A mishap must be ordered with befall before the tap whose
// order it is to hit.
constexpr int kRocket = 126;

// The steps shared by the tests: opening a page and letting it come to rest, reaching the server's
// player, and logging in again to see whether a result lasts.
class EventsTest : public GameTest {
protected:
    // The page is chosen by childType, which must be set before the jump. Afterwards the page must
    // come to rest, as some tests tap fixed points. The server then finishes what the page asked
    // for, and one more frame lets the answers show.
    void open(ActivityType page) {
        activityState().childType = page;
        JumpScene(SCENE_ACTIVITIES);
        ASSERT_TRUE(until([] { return sight::find<HeadStrip>() != nullptr; }));
        for (int i = 0; i < 60; ++i)  // the rows slide in
            frame();
        server.settle();
        frame();
    }
    // This is the server's record, not the client's copy. Writing to it is like a change that the
    // client hasn't heard of yet.
    Player& me() { return *server.world()->find(g_my_player_info.playerId); }
    // After a lost answer the client fetches the player's state. The wait cover is removed when the whole
    // state has arrived.
    static void waitForFetchedState() {
        EXPECT_TRUE(until([] { return sight::find<WaitProgress>() == nullptr; }));
    }
    // Compares the client's knowledge before and after a new login. A reward that was counted in
    // the client but not kept by the server, or the other way round, shows up as a difference.
    // Cards are compared by number, items one by one. The server must settle first, or an order
    // still under way could change the second picture.
    void expectTheSameAfterALogin() {
        server.settle();
        const Player before = asTheClientKnows();
        quit();
        comeHome();
        const Player after = asTheClientKnows();
        EXPECT_EQ(after.info.gold, before.info.gold);
        EXPECT_EQ(after.info.gems, before.info.gems);
        EXPECT_EQ(after.items, before.items);
        EXPECT_EQ(after.cards.size(), before.cards.size());
    }
    void comeHomeTired() { comeHomeWithPower(20); }
    // The power is set on the server, so the client must log in again to learn it.
    void comeHomeWithPower(int power) {
        me().info.power = power;
        quit();
        comeHome();
    }
    static bool tellsSuccess() {
        return until([] { return sees(LocalizedText("task_success")); });
    }
};

TEST_F(EventsTest, AFirstRechargeGivesAHeroAndItsTiersReward) {
    comeHomeWith({.gems = 10, .cards = {{153048, 30}}, .teamSize = 1});
    open(EVENT_FIRST_RECHARGE);
    // Nothing has been paid yet, so the hero can't be taken.
    EXPECT_EQ(button("Take the hero"), nullptr);
    tap("Get gems");
    ASSERT_TRUE(untilScene(SCENE_RECHARGE));
    for (int i = 0; i < 60; ++i)
        frame();
    fingers::tap(engine::Point{250, 473});  // buys 60 gems
    confirm("PurchaseSuccess");

    // The page is opened anew after the payment, which unlocks both the hero here and the reward
    // on the next page.
    open(EVENT_FIRST_RECHARGE);
    tap("Take the hero");
    ASSERT_TRUE(tellsSuccess());
    EXPECT_EQ(my_card_data_manager.size(), 2u);
    EXPECT_TRUE(until([] { return button("Take the hero") == nullptr; }));

    open(EVENT_BIG_RECHARGE);
    tap("Take");
    ASSERT_TRUE(until([] { return g_my_player_info.gold == 6'000; }));
    EXPECT_TRUE(until([] { return sees("(1/1)") && button("Take") == nullptr; }));
    expectTheSameAfterALogin();
}

TEST_F(EventsTest, ARebateIsGivenOnceThoughTheAnswerIsLost) {
    comeHomeWith({.gems = 100});
    // Set before the page opens, so that the 600 is there when the page asks for it.
    me().own.of<SpentGems>().count = 600;
    open(EVENT_REBATE);
    EXPECT_TRUE(sees("600"));
    server.befall(Mishap::hangUp, e_command::claimRebate);
    tap("Take");
    waitForFetchedState();
    // The rebate is 25'000 gold and 25 gems. Given twice, it would leave 50'000 gold and 150 gems.
    EXPECT_EQ(g_my_player_info.gold, 25'000);
    EXPECT_TRUE(until([] { return button("Take") == nullptr; }));
    EXPECT_EQ(g_my_player_info.gems, 125);
    expectTheSameAfterALogin();
}

TEST_F(EventsTest, GemsSpentMeanwhileCountWhenTheRebatesTabOpens) {
    constexpr engine::Point kSecondTab{200, 855};
    comeHomeWith({.gems = 100});
    open(EVENT_ROCKETS);
    // The gems are spent after the events have been opened on another tab. The 600 can appear only
    // if the tap on the rebates' tab brings fresh figures.
    me().own.of<SpentGems>().count = 600;
    fingers::tap(kSecondTab);
    EXPECT_TRUE(until([] { return sees("600") && button("Take"); }));
}

TEST_F(EventsTest, ATapOnAPictureTakesNothingAndShowsGear) {
    comeHomeWith({.gems = 100});
    me().own.of<SpentGems>().count = 600;
    open(EVENT_REBATE);
    // The count is dropped here. This call separates earlier orders from those that the taps below
    // might send.
    sent(e_command::claimRebate);
    // The reward could be taken now, so a picture that passed its tap on to the row would send a
    // claim.
    fingers::tap(engine::Point{382, 428});  // the picture of the ink in the first tier
    frame();
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_ACTIVITIES);
    fingers::tap(engine::Point{260, 178});  // the picture of the staff in the second tier
    ASSERT_TRUE(untilScene(SCENE_EQUIP_DETAIL));
    EXPECT_EQ(sent(e_command::claimRebate), 0);
    EXPECT_EQ(g_my_player_info.gold, 0);
}

TEST_F(EventsTest, MissedPowerComesBackForGems) {
    comeHomeWith({.gems = 25});
    comeHomeTired();
    open(EVENT_MISSED_POWER);
    tap("Take power");
    ASSERT_TRUE(until([] { return g_my_player_info.power >= 80; }));
    // The missed power cost 20 of the 25 gems, and the same 20 must be counted as spent gems
    // below.
    EXPECT_EQ(g_my_player_info.gems, 5);
    EXPECT_TRUE(until([] { return activityState().g_consumeRecord.consumeTotal == 20; }));
    sent(e_command::buyOfflinePower);
    tap("Take power");  // no missed power is left
    confirm("acticity_offline_power_fail");
    EXPECT_EQ(sent(e_command::buyOfflinePower), 0);
}

// With one point of room below the limit, both pages must say that just 1 point fits, and
// cancelling must send no order and cost no gems.
TEST_F(EventsTest, TheGameAsksBeforePowerAboveTheLimitIsLost) {
    comeHomeWith({.gems = 25});
    warmTheSpring(server);
    const struct {
        ActivityType page;
        e_command order;
    } kRows[] = {{EVENT_HOT_SPRING, e_command::takeHotSpring},
                 {EVENT_MISSED_POWER, e_command::buyOfflinePower}};
    // Enough missed power to overshoot: 60 points are offered where 1 fits.
    me().own.of<MissedPower>() = {.points = 60};
    comeHomeWithPower(InitialPlayerConfig::GetInstance()->GetPower() - 1);
    for (const auto& [page, order] : kRows) {
        sent(order);
        open(page);
        tap("Take power");
        EXPECT_TRUE(sight::seesFilled(formatText(LocalizedText("power_that_fits"), 1)));
        tap(LocalizedText("alertview_cancel"));
        EXPECT_EQ(sent(order), 0);
    }
    EXPECT_EQ(g_my_player_info.gems, 25);
}

TEST_F(EventsTest, ABathTakenInTimeGivesPowerOnce) {
    comeHomeWith({});
    warmTheSpring(server);
    comeHomeTired();
    open(EVENT_HOT_SPRING);
    tap("Take power");
    ASSERT_TRUE(until([] {
        return sees(LocalizedText("acticity_hotspring") + formatText(LocalizedText("power_gained"), 30));
    }));
    // 20 points from before and 30 from the bath.
    EXPECT_EQ(g_my_player_info.power, 50);
    EXPECT_TRUE(until([] { return sees(LocalizedText("hasAcceptPower")) && !button("Take power"); }));
}

TEST_F(EventsTest, ABathTakenOnAnotherDeviceIsToldAsTaken) {
    comeHomeWith({});
    warmTheSpring(server);
    comeHomeTired();
    open(EVENT_HOT_SPRING);
    {
        // The bath is taken for the same player in a second session, directly on the server. This
        // client isn't told, so its button is still there for the tap below. The block ends the
        // use of the world before that tap.
        const auto world = server.world();
        Session elsewhere{.player = world->find(g_my_player_info.playerId)};
        Answers().give(*world, elsewhere, message(e_command::takeHotSpring));
    }
    tap("Take power");
    EXPECT_TRUE(until([] { return sees(LocalizedText("reward_gone")); }));
    EXPECT_TRUE(until([] { return !button("Take power"); }));
}

TEST_F(EventsTest, AMonthCardIsBoughtOnItsPage) {
    comeHomeWith({.gems = 10});
    open(EVENT_MONTH_CARD);
    tap("Buy for $4.99");
    confirm("PurchaseSuccess");
    // The card counts 30 days when bought, while the page shows 29 days left.
    ASSERT_TRUE(until([] { return g_monthBuyLastDay == 30; }));
    EXPECT_TRUE(until([] { return sees("Days left: 29"); }));
    EXPECT_EQ(button("Buy for $4.99"), nullptr);
    EXPECT_EQ(g_my_player_info.gems, 310);  // the gems of one month card only
    EXPECT_TRUE(until([] { return rechargeState().g_firstRechargeRecord->firstRechargeDone; }))
        << "the first recharge's page knows it too";
}

// The first payment hasn't arrived when the player taps again, as while the platform's window is still open.
TEST_F(EventsTest, AMonthCardIsNotPaidTwice) {
    comeHomeWith({.gems = 10});
    // The report of the payment fails from the start, so the first purchase is still open at the
    // second tap.
    server.world()->webFailures["/paid"] = 503;
    open(EVENT_MONTH_CARD);
    tap("Buy for $4.99");
    tap("Buy for $4.99");
    EXPECT_TRUE(until([] { return sees("you are in purchasing, please wait!"); }));
}

TEST_F(EventsTest, AnInvitationIsRewardedOnce) {
    comeHomeWith({.gems = 10});
    std::uint32_t friendId = 0;
    std::string friendName;
    {
        const auto world = server.world();
        // Looks for a player without an account, who can't be the one playing here. If there are
        // several, the last one found is used.
        for (auto& [id, player] : world->players)
            if (player.account.empty())
                friendId = id, friendName = player.info.name;
    }
    const std::size_t mails = me().mails.size();
    open(EVENT_RECOMMEND);
    // Puts the id straight into the text field and sends it. An empty id is refused at once, while
    // other ids must first be confirmed in a box. The right id comes last, because the button
    // disappears with it.
    const auto answer = [](const std::string& id) {
        sight::find<SCTextField>()->setString(id);
        tap("That's my friend");
    };
    answer("");
    EXPECT_TRUE(until([] { return sees(LocalizedText("empty_user_id")); }));
    answer("999999999");
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until([] { return sees(LocalizedText("cannot_find_player")); }));
    answer(std::to_string(friendId));
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until([&] { return sees(friendName) && !button("That's my friend"); }));
    // The mail and the friendship are read from the server's record, so it must have finished its
    // work.
    server.settle();
    EXPECT_EQ(me().mails.size(), mails + 1);
    EXPECT_TRUE(server.world()->find(friendId)->friends.contains(g_my_player_info.playerId));
}

TEST_F(EventsTest, RocketsAreLitFromTheirPage) {
    // One rocket is too few for ten but enough for one. The refusal must leave the page usable and
    // the rocket unspent.
    comeHomeWith({.items = {{kRocket, 1}}, .cards = {{153048, 30}}, .teamSize = 1});
    open(EVENT_ROCKETS);
    tap("Ten rockets");
    EXPECT_TRUE(until([] { return sees(LocalizedText("lottery_firecracker_is_not_enough")); }));
    tap("One rocket");
    ASSERT_TRUE(untilScene(SCENE_LOTTERY_ANIMATION));
    ASSERT_TRUE(playUntilScene(SCENE_LOTTERY_RESULT));
    EXPECT_EQ(me().items[kRocket], 0);
}

// A connection lost during a claim neither loses the reward nor gives it twice.
TEST_F(EventsTest, ALostAnswerCostsNoReward) {
    comeHomeWith({.gems = 10, .cards = {{153048, 30}}, .teamSize = 1});
    // Claims a reward while its answer gets lost, then waits for the fetched state. The button
    // must be gone, as the claim was carried out although the client never heard so.
    const auto loses = [this](e_command claim, const char* name, Mishap mishap) {
        server.befall(mishap, claim);
        tap(name);
        waitForFetchedState();
        EXPECT_TRUE(until([name] { return button(name) == nullptr; })) << name;
    };
    // The payment is reported to the server directly, without the shop. It makes both rewards
    // claimed below available.
    server.receiveNotice(me().account,
                         message(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_60"}));
    confirm("PurchaseSuccess");  // this box is shown on any page
    // 10 gems and the 60 bought make 70, so the condition can't hold before the payment has
    // arrived.
    ASSERT_TRUE(until([] { return g_my_player_info.gems > 60; }));
    open(EVENT_FIRST_RECHARGE);
    loses(e_command::claimTaskReward, "Take the hero", Mishap::cut);
    // The hero the player began with and the one claimed. A second grant would make three.
    EXPECT_EQ(my_card_data_manager.size(), 2u);

    open(EVENT_BIG_RECHARGE);
    loses(e_command::claimSingleRecharge, "Take", Mishap::hangUp);
    EXPECT_EQ(g_my_player_info.gold, 6'000);

    comeHomeTired();
    open(EVENT_MISSED_POWER);
    // The helper above doesn't fit here: "Take power" stays on the page after the power was taken,
    // so the count of missed power is checked instead.
    server.befall(Mishap::cut, e_command::buyOfflinePower);
    tap("Take power");
    waitForFetchedState();
    EXPECT_TRUE(until([] { return sees("0/120"); }));
    EXPECT_GE(g_my_player_info.power, 80);
    expectTheSameAfterALogin();
}

}  // namespace
