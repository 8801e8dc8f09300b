// The page of the events with the tasks that bring a reward for recharging and growing.
#pragma once

#include "Classes/screens/events/TaskList.h"

class ActivityTaskRewardMenu : public Layer {
public:
    bool init() override;
    static int countFinished();
};
