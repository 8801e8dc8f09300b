// The pages of events, most of them in several states, such as with and without something to take.
#include "tests/support/events.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/SocialRecords.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the pages of events, each in the states that matter to it. A common setup fills the data
// for all pages and names the one to open, and an optional extra step then overrides what the
// picture is about. Most states share a helper that enters the events before their follow-up step,
// and those that need other timing or their own taps spell this out. The referrer page gets its
// data from a reply delivered after that.
constexpr std::uint32_t kDay = 86'400;

void player(ActivityType page) {
    becomeSamplePlayer();
    g_monthBuyLastDay = 0;
    // Task 734 stands for the first recharge: listed like this it is open, with state 1 it can be
    // taken, and once it is missing it has been taken.
    g_taskList = {{.taskId = 734}};
    rechargeState() = {};
    // Both timers show 12 days, 7 hours, 58 minutes and 3 seconds. The whole state is replaced, so
    // nothing from another event page is left in it.
    activityState() = {.childType = page,
                       .g_singleRechargeRecord = {.timeLeft = TimeLeft(12 * kDay + 28'683)},
                       .g_consumeRecord = {.timeLeft = TimeLeft(12 * kDay + 28'683), .consumeTotal = 1240},
                       .offline = {.value1 = 120, .value2 = 85, .value3 = 40}};
    // The map key repeats the rowId, here and in the two records below.
    activityState().g_consumeRecord.records[500] = ConsumeTotalData{.rowId = 500, .claimed = true};
    activityState().g_singleRechargeRecord.records[60] =
        SingleRechargeRecord{.rowId = 60, .value = 0, .flag = true};
    activityState().g_singleRechargeRecord.records[300] = SingleRechargeRecord{.rowId = 300, .value = 1};
}

// Builds a setup to be run later. The extra step comes after the common data, so that its changes
// aren't overwritten.
std::function<void()> at(ActivityType page, std::function<void()> also = {}) {
    return [page, also = std::move(also)] {
        player(page);
        // Calling an empty std::function throws, so a page without an extra step is skipped here.
        if (also)
            also();
    };
}

// The wait is in seconds: 0 is ready at once, and 13,330 is 3 hours, 42 minutes and 10 seconds. A
// taken spring also has a wait of 0, so only the flag tells it from a ready one.
void spring(std::uint32_t wait, bool isTaken) {
    activityState().hotSpring = {TimeLeft(wait), true, isTaken};
}

// The result chooses between the two pictures: 1 for the open page and 0 for the finished one. The
// long name tests the room for it, and the rewards cover three kinds, the first of them without a
// configId.
AckReferrerInfo gifts(int result) {
    return {.result = result,
            .name = "Keeper of the Eternal Flame and Lantern",
            .headConfigId = 153048,
            .headGrade = 4,
            .value5 = 1'000'004'178,
            .rewards = {{.kind = 1, .count = 100},
                        {.kind = 2, .configId = 126, .count = 3},
                        {.kind = 5, .configId = 142078, .count = 1}}};
}

std::function<void()> referrer(int result) {
    return [result] {
        hear([result](IEventObserver& screen) {
            // Made inside the callback, so each delivery gets a fresh record that the screen may
            // change.
            AckReferrerInfo reply = gifts(result);
            screen.OnGetHamInfoCallback(reply);
        });
    };
}

PictureState page(std::string name, std::function<void()> prepare, std::function<void()> then = {}) {
    // Wraps the follow-up step, which may be empty, so that the events are entered first.
    return {std::move(name), SCENE_ACTIVITIES, std::move(prepare), 0.1f, enterEvents(std::move(then))};
}

// "awaited" has no follow-up step, so it shows the events page as it is before enterEvents has
// run.
const Pictures kEvents{
    "events",
    {{"awaited", SCENE_ACTIVITIES, at(EVENT_ROCKETS), 2},
     page("rockets", at(EVENT_ROCKETS,
                        [] {
                            holdItems({{126, 23}});
                        })),
     {"rockets_bag_full", SCENE_ACTIVITIES,
      at(EVENT_ROCKETS,
         [] {
             holdItems({{126, 23}});
             // Less than the number of heroes the sample player holds, which makes the bag full.
             g_my_player_info.cardBagSize = 1;
         }),
      0.1f,
      [] {
          // The first parentheses build the step and the second run it. The tap must follow, since
          // its button belongs to the page entered here.
          enterEvents()();
          fingers::tap(engine::Point{176, 206});
      }},
     page("spending", at(EVENT_REBATE)),
     page("spending_scrolled", at(EVENT_REBATE),
          [] {
              fingers::drag({300, 300}, {300, 700});
          }),
     page("spending_rich", at(EVENT_REBATE,
                              [] {
                                  // Replaces the whole record, so the claimed row of 500 is gone
                                  // too. The total stays just below the int limit of
                                  // 2,147,483,647.
                                  activityState().g_consumeRecord = {.timeLeft = TimeLeft(99 * kDay),
                                                                     .consumeTotal = 1'999'999'999};
                              })),
     page("first_recharge", at(EVENT_FIRST_RECHARGE)),
     page("first_recharge_done", at(EVENT_FIRST_RECHARGE,
                                    [] {
                                        rechargeState().g_firstRechargeRecord =
                                            AckDoubleRechargeStatus{.firstRechargeDone = true, .flag2 = true};
                                        // The task is now done but still listed, so its reward
                                        // waits to be taken.
                                        g_taskList = {{.taskId = 734, .state = 1, .progress = 1}};
                                    })),
     page("first_recharge_taken", at(EVENT_FIRST_RECHARGE,
                                     [] {
                                         rechargeState().g_firstRechargeRecord = AckDoubleRechargeStatus{
                                             .firstRechargeDone = true, .flag2 = true};
                                         // The recharge is marked as done just as before; the
                                         // missing task alone tells that the reward was taken.
                                         g_taskList.clear();
                                     })),
     page("big_recharge", at(EVENT_BIG_RECHARGE)),
     page("big_recharge_scrolled", at(EVENT_BIG_RECHARGE),
          [] {
              fingers::drag({300, 300}, {300, 700});
          }),
     page("month_card", at(EVENT_MONTH_CARD)),
     page("month_card_bought", at(EVENT_MONTH_CARD, [] { g_monthBuyLastDay = 30; })),
     page("missed_power", at(EVENT_MISSED_POWER)),
     page("missed_power_none", at(EVENT_MISSED_POWER,
                                  [] {
                                      // Sets value2 to 0, where the common setup has 85, for the
                                      // picture with nothing to get back.
                                      activityState().offline = {.value1 = 120, .value2 = 0, .value3 = 900};
                                      g_my_player_info.gems = 12;
                                  })),
     {"missed_power_room", SCENE_ACTIVITIES,
      at(EVENT_MISSED_POWER, [] { CountDown::GetInstance()->up_server_time(0, 0, 119); }), 0.1f,
      [] {
          // Enters the events by hand, as for the full bag, because the tap needs the page to be
          // there.
          enterEvents()();
          fingers::tap(engine::Point{464, 206});
      }},
     page("spring", at(EVENT_HOT_SPRING, [] { spring(0, false); })),
     page("spring_waits", at(EVENT_HOT_SPRING, [] { spring(13'330, false); })),
     page("spring_taken", at(EVENT_HOT_SPRING, [] { spring(0, true); })),
     page("recommend", at(EVENT_RECOMMEND), referrer(1)),
     page("recommend_done", at(EVENT_RECOMMEND), referrer(0)),
     page("map", at(EVENT_MAP)),
     page("first_tabs", at(EVENT_ROCKETS, [] { spring(0, false); }))}};

}  // namespace
