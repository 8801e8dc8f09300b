// The clock of the server's machine is wrong for a while. A player plays meanwhile, and then the clock is
// corrected.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "localserver/Answers.h"
#include "localserver/Arena.h"
#include "localserver/CampWar.h"
#include "localserver/Events.h"
#include "localserver/Trade.h"
#include "tests/support/noon.h"

using testing::IsSupersetOf;

namespace {

// Runs one player's requests against a world in the same process while the held wall clock jumps,
// and checks that waits, days, months, letters and the camp war come out right afterwards.
// Requests go through ask() to Answers and change the World that the fixture owns; readers such as
// spent() or swords() then look at the result. Tests steer a steady and a wall clock: setClock
// makes them disagree, advanceClock moves them on together. A restart of the server is a new World
// built from saved(), so the account is looked up anew at each use.
constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;
const std::string kConfig = std::string(SOURCE_FOLDER) + "assets/config/";

struct WrongClockTest : BeginsAtNoon, testing::Test {
    // Each call has its own Session. Of several replies the last one counts; without a reply the
    // caller gets a default Reply, which a check can't tell from an answer with the same values.
    template <class Reply = ErrorNo>
    Reply ask(e_command command, const auto&... record) {
        const TableSet::Use tables(world->tables);
        Session session{.player = world->findAccount("ann")};
        answers.give(*world, session, message(command, record...));
        return session.replies.empty() ? Reply() : session.replies.back().as<Reply>();
    }
    Player& ann() { return *world->findAccount("ann"); }
    // The tests' sign of a new day: they set item 125 to 0 or 3, and a day's beginning brings 10.
    // This sends no request, so a test sends one first if the day may have changed.
    int swords() { return ann().items[125]; }
    std::uint32_t spent() { return ask<AckConsumeTotalList>(e_command::getRebates).gemsSpent(); }
    std::uint32_t secondsToWar() { return ask<AncientRuinsInitCamp>(e_command::getCampWar).secondsToStart; }
    std::uint32_t secondsToChest() { return ask<AckSelfRankInfo>(e_command::getOwnRank).seasonSeconds; }
    std::int64_t secondsToRound() {
        const auto league = ask<LeagureInfo>(e_command::getLeague);
        return std::max(league.openTime, league.nextRoundTime) - engine::wallSeconds();
    }
    std::vector<std::int32_t> offers() {
        std::vector<std::int32_t> slots;
        for (const RandStoreItem& offer : ask<MyRandStoreItems>(e_command::getHonorStore).items)
            slots.push_back(offer.slot);
        return slots;
    }
    // The titles of the letters whose dates are right: neither in the future nor too old.
    std::set<std::string> letters() {
        std::set<std::string> titles;
        for (const MailStruct& mail : ask<AckMailList>(e_command::getMails).mails)
            if (mail.date <= engine::wallSeconds() && mail.date > engine::wallSeconds() - 30 * kDay)
                titles.insert(mail.title);
        return titles;
    }
    MailStruct& write(const char* title, const std::vector<MailAccessoryCell>& gifts = {}) {
        const TableSet::Use tables(world->tables);
        return world->sendMail(ann(), title, "", gifts);
    }
    // Uses features that store a date.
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
    // The steady clock goes on by 30 seconds whatever the wall clock does, so the two disagree
    // about the time that has passed: after a jump of one day, 30 seconds against 86400.
    static void setClock(std::int64_t wall) { engine::holdClock(engine::steadySeconds() + 30, wall); }

    std::unique_ptr<World> world = std::make_unique<World>(kConfig);
    Answers answers;
};

}  // namespace

// Eight rounds: four errors of the clock, each put right with and without a restart. Results are
// compared a minute after the first noon, at the next midnight and up to two weeks later.
TEST_F(WrongClockTest, ACorrectedClockCostsThePlayerNothing) {
    for (const int days : {1, 30, -1, -30})
        for (const bool restarts : {false, true}) {
            SCOPED_TRACE(std::to_string(days) +
                         (restarts ? " days off, put right while the server rests" : " days off"));
            engine::holdClock(1000, noon());
            world = std::make_unique<World>(kConfig);
            {
                const TableSet::Use tables(world->tables);
                world->addVeteran("ann", "Ann").info.gems = 10'000;
                ann().mails.clear();
                // Both dates must stay within the 30 days of letters() until the last look, when
                // the gift is 20 + 0.5 + 2 = 22.5 days old.
                write("A gift", {{.kind = giftGold, .count = 1}}).date -= 20 * kDay;
                write("News").date -= kDay;
            }
            play();
            const std::uint32_t before = spent();
            const std::vector<std::int32_t> offered = offers();
            ASSERT_GT(before, 0u);

            setClock(noon() + days * kDay);
            play();
            write("Meanwhile");
            const std::uint32_t hero = ann().teams.at(TEAM_PVP).leaderCardId;
            EXPECT_TRUE(fightsInCampWar(ann(), {hero}));
            // The total over all time, since spent() tells only one month's sum and the wrong
            // clock may show another month. After the correction both must agree.
            const auto everSpent = static_cast<std::uint32_t>(ann().own.of<SpentGems>().count);
            // Two calls of setClock have moved the steady clock by 60 seconds, so the wall clock
            // now shows what it would have shown without any error.
            setClock(noon() + 60);
            if (restarts)
                world = std::make_unique<World>(kConfig, world->saved());

            EXPECT_EQ(secondsToWar(), engine::atHour(noon(), 19) - noon() - 60)
                << "the war must begin this evening";
            EXPECT_FALSE(ask<AncientRuinsInitCamp>(e_command::getCampWar).mayJoin)
                << "the player has joined the war already";
            EXPECT_TRUE(fightsInCampWar(ann(), {hero}));
            // The limits are the longest waits accepted. A wait that ends at a moment given by a
            // clock 30 days ahead would exceed them by far, as 2592000 seconds would come on top.
            EXPECT_LE(ask<MyRandStoreItems>(e_command::getHonorStore).value2, 6 * kHour);
            EXPECT_LE(ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeCount, 600u);
            EXPECT_LE(ask<TokenFreeLotteryInfo>(e_command::getFreeGemDraws).freeCount, 3 * kDay);
            EXPECT_EQ(spent(), everSpent) << "this month's, and what was spent meanwhile";
            EXPECT_EQ(swords(), 0) << "the corrected clock must not begin another day";
            EXPECT_THAT(letters(), IsSupersetOf({"A gift", "News", "Meanwhile"}));
            EXPECT_EQ(offers(), offered);
            EXPECT_LE(secondsToRound(), 7 * kDay);
            const std::uint32_t wait = secondsToChest();
            EXPECT_GT(wait, 0u);
            EXPECT_LE(wait, 7 * kDay);

            // The last argument takes the next day, so this is midnight exactly, 19 hours before
            // the next war.
            engine::advanceClock(static_cast<double>(engine::atHour(noon(), 0, 1) - engine::wallSeconds()));
            EXPECT_FALSE(fightsInCampWar(ann(), {hero}));
            EXPECT_EQ(secondsToWar(), 19 * kHour) << "and every evening";
            EXPECT_EQ(swords(), 10) << "the next day begins as any other";
            EXPECT_EQ(spent(), everSpent);
            engine::advanceClock(2.0 * kDay);
            EXPECT_THAT(letters(), IsSupersetOf({"A gift", "News", "Meanwhile"}));
            // 14.5 days have now gone by since noon, more than the 7 days that the wait could
            // last. The letters are checked before this step, as the gift is now over 30 days old.
            engine::advanceClock(12.0 * kDay);
            EXPECT_EQ(secondsToChest(), 0u);
        }
}

// Searches the source text, so even a comment that spells one of these calls fails the test. The
// final count keeps an emptied folder from passing without a check.
TEST(WorldClockTest, NoFeatureReadsTheMachinesClock) {
    int files = 0;
    for (const auto& file :
         std::filesystem::directory_iterator(std::string(SOURCE_FOLDER) + "localserver/answers")) {
        const std::string text = engine::readFile(file.path().string()).value_or("");
        for (const char* const clock : {"wallSeconds()", "localTime()", "GetNowSeason()"})
            EXPECT_EQ(text.find(clock), std::string::npos)
                << file.path() << ": " << clock << " may be wrong; worldSeconds() isn't";
        ++files;
    }
    EXPECT_GT(files, 20);
}

TEST_F(WrongClockTest, LettersLastWhileTheClockIsAheadForDays) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").mails.clear();
    }
    ask(e_command::getOwnRank);
    write("A gift", {{.kind = giftGold, .count = 1}});
    for (const int days : {-2, 90, 120, 40}) {  // behind, far ahead, further ahead, then partly back
        setClock(noon() + days * kDay);
        ask(e_command::getMails);
    }
    for (int day = 0; day < 5; ++day) {
        // Counts the mails themselves, because letters() judges dates by the wall clock, which
        // stays 40 days ahead here.
        EXPECT_EQ(ask<AckMailList>(e_command::getMails).mails.size(), 1u) << "day " << day;
        engine::advanceClock(1.0 * kDay);
    }
}

// The server was once started while the clock was a month ahead, which the server couldn't know.
TEST_F(WrongClockTest, EachEveningIsANewDayAfterAWrongStart) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann");
    }
    ask(e_command::getOwnRank);
    // Saves before the clock changes, so that the old world has no part in the new time. The
    // steady clock begins at 10 each time, as after a restart of the machine, and can't tell how
    // long the server was down.
    const auto startAt = [this](std::int64_t wall) {
        const SavedWorld saved = world->saved();
        engine::holdClock(10, wall);
        world = std::make_unique<World>(kConfig, saved);
        ask(e_command::getOwnRank);
    };
    startAt(noon() + 30 * kDay);
    // Days 1 to 29 lie before the wrong start, days 31 to 39 after it. The starts are at 11, 10
    // and 12 o'clock in turn, 23 or 26 hours apart, so a day must begin by the calendar and not
    // after 24 hours.
    for (int day = 1; day < 40; ++day) {
        ann().items[125] = 0;
        startAt(noon() + day * kDay - day % 3 * kHour);
        EXPECT_EQ(swords(), 10) << "day " << day;
    }
}

// The steady clock of a virtual machine stands still while its host sleeps.
TEST_F(WrongClockTest, EachEveningIsANewDayThoughTheHostHasSlept) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann");
    }
    ask(e_command::getOwnRank);
    for (int day = 1; day < 5; ++day) {
        ann().items[125] = 0;
        // The wall clock goes on by 25 and 23 hours in turn, the steady one by 30 seconds. Unlike
        // a correction, this has to begin a day.
        setClock(noon() + day * kDay + day % 2 * kHour);
        ask(e_command::getOwnRank);
        EXPECT_EQ(swords(), 10) << "day " << day;
    }
}

TEST_F(WrongClockTest, AClockSetBackByHoursProlongsNoWait) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").info.power = 0;
    }
    ask(e_command::drawLottery, LotteryRequest{.lotteryType = 8, .count = 1});
    // A wait of 600 seconds that ended at a fixed wall time would now last 5 hours longer, 18600
    // seconds.
    setClock(noon() - 5 * kHour);
    EXPECT_LE(ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeCount, 600u);
    engine::advanceClock(1.0 * kHour);
    EXPECT_EQ(ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeCount, 0u);
    EXPECT_GT(ann().info.power, 0) << "and power grows on";
}

TEST_F(WrongClockTest, ACorrectionBySecondsBringsOneMidnight) {
    const std::int64_t midnight = engine::atHour(noon(), 0, 1);
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann");
    }
    ask(e_command::getOwnRank);
    ann().items[125] = 0;
    engine::advanceClock(static_cast<double>(midnight - noon()));
    ask(e_command::getOwnRank);
    EXPECT_EQ(swords(), 10);
    ann().items[125] = 3;
    // The clock goes to 23:59:59, 0:00:01, 23:59:58 and 0:00:02, so it enters the new day twice
    // more. The steady clock stands still, as a correction takes no time.
    for (const int seconds : {-1, 1, -2, 2}) {
        engine::holdClock(engine::steadySeconds(), midnight + seconds);
        ask(e_command::getOwnRank);
    }
    EXPECT_EQ(swords(), 3);
}

TEST_F(WrongClockTest, ACorrectionBySecondsBeginsOneMonth) {
    std::tm first = engine::localTime(noon());
    // In December tm_mon becomes 12, so this relies on momentOf carrying over into the next year,
    // as mktime does.
    first = {.tm_mday = 1, .tm_mon = first.tm_mon + 1, .tm_year = first.tm_year, .tm_isdst = -1};
    const std::int64_t month = engine::momentOf(first);
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").info.gems = 10'000;
    }
    engine::advanceClock(static_cast<double>(month - noon() - 100));
    ask(e_command::buyCardBag);
    engine::advanceClock(103);
    ASSERT_EQ(spent(), 0u);
    for (const int seconds : {-2, 2}) {
        engine::holdClock(engine::steadySeconds(), month + seconds);
        ask(e_command::getOwnRank);
    }
    // Only the purchase below may count: if the steps had brought the old month's sum back,
    // spent() would exceed the gems paid here.
    const int gems = ann().info.gems;
    ask(e_command::buyCardBag);
    EXPECT_EQ(spent(), static_cast<std::uint32_t>(gems - ann().info.gems));
}

TEST_F(WrongClockTest, AMonthReturnsAfterTwoStepsBack) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").info.gems = 10'000;
    }
    ask(e_command::buyCardBag);
    const std::uint32_t before = spent();
    ASSERT_GT(before, 0u);
    for (const int days : {-30, -60, 0}) {
        setClock(noon() + days * kDay + 60);
        ask(e_command::getOwnRank);
    }
    // The sum must last into the next day, so noon() mustn't fall on the last day of a month: a
    // new month begins with 0.
    engine::advanceClock(1.0 * kDay);
    EXPECT_EQ(spent(), before);
}

TEST_F(WrongClockTest, ALetterThatCameMeanwhileStaysInAnEmptyMailbox) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann").mails.clear();
    }
    ask(e_command::getOwnRank);
    setClock(noon() - 40 * kDay);
    ask(e_command::getOwnRank);
    // Dated 40 days back, the letter would be too old for letters() once the clock is right, so
    // the correction has to move its date, too.
    write("Meanwhile", {{.kind = giftGold, .count = 1}});
    setClock(noon() + 60);
    for (int day = 0; day < 5; ++day) {
        EXPECT_TRUE(letters().contains("Meanwhile")) << "day " << day;
        engine::advanceClock(1.0 * kDay);
    }
}

TEST_F(WrongClockTest, AWarEndsThoughTheClockSkipsItsEnd) {
    {
        const TableSet::Use tables(world->tables);
        world->addVeteran("ann", "Ann");
    }
    ask(e_command::joinCampWar);
    const std::int64_t end = world->own.of<CampWar>().ends;
    // One request comes 60 seconds before the end and the next 120 seconds after it. None falls on
    // the end itself, yet the letter must come.
    engine::advanceClock(static_cast<double>(end - engine::wallSeconds() - 60));
    ask(e_command::getCampWar);
    setClock(end + 120);
    ask(e_command::getCampWar);
    EXPECT_TRUE(letters().contains("Camp war"));
}

TEST_F(WrongClockTest, AWarEndsWhileTheMachineIsOff) {
    // The steady clock begins anew with the machine. At 10 it is behind the 1000 of the saved
    // world; at 5000 it is ahead and looks like 4000 seconds of running, though a day has passed.
    for (const double sinceStart : {10.0, 5000.0}) {  // seconds since the machine was started again
        SCOPED_TRACE(sinceStart);
        engine::holdClock(1000, noon());
        world = std::make_unique<World>(kConfig);
        {
            const TableSet::Use tables(world->tables);
            world->addVeteran("ann", "Ann");
        }
        ask(e_command::joinCampWar);
        const SavedWorld saved = world->saved();
        engine::holdClock(sinceStart, noon() + kDay);
        world = std::make_unique<World>(kConfig, saved);
        EXPECT_TRUE(ask<AncientRuinsInitCamp>(e_command::getCampWar).mayJoin) << "the next one";
        EXPECT_TRUE(letters().contains("Camp war")) << "with the reward";
    }
}
