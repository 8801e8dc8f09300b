// Lists of cards, teams, mails, the growth of power, the server's clock, and settings kept on the server.
#include <gmock/gmock.h>

#include <ctime>

#include "Classes/core/CardLists.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PlayerRecords.h"
#include "engine/base/clock.h"
#include "share/include/InitialPlayerConfig.h"
#include "tests/support/afresh.h"
#include "tests/support/own_tables.h"

using testing::ElementsAre;

namespace {

// Fills the global managers with cards and teams and checks the lists and values that come out.
// The fixture holds the engine's clock, so that tests about growing power and the server's time
// can move it on with advanceClock, and releases it after each test. Files go to a temporary
// folder, and the state starts afresh, because the global managers outlive a test. CountDown,
// MailManager and ServerRecord are tested on local objects instead.
class PlayerTest : public OwnTablesTest {
protected:
    PlayerTest() {
        engine::holdClock(0, 1'000'000);
        engine::setWritablePath(testing::TempDir() + "player/files/");
        startAfresh();
    }
    ~PlayerTest() override { engine::releaseClock(); }

    static void hold(std::uint32_t id, std::uint32_t kind, std::uint32_t quality, std::uint32_t level = 1) {
        my_card_data_manager.AddByID(
            id,
            CardData{.id = id, .configId = kind, .life = 1, .quality = quality, .star = 1, .level = level});
    }
    static void team(std::vector<std::uint32_t> cards, std::uint32_t leader) {
        OneTeam team{.teamType = TEAM_PVE, .leaderCardId = leader};
        for (const std::uint32_t card : cards)
            team.members.push_back({.cardId = card});
        g_team_manager.setOneTeam(team);
    }
};

constexpr std::uint32_t kHero = 121014, kMonster = 211028, kExperience = 213098, kChicken = 211100;

TEST_F(PlayerTest, CardListsPutTheTeamInFrontAndMonstersAtTheWeakEnd) {
    hold(1, kHero, 2, 5);
    hold(2, kHero, 4, 1);
    hold(3, kHero, 2, 9);
    hold(4, kMonster, 5);
    hold(5, kHero, 3);
    hold(6, kExperience, 3);
    hold(7, kChicken, 1);
    team({5, 0, 1, 77}, 5);  // card 77 doesn't exist
    // The team comes in its own order, without the empty place 0 and the missing 77. Then quality
    // goes before level: card 2 (quality 4, level 1) precedes card 3 (quality 2, level 9).
    EXPECT_THAT(GetHeroSortedAllID(true, false), ElementsAre(5, 1, 2, 3));
    // Monster 4 follows the heroes despite its quality of 5.
    EXPECT_THAT(GetHeroSortedAllID(true, true), ElementsAre(5, 1, 2, 3, 4, 6, 7));
    // Team members and heroes of purple quality or better can't be sold. Cards that are only for sale come
    // first, experience cards last.
    hold(8, kHero, 6);
    // Cards 5 and 1 are in the team, and heroes 2 and 8 have qualities 4 and 6. Monster 4 may go,
    // since the limit on quality is for heroes.
    EXPECT_THAT(GetSellableAllID(), ElementsAre(7, 4, 3, 6));
}

TEST_F(PlayerTest, ThousandsOfCardsAreListedAtOnce) {
    // The factors mix quality and level but give the same cards in each run: card 1 gets quality 1
    // + 7919 % 5 = 5 and level 1 + 104729 % 60 = 30.
    for (std::uint32_t id = 1; id <= 2000; ++id)
        hold(id, kHero + id % 7, 1 + id * 7919 % 5, 1 + id * 104729 % 60);
    const std::clock_t start = std::clock();
    const IdList ids = GetHeroSortedAllID(true, true);
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC / 10) << "processor time, so other programs don't count";
    EXPECT_EQ(ids.size(), 2000u);
    EXPECT_TRUE(std::ranges::is_sorted(ids, std::greater(), [](std::uint32_t id) {
        const CardData& card = *my_card_data_manager.GetByID(id);
        return std::pair(card.quality, card.level);
    }));
}

TEST_F(PlayerTest, TeamsKeepWhatEachCardWears) {
    OneTeam team{.teamType = TEAM_PVE, .leaderCardId = 2};
    for (const std::uint32_t card : {1u, 0u, 2u})
        team.members.push_back({.cardId = card, .equips = {.equipIds = {card * 11, 0}}});
    g_team_manager.setOneTeam(team);
    // This view drops the empty member, so two of the three are left.
    const OneTeam& shown = g_team_manager.getZeroRejectNowTeam();
    ASSERT_EQ(shown.members.size(), 2u);
    EXPECT_EQ(shown.members[0].cardId, 2u) << "the leader first";

    ASSERT_TRUE(g_team_manager.swapTeamData(TEAM_PVE, {2, 3, 1}));
    // Card 2 moved from the third place to the first and took 22 along.
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 0), 22);
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(2, 0), 11);
    // A place beyond the team answers 0, like an empty slot.
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(9, 0), 0);
    // Gear is taken off by its own id, without naming the card that wears it.
    g_team_manager.removeEquipment(22);
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 0), 0);

    const auto members = g_team_manager.getAllTeamMember().size();
    EXPECT_EQ(g_team_manager.getTeamByType(static_cast<e_TeamType>(77)), nullptr);
    EXPECT_EQ(g_team_manager.getAllTeamMember().size(), members)
        << "asking for an unknown team must not create it";
}

TEST_F(PlayerTest, PowerGrowsByThePointAlsoInTheBackground) {
    ASSERT_TRUE(InitialPlayerConfig::GetInstance()->LoadInitialPlayerConfig(
        std::string(SOURCE_FOLDER) + "assets/config/initial_player.xml"));
    const int cap = InitialPlayerConfig::GetInstance()->GetPower();
    CountDown power;
    power.set_up_interval(300);
    power.set_up_interval(0);  // ignored: power can't grow every 0 seconds
    // The last point grew at 1000 and the server's time is 1100, so 100 of the 300 seconds have
    // passed.
    power.up_server_time(1000, 1100, 10, true);
    EXPECT_EQ(power.get_up_need_time(), 200);
    for (int second = 0; second < 200; ++second)
        power.count_time_down();
    EXPECT_EQ(power.get_player_power(), 11);
    EXPECT_EQ(power.get_up_need_time(), 300);

    power.pausePowerCountDown();
    // 650 seconds make two points, 11 to 13, and 50 seconds of the next, which leaves 250.
    engine::advanceClock(650);
    power.resumePowerCountDown();
    EXPECT_EQ(power.get_player_power(), 13);
    EXPECT_EQ(power.get_up_need_time(), 250);
    power.pausePowerCountDown();
    // Enough for over 33,000 points, so the cap has to hold.
    engine::advanceClock(1e7);
    power.resumePowerCountDown();
    EXPECT_EQ(power.get_player_power(), cap);
}

TEST_F(PlayerTest, TheServersClockContinuesFromItsLastMessage) {
    resetStates();
    EXPECT_EQ(serverNow(), engine::wallSeconds());
    takeServerTime(500'000);
    engine::advanceClock(60);
    EXPECT_EQ(serverNow(), 500'060);
    takeServerTime(0);        // ignored: 0 isn't a time
    takeServerTime(500'059);  // ignored: one second off, as when a message arrives late
    EXPECT_EQ(serverNow(), 500'060);
    // A larger difference is accepted, and the clock jumps.
    takeServerTime(600'000);
    EXPECT_EQ(serverNow(), 600'000);
    resetStates();
    EXPECT_EQ(serverNow(), engine::wallSeconds());
}

TEST_F(PlayerTest, MailsAreSortedReadAndRemoved) {
    MailManager box;
    int badges = 0;
    box.registerWithTarget([&badges] { ++badges; });
    box.addMail({{.mailId = "old", .senderId = 5, .date = 1},
                 {.mailId = "read", .senderId = 5, .date = 9, .isRead = true},
                 {.mailId = "new", .senderId = 5, .date = 5}});
    box.sortMailList();
    // Unread mails come first, the newest in front; the read one is last although its date is the
    // latest.
    EXPECT_THAT(box.getMails(), ElementsAre(testing::Field(&MailStruct::mailId, "new"),
                                            testing::Field(&MailStruct::mailId, "old"),
                                            testing::Field(&MailStruct::mailId, "read")));
    box.setHasNewMail();
    EXPECT_TRUE(box.getHasNewMail());
    box.removeAllReadedMail({.mailIds = {"read", "old"}});
    EXPECT_EQ(box.getMails().size(), 2u) << "unread mail stays";
    box.getNewMail();
    // Sorting, marking and removing mails don't call the target.
    EXPECT_EQ(badges, 2);  // after the list has arrived, and for the new letter

    g_my_player_info.gold = 100;
    // The gold is the new total, not an increase: 350, not 450. A received card also marks its
    // kind as active.
    box.updatePlayerData(
        {.gold = 350, .cards = {CardData{.id = 9, .configId = kHero}}, .items = {{.itemId = 3, .count = 7}}});
    EXPECT_EQ(g_my_player_info.gold, 350);
    EXPECT_NE(my_card_data_manager.GetByID(9), nullptr);
    EXPECT_TRUE(IsActiveCard(kHero));
    EXPECT_EQ(my_item_data_manager.GetByID(3)->count, 7);
}

TEST_F(PlayerTest, SettingsOnTheServerAreNotInheritedByTheNextAccount) {
    ServerRecord records;
    records.setIntegerForKey("step", 5);
    // The list from the server comes after the change made here and must not undo it.
    records.init({.settings = {{.key = "step", .value = "3"}, {.key = "other", .value = "x7"}}});
    EXPECT_EQ(records.getIntegerForKey("step"), 5) << "the newer value stays";
    // The default of 4 is for missing keys; a value that is no number gives 0.
    EXPECT_EQ(records.getIntegerForKey("other", 4), 0);
    records.clear();
    EXPECT_EQ(records.getIntegerForKey("step", 9), 9);
}

}  // namespace
