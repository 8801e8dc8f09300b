// Computes when a place on the event maps is open.
#include "Classes/ui/ActivityHours.h"

#include <algorithm>

#include "Classes/core/ServerClock.h"
#include "Classes/core/state/PveState.h"
#include "engine/base/clock.h"
#include "share/include/BattleConfigClient.h"

// Works out the wait from a place's weekdays and whole opening hours, trying today first and then
// the next seven days; isClosedNow reduces the answer to yes or no for a stage. Minutes are
// ignored, so at 9:50 a place that opens at 10 is one hour away.
std::optional<TimeWait> checkTimeInActivity(const FieldConfig& field, const std::tm& now) {
    constexpr int kWeek = 7, kDay = 24;
    const auto opensIn = [&](int days) {
        return std::ranges::find(field.date, (now.tm_wday + days) % kWeek) != field.date.end();
    };
    if (opensIn(0)) {
        if (now.tm_hour < field.beginTime)
            return TimeWait{field.beginTime - now.tm_hour, TimeWait::hours};
        // The closing hour is included: with an endTime of 20, the place is open until 20:59.
        if (now.tm_hour <= field.endTime)
            return std::nullopt;
    }
    // Day 7 is today's weekday again, for a place whose only day has just ended.
    for (int days = 1; days <= kWeek; ++days) {
        if (!opensIn(days))
            continue;
        const int hours = field.beginTime + kDay - now.tm_hour;
        // On Sunday at 22, a Monday opening at 10 gives 10 + 24 - 22 = 12 hours. If today is an
        // opening day too, the answer is 1 day instead.
        if (days == 1 && hours < kDay && !opensIn(0))
            return TimeWait{hours, TimeWait::hours};
        return TimeWait{days, TimeWait::days};
    }
    return TimeWait{};
}

// Any wait means closed, even one with a count of 0.
bool isClosedNow(const BattleConfigStruct& stage) {
    const FieldConfig* const field = BattleConfigClient::GetInstance()->findField(stage.mapId, stage.fieldId);
    return stage.battle_type == kActivityStages && field &&
           checkTimeInActivity(*field, engine::localTime(serverNow()));
}
