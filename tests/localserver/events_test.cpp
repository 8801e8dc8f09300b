// Events on the server: what a day and a month change.
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/Answers.h"
#include "localserver/Events.h"

namespace {

constexpr double kHour = 3600, kDay = 24 * kHour;

struct EventsServerTest : testing::Test {
    EventsServerTest() {
        std::tm morning{.tm_hour = 9, .tm_mday = 10, .tm_mon = 4, .tm_year = 114, .tm_isdst = -1};
        engine::holdClock(0, std::mktime(&morning));
    }
    ~EventsServerTest() override { engine::releaseClock(); }

    std::vector<Message> ask(e_command command, const auto&... request) {
        Session session{.player = &player};
        answers.give(world, session, message(command, request...));
        return session.replies;
    }
    template <class Reply>
    Reply askFor(e_command command, const auto&... request) {
        return ask(command, request...).front().template as<Reply>();
    }

    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    TableSet::Use tables{world.tables};
    Answers answers;
    Player& player = world.addNewcomer("ann", "Ann");
};

TEST_F(EventsServerTest, GemsSpentCountForTheirMonth) {
    player.info.gems = 1'000;
    player.own.of<SpentGems>().count = 490;
    const auto claim = [this] {
        return askFor<AckConsumeTotalReward>(e_command::claimRebate, ReqConsumeTotalReward{.rowId = 500})
            .result;
    };
    EXPECT_EQ(claim(), 1u);
    ask(e_command::buyCardBag, ReqBuyBag());
    const auto spent = askFor<AckConsumeTotalList>(e_command::getRebates);
    EXPECT_EQ(spent.value1, 490u + 1'000 - static_cast<std::uint32_t>(player.info.gems));
    EXPECT_EQ(spent.value2, 21 * kDay + 15 * kHour);
    EXPECT_EQ(claim(), 0u);
    EXPECT_EQ(claim(), 1u);
    engine::advanceClock(spent.value2);
    const auto next = askFor<AckConsumeTotalList>(e_command::getRebates);
    EXPECT_EQ(next.value1, 0u);
    EXPECT_TRUE(next.rows.empty());
}

TEST_F(EventsServerTest, GemsOnTopReachNoHigherTier) {
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_1980"});  // 1980, doubled the first time
    ASSERT_GT(player.info.gems, 3'280);
    const auto earned = askFor<AckSingleRechargeRecord>(e_command::getSingleRecharge).records;
    ASSERT_EQ(earned.size(), 1u);
    EXPECT_EQ(earned[0].rowId, 1'980u);
    EXPECT_TRUE(earned[0].flag);
}

TEST_F(EventsServerTest, TheSpringIsWarmTwiceADay) {
    const auto bathe = [this] {
        player.info.power = 20;
        return askFor<AckHotSpring>(e_command::takeHotSpring).result;
    };
    constexpr std::uint32_t kTaken = 0, kNotNow = 10;
    EXPECT_EQ(askFor<AckHotSpringState>(e_command::getHotSpring).state, 2 * kHour);
    EXPECT_EQ(bathe(), kNotNow);
    engine::advanceClock(2 * kHour);  // 11 o'clock
    EXPECT_EQ(bathe(), kTaken);
    EXPECT_EQ(bathe(), kNotNow);
    EXPECT_EQ(askFor<AckHotSpringState>(e_command::getHotSpring).taken, 1u);
    engine::advanceClock(6 * kHour);
    EXPECT_EQ(bathe(), kTaken);
    engine::advanceClock(18 * kHour);
    EXPECT_EQ(bathe(), kTaken);
}

TEST_F(EventsServerTest, MissedPowerIsSoldAsFarAsItFits) {
    player.info.power = 100;
    player.own.of<MissedPower>().points = 60;
    const auto bought = askFor<BuyOfflinePowerResult>(e_command::buyOfflinePower);
    EXPECT_EQ(bought.power, 120u);
    EXPECT_EQ(bought.state.value2, 40) << "the rest is still on offer";
}

TEST_F(EventsServerTest, AMonthCardPaysOnThirtyDays) {
    const std::size_t mails = player.mails.size();
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "month_card"});
    for (int day = 0; day < 40; ++day) {
        ask(e_command::login, Login{.account = "ann"});
        ask(e_command::login, Login{.account = "ann"});
        engine::advanceClock(kDay);
    }
    EXPECT_EQ(player.mails.size(), mails + 30);
    EXPECT_EQ(player.monthCardDays, 0u);
}

TEST_F(EventsServerTest, TheTavernHasNewGuestsEveryMidnight) {
    const auto guests = [this] { return askFor<MyLotteryPool>(e_command::getLotteryPool).value1; };
    const std::uint32_t first = guests();
    engine::advanceClock(14 * kHour);
    EXPECT_EQ(guests(), first);
    engine::advanceClock(kHour);
    EXPECT_NE(guests(), first);
}

TEST_F(EventsServerTest, OtherGuestsCostMoreEachTimeUntilMidnight) {
    player.info.gems = 1'000;
    const auto price = [this] { return askFor<MyLotteryPool>(e_command::getLotteryPool).changePrice(); };
    for (const std::uint32_t expected : {100u, 200u, 300u, 300u}) {
        EXPECT_EQ(price(), expected);
        ask(e_command::changeLotteryPool);
    }
    EXPECT_EQ(player.info.gems, 100);
    engine::advanceClock(kDay);
    EXPECT_EQ(price(), 100u);
    engine::advanceClock(kDay);
    ask(e_command::changeLotteryPool);  // on a page that midnight found open
    const std::uint32_t paidFor = player.lotteryPool.value1;
    EXPECT_EQ(askFor<MyLotteryPool>(e_command::getLotteryPool).value1, paidFor);
}

TEST_F(EventsServerTest, DailyTasksBeginAnew) {
    static constexpr std::uint32_t kWinTen = 4001;
    const auto progress = [this] {
        const auto tasks = askFor<ResultMyTask>(e_command::getTasks).tasks;
        const auto task = std::ranges::find(tasks, kWinTen, &TaskData::taskId);
        return task == tasks.end() ? -1 : static_cast<int>(task->progress);
    };
    EXPECT_EQ(progress(), 0);
    player.own.of<Deeds>().wonStages = 10;
    EXPECT_EQ(progress(), 10);
    EXPECT_TRUE(
        askFor<ResultTaskReward>(e_command::claimTaskReward, ReqGetTaskReward{.taskId = kWinTen}).success);
    EXPECT_EQ(progress(), -1) << "done for today";
    engine::advanceClock(kDay);
    EXPECT_EQ(progress(), 0);
    player.own.of<Deeds>().wonStages = 13;
    EXPECT_EQ(progress(), 3);
}

}  // namespace
