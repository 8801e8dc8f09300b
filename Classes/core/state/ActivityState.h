// Where the page of events opens.
#pragma once

#include "Classes/core/state/State.h"

struct ActivityState {
    int childType = 0;
};
inline ActivityState& activityState() {
    return state<ActivityState>();
}
