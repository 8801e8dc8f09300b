// When a place of the event maps opens: on certain weekdays, between certain hours.
#pragma once

#include <ctime>
#include <optional>

struct BattleConfigStruct;
struct FieldConfig;

struct TimeWait {
    enum Unit { days, hours };
    int count = 0;
    Unit unit = days;
    bool operator==(const TimeWait&) const = default;
};

// Null while the place is open. A wait without a count is for ever: the place has no day of its own.
std::optional<TimeWait> checkTimeInActivity(const FieldConfig& field, const std::tm& now);
// Whether the stage belongs to such a place that is closed now.
bool isClosedNow(const BattleConfigStruct& stage);
