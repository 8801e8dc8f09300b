// Which page of the events opens, and each event's state as last received.
#pragma once

#include <cstdint>
#include <map>

#include "Classes/core/ServerClock.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/net/records/TaskMessages.h"
#include "share/include/Activity.h"
#include "share/include/Numbers.h"

// The values count up from 0 in this order, so a new entry anywhere but at the end renumbers those
// after it. `ActivityState::childType` holds one of them as a plain int.
enum ActivityType {
    EVENT_MAP,
    EVENT_ROCKETS,
    EVENT_REBATE,
    EVENT_TASKS,
    EVENT_FIRST_RECHARGE,
    EVENT_BIG_RECHARGE,
    EVENT_MONTH_CARD,
    EVENT_HOT_SPRING,
    EVENT_EXCHANGE,
    EVENT_RECOMMEND,
    EVENT_MISSED_POWER,
    EVENT_NEWS,
};

struct SingleRechargeInfo {
    TimeLeft timeLeft;
    std::map<std::uint32_t, SingleRechargeRecord> records;  // by the tier's `price`

    // A tier without a record counts as taken 0 times.
    int timesTaken(const S_SingleRecharge& tier) const {
        const auto record = records.find(static_cast<std::uint32_t>(tier.price));
        return record == records.end() ? 0 : toInt(record->second.value);
    }
    // Needs a record with its flag set and a turn left: with a `count` of 3, a tier taken twice
    // can be taken again, one taken three times can't. The check against `end()` must come first,
    // since the next one reads the record.
    bool canTake(const S_SingleRecharge& tier) const {
        const auto record = records.find(static_cast<std::uint32_t>(tier.price));
        return record != records.end() && record->second.flag && timesTaken(tier) < tier.count;
    }
};

struct ConsumeInfo {
    TimeLeft timeLeft;
    std::uint32_t consumeTotal = 0;                     // gems spent since the event began
    std::map<std::uint32_t, ConsumeTotalData> records;  // by the tier's `total`

    // A tier without a record counts as not taken.
    bool isTaken(const S_ConsumeToken& tier) const {
        const auto record = records.find(static_cast<std::uint32_t>(tier.total));
        return record != records.end() && record->second.claimed;
    }
    // Reaching the total exactly is enough: 500 gems spent open a tier of 500, but not one of 501.
    bool canTake(const S_ConsumeToken& tier) const {
        return !isTaken(tier) && static_cast<std::uint32_t>(tier.total) <= consumeTotal;
    }
};

struct HotSpringInfo {
    TimeLeft wait;
    bool isKnown = false, isTaken = false;

    // Until `isKnown` is set the answer is no, so the default values can't pass for a reward that
    // is ready.
    bool canTake() const { return isKnown && !isTaken && wait.seconds() == 0; }
};

struct ActivityState {
    int childType = EVENT_TASKS;
    SingleRechargeInfo g_singleRechargeRecord;
    ConsumeInfo g_consumeRecord;
    HotSpringInfo hotSpring;
    OfflineReward offline;
};
inline ActivityState& activityState() {
    return state<ActivityState>();
}
