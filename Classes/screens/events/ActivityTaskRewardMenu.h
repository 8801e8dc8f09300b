// The event page of tasks, which give rewards for recharging and for gaining levels.
#pragma once

#include "Classes/screens/events/TaskList.h"

class ActivityTaskRewardMenu : public Layer {
public:
    bool init() override;
    static int countFinished();
};
