// The server's clock is ahead for a while; some play then, and it is put right.
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "localserver/Answers.h"
#include "localserver/Arena.h"
#include "localserver/Trade.h"
#include "tests/support/noon.h"

namespace {

constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;
const std::string kConfig = std::string(SOURCE_FOLDER) + "assets/config/";

struct WrongClockTest : BeginsAtNoon, testing::Test {
    template <class Reply = ErrorNo>
    Reply ask(e_command command, const auto&... record) {
        const TableSet::Use tables(world->tables);
        Session session{.player = world->findAccount("ann")};
        answers.give(*world, session, message(command, record...));
        return session.replies.empty() ? Reply() : session.replies.back().as<Reply>();
    }
    Player& ann() { return *world->findAccount("ann"); }
    int swords() { return ann().items[125]; }
    std::uint32_t spent() { return ask<AckConsumeTotalList>(e_command::getRebates).gemsSpent(); }
    std::uint32_t secondsToWar() { return ask<AncientRuinsInitCamp>(e_command::getCampWar).secondsToStart; }
    std::uint32_t secondsToChest() { return ask<AckSelfRankInfo>(e_command::getOwnRank).seasonSeconds; }
    std::int64_t secondsToRound() {
        const auto league = ask<LeagureInfo>(e_command::getLeague);
        return std::max(league.openTime, league.nextRoundTime) - engine::wallSeconds();
    }
    // All that has its time.
    void play() {
        ask(e_command::getOwnRank);
        ask(e_command::claimSeasonAward);
        ask(e_command::joinCampWar);
        ask(e_command::getLeague);
        ask(e_command::getHonorStore);
        ask(e_command::drawLottery, LotteryRequest{.lotteryType = 8, .count = 1});
        ask(e_command::drawLottery, LotteryRequest{.lotteryType = 9, .count = 1});
        ask(e_command::buyCardBag);
        ann().items[125] = 0;
    }

    std::unique_ptr<World> world = std::make_unique<World>(kConfig);
    Answers answers;
};

}  // namespace

TEST_F(WrongClockTest, ComesRightAgainAndCostsNobodyAnything) {
    for (const int daysAhead : {1, 30})
        for (const bool restarts : {false, true}) {
            SCOPED_TRACE(std::to_string(daysAhead) +
                         (restarts ? " days, put right while the server rests" : " days"));
            engine::holdClock(1000, noon());
            world = std::make_unique<World>(kConfig);
            {
                const TableSet::Use tables(world->tables);
                Player& player = world->addVeteran("ann", "Ann");
                player.info.gems = 10'000;
                player.mails.clear();
                world->sendMail(player, "A gift", "", {{.kind = giftGold, .count = 1}}).date -= 20 * kDay;
            }
            play();
            const std::uint32_t before = spent();
            ASSERT_GT(before, 0u);

            engine::advanceClock(static_cast<double>(daysAhead * kDay));
            play();
            const std::uint32_t hero = ann().teams.at(TEAM_PVP).leaderCardId;
            EXPECT_TRUE(fightsInCampWar(ann(), {hero}));
            engine::holdClock(2000, noon() + 60);
            if (restarts)
                world = std::make_unique<World>(kConfig, world->saved());

            EXPECT_EQ(secondsToWar(), engine::atHour(noon(), 19) - noon() - 60) << "tonight";
            EXPECT_LE(ask<MyRandStoreItems>(e_command::getHonorStore).value2, 6 * kHour);
            EXPECT_LE(ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeCount, 600u);
            EXPECT_LE(ask<TokenFreeLotteryInfo>(e_command::getFreeGemDraws).freeCount, 3 * kDay);
            EXPECT_GT(spent(), before) << "this month's, and what was spent meanwhile";
            EXPECT_EQ(swords(), 0) << "one day more is enough";
            EXPECT_TRUE(std::ranges::any_of(ann().mails, [](const MailStruct& mail) {
                return mail.title == "A gift" && mail.date <= engine::wallSeconds();
            }));
            EXPECT_LE(secondsToRound(), 7 * kDay);
            const std::uint32_t wait = secondsToChest();
            EXPECT_GT(wait, 0u);
            EXPECT_LE(wait, 7 * kDay);

            engine::holdClock(3000, engine::atHour(noon(), 0, 1));
            EXPECT_FALSE(fightsInCampWar(ann(), {hero}));
            EXPECT_EQ(secondsToWar(), 19 * kHour) << "and every evening";
            EXPECT_EQ(swords(), 10) << "the next day begins as any other";
            engine::advanceClock(14.0 * kDay);
            EXPECT_EQ(secondsToChest(), 0u);
        }
}

TEST_F(WrongClockTest, CorrectedByAMomentItBringsOneMidnight) {
    const std::int64_t midnight = engine::atHour(noon(), 0, 1);
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann");
    }
    ask(e_command::getOwnRank);
    ann().items[125] = 0;
    engine::holdClock(2000, midnight);
    ask(e_command::getOwnRank);
    EXPECT_EQ(swords(), 10);
    ann().items[125] = 3;
    for (const int seconds : {-1, 1, -2, 2}) {
        engine::holdClock(2000, midnight + seconds);
        ask(e_command::getOwnRank);
    }
    EXPECT_EQ(swords(), 3);
}

TEST_F(WrongClockTest, CorrectedByAMomentItBeginsOneMonth) {
    std::tm first = engine::localTime(noon());
    first = {.tm_mday = 1, .tm_mon = first.tm_mon + 1, .tm_year = first.tm_year, .tm_isdst = -1};
    const std::int64_t month = engine::momentOf(first);
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").info.gems = 10'000;
    }
    engine::holdClock(2000, month - 100);
    ask(e_command::buyCardBag);
    engine::holdClock(2000, month + 3);
    ASSERT_EQ(spent(), 0u);
    for (const int seconds : {-2, 2}) {
        engine::holdClock(2000, month + seconds);
        ask(e_command::getOwnRank);
    }
    const int gems = ann().info.gems;
    ask(e_command::buyCardBag);
    EXPECT_EQ(spent(), static_cast<std::uint32_t>(gems - ann().info.gems));
}
