// Computes when a place on the event maps is open: on certain weekdays, between certain hours.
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

// How long until the place opens; empty while it is open. A count of 0: the place never opens.
std::optional<TimeWait> checkTimeInActivity(const FieldConfig& field, const std::tm& now);
// Whether the stage belongs to a place on the event maps that is closed now.
bool isClosedNow(const BattleConfigStruct& stage);
