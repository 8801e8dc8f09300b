// The page of events follows the server's replies: tabs come and go, and rewards are booked.
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/HeadStrip.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"
#include "tests/support/tells.h"

namespace {

// Feeds the page of events with replies and checks which tabs it shows and what is booked. The
// page shows a progress sign until its replies are there; tellEvents() delivers them, so it
// belongs after show(SCENE_ACTIVITIES). The tab to open is chosen through
// activityState().childType, which a test sets before it shows the page. Rewards end up in the
// global player, task list and activity records, and this has to work while another page is open,
// too.
class EventsScreenTest : public ScreenTest {
protected:
    // The offline reward has to stay last, since the checks before it expect a page that still
    // waits and has no firecracker tab. An event given 0 seconds counts as over.
    void tellEvents(std::uint32_t rechargeSeconds, std::uint32_t rebateSeconds) {
        answer(e_command::ackSingleRechargeRecord, AckSingleRechargeRecord{.value1 = rechargeSeconds});
        answer(e_command::ackDoubleRechargeStatus, AckDoubleRechargeStatus());
        answer(e_command::ackConsumeTotalList, AckConsumeTotalList{.value1 = 600, .value2 = rebateSeconds});
        EXPECT_FALSE(hasTab("acticity_firecracker")) << "before everything is known";
        EXPECT_TRUE(sight::find<WaitProgress>());
        answer(e_command::offlineReward, OfflineReward{.value1 = 120, .value2 = 85, .value3 = 40});
        play(0.7);
    }
    static bool hasTab(const char* name) { return sight::sees(LocalizedText(name)); }
};

TEST_F(EventsScreenTest, AnEndedEventLosesItsTabAndItsPage) {
    activityState().childType = EVENT_REBATE;
    show(SCENE_ACTIVITIES);
    tellEvents(0, 3);
    // The page of the open tab has requested the rebates once more.
    answer(e_command::ackConsumeTotalList, AckConsumeTotalList{.value1 = 600, .value2 = 3});
    EXPECT_TRUE(hasTab("acticity_rebate"));
    EXPECT_FALSE(hasTab("acticity_single_charge"));
    EXPECT_TRUE(sight::sees("Spend and receive"));
    // Longer than the 3 seconds that the rebates had left, so the event ends while its page is
    // open, and another tab has to take over.
    play(4);
    EXPECT_FALSE(hasTab("acticity_rebate"));
    EXPECT_NE(activityState().childType, EVENT_REBATE);
    // After a reconnect the page requests the rebates again, and now the event has time left.
    askAndAnswer(e_command::getRebates, e_command::ackConsumeTotalList, AckConsumeTotalList{.value2 = 100});
    play(0.2);
    EXPECT_TRUE(hasTab("acticity_rebate"));
    // The tabs have changed more than once by now, and an old strip left in the scene would make
    // it two.
    EXPECT_EQ(sight::count<HeadStrip>(*engine::director().runningScene()), 1);
}

TEST_F(EventsScreenTest, ARewardIsBookedOnWhateverPage) {
    show(SCENE_RECHARGE);
    g_taskList = {{.taskId = 734, .state = 1}};
    const int gold = g_my_player_info.gold;
    const ResultTaskReward reward{.success = true, .taskId = 734, .rewardKind = 1, .rewardValue = 50};
    askAndAnswer(e_command::claimTaskReward, e_command::resultTaskReward, reward);
    answer(e_command::resultTaskReward, reward);  // a repeated answer, which must not count
    // The reward is added once although the reply came twice, and the rewarded task leaves the
    // list.
    EXPECT_EQ(g_my_player_info.gold, gold + 50);
    EXPECT_TRUE(g_taskList.empty());
    answer(e_command::ackConsumeTotalReward,
           AckConsumeTotalReward{.gold = 70, .gems = 7, .rowId = 500, .claimed = 1});
    // This reply carries the new total, not a gain, so 70 replaces the gold counted above.
    EXPECT_EQ(g_my_player_info.gold, 70);
    EXPECT_TRUE(activityState().g_consumeRecord.records[500].claimed);
    // Result 1 is a refusal, and the gold in such a reply must leave the total alone.
    answer(e_command::ackConsumeTotalReward, AckConsumeTotalReward{.result = 1});
    EXPECT_EQ(g_my_player_info.gold, 70);
}

TEST_F(EventsScreenTest, NoReplyBreaksAnEventsPage) {
    for (int page = EVENT_MAP; page <= EVENT_NEWS; ++page) {
        activityState().childType = page;
        show(SCENE_ACTIVITIES);
        answer(e_command::offlineReward, OfflineReward{.value1 = -1, .value2 = -5, .value3 = -9});
        // 4,000,000,000 fits 32 unsigned bits but would read as -294,967,296 in signed ones.
        answer(e_command::ackConsumeTotalList,
               AckConsumeTotalList{.value1 = 4'000'000'000, .value2 = 4'000'000'000, .rows = {{}}});
        answer(e_command::ackDoubleRechargeStatus, AckDoubleRechargeStatus());
        answer(e_command::ackSingleRechargeRecord,
               AckSingleRechargeRecord{
                   .value1 = 1,
                   .records = {SingleRechargeRecord{.rowId = 60, .value = 4'000'000'000, .flag = true}}});
        answer(e_command::ackHotSpringState, AckHotSpringState{.state = 4'000'000'000});
        answer(e_command::ackReferrerInfo,
               AckReferrerInfo{.name = "%s%n\xff" + std::string(10'000, 'W'),
                               .headConfigId = 7,
                               .headGrade = -1,
                               .value5 = -1,
                               .rewards = {{.kind = 9}, {.kind = 5, .configId = 7, .count = 1}}});
        play(0.5);
        // Even with a flagged record of a huge value, no tier may offer its reward.
        for (const auto& [price, tier] : CActivity::GetInstance()->GetSingleRechargeInfo().tiers)
            EXPECT_FALSE(activityState().g_singleRechargeRecord.canTake(tier)) << price;
        fingers::tapAll();
        // The taps may have led to another page, so this one is opened afresh for the replies
        // below.
        show(SCENE_ACTIVITIES);
        // Answers that the page hasn't asked for.
        for (const std::uint32_t odd : {0u, 7u, 0x80000000u, 0xFFFFFFFFu}) {
            answer(e_command::monthCard, AckMonthlyAwardLastDay{.lastDay = odd});
            answer(e_command::ackHotSpring, AckHotSpring{.power = odd});
            answer(e_command::ackConsumeTotalReward,
                   AckConsumeTotalReward{.gold = odd, .gems = odd, .rowId = odd, .claimed = 1});
            answer(e_command::ackSingleRechargeReward,
                   AckSingleRechargeReward{.gold = odd, .gems = odd, .rowId = odd, .rowValue = odd});
            answer(e_command::buyOfflinePowerResult, BuyOfflinePowerResult{.power = odd, .gems = odd});
            answer(e_command::ackReferrer, AckReferrer{.name = "%s%n\xff", .headConfigId = toInt(odd)});
            play(0.1);
        }
        fingers::tapAll();
    }
}

TEST_F(EventsScreenTest, RocketsNeedRoomInBothBags) {
    activityState().childType = EVENT_ROCKETS;
    holdItems({{126, 10}});
    giveSampleGear(10);
    // Room is counted from what the player holds now, so 0 means a bag that is exactly full. The
    // page is shown anew on each call and therefore needs its replies again before the tap.
    const auto light = [this](int cardRoom, int equipRoom) {
        g_my_player_info.cardBagSize = static_cast<int>(my_card_data_manager.size()) + cardRoom;
        g_my_player_info.equipBagSize = static_cast<int>(my_equip_data_manager.size()) + equipRoom;
        show(SCENE_ACTIVITIES);
        tellEvents(0, 0);
        fingers::tap(*sight::button("Ten rockets"));
    };
    // With both bags full, the complaint about the cards comes alone.
    light(0, 0);
    EXPECT_TRUE(sight::seesFilled(LocalizedText("battle_menu_bag_is_full")));
    EXPECT_FALSE(sight::seesFilled(LocalizedText("battle_equip_bag_is_full")));
    light(1, 0);
    EXPECT_TRUE(sight::seesFilled(LocalizedText("battle_equip_bag_is_full")));
    // One free place in each bag is enough to start, though ten rockets are lit.
    light(1, 1);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_LOTTERY_ANIMATION);
}

}  // namespace
