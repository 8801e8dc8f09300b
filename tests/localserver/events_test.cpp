// Events, payments and daily limits on the local server, and what a new day and a new month change.
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/Arena.h"
#include "localserver/CampWar.h"
#include "localserver/Events.h"
#include "localserver/Mailbox.h"
#include "localserver/WorldClock.h"
#include "share/include/GlobalConfig.h"
#include "share/include/PvpConfig.h"
#include "share/include/VaskUtility.h"
#include "tests/support/noon.h"
#include "tests/support/zone.h"

namespace {

// These are doubles because `advanceClock` is given fractions-capable seconds, and sums such as 19
// days and 15 hours are compared with the server's replies.
constexpr double kHour = 3600, kDay = 24 * kHour;

// Bases are built before members, so the clock already stands at nine in the morning when the
// world and the player are made. The tests count on it: two hours to 11 o'clock, fifteen to
// midnight.
struct EventsServerTest : BeginsAtNoon, testing::Test {
    EventsServerTest() : BeginsAtNoon(engine::atHour(noon(), 9)) {}

    // Calls the server's answers directly, without a connection. Each request has its own session,
    // so the result holds the replies to this request alone.
    std::vector<Message> ask(e_command command, const auto&... request) {
        Session session{.player = &player};
        answers.give(world, session, message(command, request...));
        return session.replies;
    }
    // Reads the first reply and expects at least one, so it suits only commands that are answered.
    template <class Reply>
    Reply askFor(e_command command, const auto&... request) {
        return ask(command, request...).front().template as<Reply>();
    }

    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    // Members are built in the order of declaration, so this must stay below `world`, whose tables
    // it uses.
    TableSet::Use tables{world.tables};
    Answers answers;
    // A reference into the world, so it must stay valid when a test adds more players.
    Player& player = world.addNewcomer("ann", "Ann");
};

TEST_F(EventsServerTest, GemsSpentCountForTheirMonth) {
    player.info.gems = 1'000;
    // Ten gems short of the 500 that the claim asks for. The purchase below closes the gap.
    player.own.of<SpentGems>().count = 490;
    const auto claim = [this] {
        return askFor<AckConsumeTotalReward>(e_command::claimRebate, ReqConsumeTotalReward{.rowId = 500})
            .result;
    };
    EXPECT_EQ(claim(), 1u);
    ask(e_command::buyCardBag, ReqBuyBag());
    const auto spent = askFor<AckConsumeTotalList>(e_command::getRebates);
    // The gems spent are the 490 from before plus what the purchase took from the 1,000.
    EXPECT_EQ(spent.value1, 490u + 1'000 - static_cast<std::uint32_t>(player.info.gems));
    // From nine in the morning it is 15 hours to midnight, and 19 full days of the month follow.
    EXPECT_EQ(spent.value2, 19 * kDay + 15 * kHour);
    EXPECT_EQ(claim(), 0u);
    // The same reward is refused the second time.
    EXPECT_EQ(claim(), 1u);
    // Moves exactly to the first second of the new month, where both the sum and the claimed rows
    // must be gone.
    engine::advanceClock(spent.value2);
    const auto next = askFor<AckConsumeTotalList>(e_command::getRebates);
    EXPECT_EQ(next.value1, 0u);
    EXPECT_TRUE(next.rows.empty());
}

TEST_F(EventsServerTest, ANewMonthCountsFromZeroAndSendsOldRewardsByLetter) {
    player.info.gems = 1'000;
    player.own.of<SpentGems>().count = 1'000;
    // Earns two rewards for bought gems, 60 and 300. The claims below take the 60 and the 500 for
    // spent gems, which leaves 300 and 1,000 for the letters.
    for (const char* const gems : {"gems_60", "gems_300"})
        ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = gems});
    ask(e_command::claimRebate, ReqConsumeTotalReward{.rowId = 500});
    ask(e_command::claimSingleRecharge, ReqSingleRechargeReward{.rowId = 60});
    engine::advanceClock(askFor<AckConsumeTotalList>(e_command::getRebates).value2);
    // Drops the letters of the old month, so that the count below covers just those sent at its
    // end.
    player.mails.clear();
    const int gems = player.info.gems;
    ask(e_command::buyCardBag, ReqBuyBag());  // before the player opens the events in the new month
    EXPECT_EQ(player.mails.size(), 2u)
        << "unclaimed rewards must come by mail: one for gems bought, one for gems spent";
    // The card bag must be counted after the reset. Counted before it, the sum would be 0 here.
    EXPECT_EQ(askFor<AckConsumeTotalList>(e_command::getRebates).value1,
              static_cast<std::uint32_t>(gems - player.info.gems));
    EXPECT_TRUE(askFor<AckSingleRechargeRecord>(e_command::getSingleRecharge).records.empty());

    // Claims from a page that was opened last month.
    const auto claim = [this](std::uint32_t total) {
        return askFor<AckConsumeTotalReward>(e_command::claimRebate, ReqConsumeTotalReward{.rowId = total})
            .result;
    };
    EXPECT_EQ(claim(500), 1u) << "a reward claimed last month can't be claimed again";
    // A reward that went out by letter gets its own code, different from the 1 for a plain
    // refusal.
    EXPECT_EQ(claim(1'000), kSentByLetter);
    EXPECT_EQ(
        askFor<AckSingleRechargeReward>(e_command::claimSingleRecharge, ReqSingleRechargeReward{.rowId = 300})
            .result,
        kSentByLetter);
}

// The player's day has begun on an older server, which didn't store the month. What he buys on this day still
// counts on the next one.
TEST_F(EventsServerTest, AMonthFirstNotedDuringADayKeepsThatDay) {
    // Sets the day but no month, as the older server would have left it.
    player.day = today();
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_60"});
    // The next day lies in the same month, so the purchase must not be swept away as if a new
    // month had begun.
    engine::advanceClock(kDay);
    EXPECT_EQ(askFor<AckSingleRechargeRecord>(e_command::getSingleRecharge).records.size(), 1u);
}

// The connection may be lost while the player pays.
TEST_F(EventsServerTest, APaymentWhileOfflineCountsForEvents) {
    constexpr std::uint32_t kFirstGems = 734, kSixtyGems = 2001;
    // The server is told that nobody is connected, so the payment can't be reported to the player
    // at once.
    world.isOnline = [](std::uint32_t) { return false; };
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_60"});
    world.isOnline = [](std::uint32_t) { return true; };
    // The missed report must follow with the next `getPlayerInfo`, and just once.
    EXPECT_EQ(
        std::ranges::count(ask(e_command::getPlayerInfo), e_command::orderPaySuccess, &Message::command), 1);
    EXPECT_EQ(askFor<AckSingleRechargeRecord>(e_command::getSingleRecharge).records.size(), 1u);
    const auto tasks = askFor<ResultMyTask>(e_command::getTasks).tasks;
    for (const std::uint32_t id : {kFirstGems, kSixtyGems})
        EXPECT_TRUE(std::ranges::any_of(tasks, [id](const TaskData& task) {
            // State 1 marks a task whose goal is reached and whose reward can be claimed.
            return task.taskId == id && task.state == 1;
        })) << id;
}

TEST_F(EventsServerTest, BonusGemsReachNoHigherTier) {
    // The first purchase is doubled to 3960 gems, more than the next tier's 3280.
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_1980"});
    // Makes sure that the player really holds more gems than the next tier asks for. Otherwise the
    // single record below would prove nothing.
    ASSERT_GT(player.info.gems, 3'280);
    const auto earned = askFor<AckSingleRechargeRecord>(e_command::getSingleRecharge).records;
    ASSERT_EQ(earned.size(), 1u);
    // The tier follows the 1,980 gems paid for, not the 3,960 received.
    EXPECT_EQ(earned[0].rowId, 1'980u);
    EXPECT_TRUE(earned[0].flag);
    const int gems = player.info.gems;
    ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "gems_1980"});
    EXPECT_EQ(player.info.gems, gems + 1'980) << "doubled once";
}

TEST_F(EventsServerTest, TheHotSpringOpensTwiceADay) {
    // Sets the power low and restarts its regrowth before each try, so that a refusal comes from
    // the time of day or an earlier bath and not from full power.
    const auto bathe = [this] {
        player.info.power = 20;
        player.info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        return askFor<AckHotSpring>(e_command::takeHotSpring).result;
    };
    constexpr std::uint32_t kTaken = 0, kNotNow = 10;
    // While the spring is closed, `state` holds the seconds until it opens, here from 9 to 11
    // o'clock.
    EXPECT_EQ(askFor<AckHotSpringState>(e_command::getHotSpring).state, 2 * kHour);
    EXPECT_EQ(bathe(), kNotNow);
    engine::advanceClock(2 * kHour);  // to 11 o'clock
    EXPECT_EQ(bathe(), kTaken);
    // One bath for each opening, even though the spring is still open.
    EXPECT_EQ(bathe(), kNotNow);
    EXPECT_EQ(askFor<AckHotSpringState>(e_command::getHotSpring).taken, 1u);
    // 11 o'clock plus 6 hours is 17 o'clock, the second opening. Another 18 hours lead to 11
    // o'clock on the next day.
    engine::advanceClock(6 * kHour);
    EXPECT_EQ(bathe(), kTaken);
    engine::advanceClock(18 * kHour);
    EXPECT_EQ(bathe(), kTaken);
}

// With daylight saving time, a day may have 23 or 25 hours.
TEST_F(EventsServerTest, EventsKeepTheirHoursWhenClocksChange) {
    // The rule puts summer time between the last Sundays of March and October. Both dates below
    // are such Sundays.
    const InZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
    for (const char* const changes : {"2026.03.29", "2026.10.25"}) {
        SCOPED_TRACE(changes);
        const auto at = [changes](const char* clock) { return FormatTime(std::string(changes) + clock); };
        // Begins at 23:30 on the evening before, so the change still lies ahead. It is then 10.5
        // hours to 11 o'clock in March and 12.5 in October, instead of the usual 11.5.
        engine::holdClock(0, at(" 00:00") - 1800);
        // The world's clock must start again after the jump, or it would go on from the time of
        // the previous round.
        world.own.of<WorldClock>() = {};
        world.own.of<WorldClock>().start();
        EXPECT_EQ(engine::wallSeconds() + askFor<AckHotSpringState>(e_command::getHotSpring).state,
                  at(" 11:00"));
        CampWar& war = world.own.of<CampWar>();
        // Clears the war of the previous round, so that the request below has to plan a new one.
        war = {};
        for (const int day : {0, 1}) {
            ask(e_command::getCampWar);
            // At 19 o'clock the clocks have already changed, so the next war is a plain 24 hours
            // later.
            EXPECT_EQ(war.begins, at(" 19:00") + day * kDay);
            // Goes to the end of this war, so that the next request plans the one of the following
            // day.
            engine::advanceClock(static_cast<double>(war.ends - engine::wallSeconds()));
        }
    }
}

TEST_F(EventsServerTest, MissedPowerIsSoldAsFarAsItFits) {
    player.info.power = 100;
    player.own.of<MissedPower>().points = 60;
    const auto bought = askFor<BuyOfflinePowerResult>(e_command::buyOfflinePower);
    // Of the 60 missed points 20 fit between 100 and 120, and 40 remain.
    EXPECT_EQ(bought.power, 120u);
    EXPECT_EQ(bought.state.value2, 40) << "the rest is still on offer";
    // Counts the purchase above, which uses up one of the day's times too.
    int times = 1;
    player.info.gems = 1'000'000;
    const auto buyAgain = [this] {
        // Makes room and restores the missed points before each purchase, so that only the daily
        // limit can end the loop.
        player.info.power = 100;
        player.info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        player.own.of<MissedPower>().points = 60;
        return askFor<BuyOfflinePowerResult>(e_command::buyOfflinePower).result == 0;
    };
    while (times < 99 && buyAgain())
        ++times;
    EXPECT_EQ(times, GlobalConfig::GetInstance()->GetOfflineReward().maxPowerBuyTimes);
    engine::advanceClock(kDay);
    // The count of purchases begins anew on the next day.
    EXPECT_TRUE(buyAgain());
}

TEST_F(EventsServerTest, AMonthCardPaysThirtyDaysAlsoWhileAway) {
    // Returns the gems from the card's letters that this one request brought. Other letters are
    // removed from the player's mailbox, and a long absence must still give a single letter.
    const auto visit = [this](e_command request) {
        player.mails.clear();
        ask(request);
        std::erase_if(player.mails, [](const MailStruct& mail) { return mail.title != "Your monthly card"; });
        std::uint32_t gems = 0;
        for (const MailStruct& mail : player.mails)
            gems += mail.annex.cells[0].count;
        EXPECT_LE(player.mails.size(), 1u);
        return gems;
    };
    // The total must not depend on how often the player comes. With 50 days the card runs out
    // during the first absence and its remaining days are paid at once.
    for (const int daysAway : {1, 7, 29, 50}) {
        SCOPED_TRACE(daysAway);
        player.mails.clear();
        ask(e_command::orderPaySuccess, OrderPaySuccess{.orderId = "month_card"});
        ASSERT_EQ(player.mails.size(), 1u) << "the first day's gems come at once";
        std::uint32_t gems = player.mails[0].annex.cells[0].count;
        // Goes on for at least 60 days, well past the card's thirty, so that surplus payments
        // would show in the sum.
        for (int day = 0; day < 60; day += daysAway) {
            engine::advanceClock(daysAway * kDay);
            gems += visit(e_command::getFriends);
            EXPECT_EQ(visit(e_command::getMails), 0u) << "once a day";
        }
        EXPECT_EQ(gems, 3'000u);
        // No days may be left over, because the next round buys a new card for the same player.
        EXPECT_EQ(player.monthCardDays, 0u);
    }
}

TEST_F(EventsServerTest, AnyFirstRequestStartsANewDay) {
    // Uses up each daily offer that `offers` reads. The swords are emptied first, so that there is
    // something to refill, and emptied again afterwards.
    const auto spend = [this] {
        player.items[PvpConfig::GetInstance()->need_item_id] = 0;
        ask(e_command::refillSwords);
        ask(e_command::resetTower);
        ask(e_command::buyPower);
        ask(e_command::refreshHonorStore);
        ask(e_command::drawLottery, LotteryRequest{.lotteryType = 8, .count = 1});
        player.items[PvpConfig::GetInstance()->need_item_id] = 0;
        player.finishedBattles[1001] = {.battleId = 1001, .battleCount = 3, .resetCount = 1};
    };
    // What is left for today, and how often prices have risen.
    const auto offers = [this] {
        // This request must come before the tuple. It begins the new day, while some of the values
        // below are read straight from the player, and the order in which the arguments are
        // evaluated isn't fixed.
        const auto draws = askFor<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws);
        const BattleData& stage = player.finishedBattles[1001];
        return std::tuple(player.items[PvpConfig::GetInstance()->need_item_id], arenaOf(player).refills,
                          askFor<ResponseDeadModeInfo>(e_command::getTower).resetsLeft,
                          askFor<PowerBuyCount>(e_command::getPowerBuyCount).boughtToday,
                          askFor<MyRandStoreItems>(e_command::getHonorStore).value3, draws.freeTimes,
                          stage.battleCount, stage.resetCount);
    };
    player.info.gems = 10'000;
    player.finishedBattles[1001] = {.battleId = 1001};
    const auto atFirst = offers();
    spend();
    EXPECT_NE(offers(), atFirst);
    // Nine o'clock plus 15 hours is midnight, so this stops one second before it.
    engine::advanceClock(15 * kHour - 1);
    EXPECT_NE(offers(), atFirst) << "a second before midnight";
    engine::advanceClock(1);
    EXPECT_EQ(offers(), atFirst);
}

// Repeats each request until it is refused. It must be granted as often as the server has promised, and as
// often again three days later.
TEST_F(EventsServerTest, DailyLimitsAreThosePromised) {
    const std::vector<std::uint32_t> formation = {
        player.teams.at(TEAM_PVP).members[0].cardId, 0, 0, 0, 0, 0, 0, 0, 0};
    const std::uint32_t friendId = world.players.begin()->first;
    // Tells whether the draw was granted: a refused one has another command as its first reply.
    const auto draws = [this](std::uint32_t kind) {
        return ask(e_command::drawLottery, LotteryRequest{.lotteryType = kind, .count = 1}).front().command ==
               e_command::lotteryResponse;
    };
    // Each case pairs the number that the server tells the player with a single try that returns
    // whether it was granted.
    const struct {
        const char* what;
        std::function<std::uint32_t()> left;
        std::function<bool()> use;
    } cases[] = {
        {"ways back to the tower's foot",
         [&] { return askFor<ResponseDeadModeInfo>(e_command::getTower).resetsLeft; },
         [&] { return askFor<ResponseDeadModeInfo>(e_command::resetTower).result; }},
        {"new offers of the honor store",
         [&] { return 10 - askFor<MyRandStoreItems>(e_command::getHonorStore).value4; },
         [&] { return askFor<RandMyStoreResult>(e_command::refreshHonorStore).result == 0; }},
        {"friendly fights",
         [&] {
             return askFor<ResFriendBattleInfo>(e_command::getFriendFormation,
                                                ReqFriendBattleInfo{.playerId = friendId})
                 .value1;
         },
         [&] {
             const StartPvpBattle request{.enemyId = friendId, .formation = formation};
             return ask(e_command::startFriendBattle, request).back().as<BattleProgress>().error_code == 0;
         }},
        {"calls to the world", [&] { return askFor<MyChatInfo>(e_command::getChatInfo).value1; },
         [&] {
             const SendChat call{.channel = CHAT_WORLD, .text = "Hello"};
             return ask(e_command::sendChat, call).back().as<SendChatResult>().result == 0;
         }},
        {"free draws for friends",
         [&] { return askFor<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeTimes; },
         [&] {
             // Tries twice at once, then waits ten minutes. The second try must fail, so each pass
             // through the loop uses up one draw.
             const bool isDrawn = draws(8);
             EXPECT_FALSE(draws(8)) << "the next free draw must wait";
             engine::advanceClock(600);
             // Returns the outcome of the first try, since the clock has moved on by now.
             return isDrawn;
         }},
        {"free draws for gems, in three days",
         [&] { return askFor<TokenFreeLotteryInfo>(e_command::getFreeGemDraws).freeCount == 0; },
         [&] { return draws(9); }},
    };
    // The second round is three days later, enough for the daily limits and also for the free draw
    // that comes back after three days.
    for (int day = 0; day < 2; ++day, engine::advanceClock(3 * kDay))
        for (const auto& [what, left, use] : cases) {
            player.info.gems = 1'000'000;
            player.items.clear();  // with horns, the player could send more public messages
            // Must be asked before the first use, which lowers the number.
            const auto told = static_cast<int>(left());
            int times = 0;
            while (times < 99 && use())
                ++times;
            EXPECT_EQ(times, told) << what;
            // Without this, a promise of 0 and an immediate refusal would pass as a match.
            EXPECT_GT(times, 0) << what;
        }
}

TEST_F(EventsServerTest, TheTavernHasNewGuestsEveryMidnight) {
    const auto guests = [this] { return askFor<MyLotteryPool>(e_command::getLotteryPool).value1; };
    const std::uint32_t first = guests();
    // Leads to 23 o'clock, when the guests of the morning must still be there. One more hour
    // brings midnight.
    engine::advanceClock(14 * kHour);
    EXPECT_EQ(guests(), first);
    engine::advanceClock(kHour);
    EXPECT_NE(guests(), first);
}

TEST_F(EventsServerTest, OtherGuestsCostMoreEachTimeUntilMidnight) {
    player.info.gems = 1'000;
    const auto price = [this] { return askFor<MyLotteryPool>(e_command::getLotteryPool).changePrice(); };
    // The price rises by 100 and stops at 300. The four changes cost 900, which leaves 100 of the
    // 1,000 gems.
    for (const std::uint32_t expected : {100u, 200u, 300u, 300u}) {
        EXPECT_EQ(price(), expected);
        ask(e_command::changeLotteryPool);
    }
    EXPECT_EQ(player.info.gems, 100);
    engine::advanceClock(kDay);
    EXPECT_EQ(price(), 100u);
    engine::advanceClock(kDay);
    // The change is the first request of the new day. The guests it pays for must stay, and the
    // next look at the pool must not replace them with those of midnight. The 100 gems left are
    // just enough for the first price.
    ask(e_command::changeLotteryPool);  // on a page that was opened before midnight
    const std::uint32_t paidFor = player.lotteryPool.value1;
    EXPECT_EQ(askFor<MyLotteryPool>(e_command::getLotteryPool).value1, paidFor);
}

TEST_F(EventsServerTest, InvitationsAreRewardedTwentyTimes) {
    const std::size_t mails = player.mails.size();
    for (int i = 0; i < 25; ++i) {
        // Each invited player sends the request himself, so it needs his session and not the one
        // that `ask` makes for Ann.
        Session session{.player = &world.addNewcomer("many" + std::to_string(i), "Many")};
        answers.give(world, session,
                     message(e_command::setReferrer, ReqAddReferrer{.referrerId = player.info.playerId}));
        EXPECT_EQ(session.replies.front().as<AckReferrer>().result, 0);
        EXPECT_EQ(session.player->mails.front().title, "Welcome!");
    }
    // The 25 newcomers are accepted and welcomed, but the inviter gets letters for just the first
    // 20.
    EXPECT_EQ(player.mails.size(), mails + 20);
}

TEST_F(EventsServerTest, OldAndSurplusLettersAreDeleted) {
    // Sends a request before counting, which gives the server the chance to delete letters.
    const auto titles = [this] {
        ask(e_command::getFriends);
        std::map<std::string, int> all;
        for (const MailStruct& mail : player.mails)
            ++all[mail.title];
        return all;
    };
    const auto write = [this](const char* title, int count,
                              const std::vector<MailAccessoryCell>& gifts = {}) {
        for (int i = 0; i < count; ++i)
            world.sendMail(player, title, "", gifts);
    };
    using All = std::map<std::string, int>;
    player.mails.clear();
    // The letters with gifts are the oldest of all and must still outlive those without.
    write("gift", 70, {{.kind = giftGold, .count = 1}});
    write("old", 20);
    engine::advanceClock(10 * kDay);
    write("new", 20);
    // 70 + 20 + 20 makes 110 letters, ten above the limit of 100, so the ten oldest without a gift
    // go.
    EXPECT_EQ(titles(), (All{{"gift", 70}, {"old", 10}, {"new", 20}}));
    write("gift", 50, {{.kind = giftGold, .count = 1}});
    // The gifts alone now exceed the limit. They are kept, and the 30 letters without a gift are
    // deleted.
    EXPECT_EQ(titles(), (All{{"gift", 120}}));
    write("last", 2);
    EXPECT_EQ(titles(), (All{{"gift", 120}, {"last", 1}})) << "the latest can be read in any case";
    // Now age counts: the last letter without a gift goes although it is the latest, while the
    // gifts stay.
    engine::advanceClock(31 * kDay);
    EXPECT_EQ(titles(), (All{{"gift", 120}}));
}

TEST_F(EventsServerTest, DailyTasksBeginAnew) {
    static constexpr std::uint32_t kWinTen = 4001;
    // Returns -1 when the task isn't in the list, which is different from a listed task without
    // progress.
    const auto progress = [this] {
        const auto tasks = askFor<ResultMyTask>(e_command::getTasks).tasks;
        const auto task = std::ranges::find(tasks, kWinTen, &TaskData::taskId);
        return task == tasks.end() ? -1 : static_cast<int>(task->progress);
    };
    EXPECT_EQ(progress(), 0);
    // The deeds are running totals that are never set back here. A daily task counts from the
    // total at the start of its day.
    player.own.of<Deeds>().wonStages = 10;
    EXPECT_EQ(progress(), 10);
    EXPECT_TRUE(
        askFor<ResultTaskReward>(e_command::claimTaskReward, ReqGetTaskReward{.taskId = kWinTen}).success);
    EXPECT_EQ(progress(), -1) << "done for today";
    engine::advanceClock(kDay);
    // This request begins the day while the total is still 10. With 13 afterwards, the progress is
    // 13 - 10 = 3.
    ask(e_command::getFriends);
    player.own.of<Deeds>().wonStages = 13;  // three more victories today, before the first request for tasks
    EXPECT_EQ(progress(), 3);

    // Midnight passes just before the claim.
    player.own.of<Deeds>().wonStages = 20;
    ++player.own.of<Deeds>().draws;
    player.mails.clear();
    // The clock stands at nine in the morning again, so this is the last second of the day.
    engine::advanceClock(15 * kHour - 1);
    EXPECT_EQ(progress(), 10);
    engine::advanceClock(1);
    const auto claim = [this](std::uint32_t task) {
        return askFor<ResultTaskReward>(e_command::claimTaskReward, ReqGetTaskReward{.taskId = task});
    };
    EXPECT_FALSE(claim(kWinTen).success);
    // The claim itself fails, but the code tells the player that the reward has come by letter.
    EXPECT_EQ(claim(kWinTen).rewardKind, kSentByLetter);
    EXPECT_NE(claim(4002).rewardKind, kSentByLetter) << "an unfinished task has no reward";
    // The two claims after midnight must not bring further letters.
    ASSERT_EQ(player.mails.size(), 1u);
    const std::vector<MailAccessoryCell>& things = player.mails[0].annex.cells;
    ASSERT_EQ(things.size(), 2u);
    EXPECT_EQ(things[0].kind, giftGems);
    EXPECT_EQ(things[1].kind, giftGold);
    // Another day without deeds: the task starts at 0, and the letter isn't sent a second time.
    engine::advanceClock(kDay);
    EXPECT_EQ(progress(), 0);
    EXPECT_EQ(player.mails.size(), 1u);

    static constexpr std::uint32_t kDrawOnce = 1401;
    player.own.of<Deeds>().draws = 5;
    // Replaces the list with a single finished task, so that the claim leads straight to its
    // successor.
    player.tasks = {{.taskId = kDrawOnce, .state = 1}};
    const auto claimed =
        askFor<ResultTaskReward>(e_command::claimTaskReward, ReqGetTaskReward{.taskId = kDrawOnce});
    EXPECT_EQ(claimed.nextTask.state, 1u) << "earlier progress must count for the next task";
}

}  // namespace
