// A row of a list of tasks: the task, the progress, and the reward. If the reward is a hero or gear, a
// tap on its picture opens its details; all other taps belong to the list.
#pragma once

#include "Classes/net/records/TaskMessages.h"
#include "Classes/ui/ListRow.h"
#include "share/include/TaskConfig.h"

// A text such as "Reward: Purple Oresa".
std::string rewardTextOf(const S_TaskConfig& task);

class TaskRewardMenuCell : public ListRow {
public:
    explicit TaskRewardMenuCell(std::string layoutKey);
    void show(const TaskData& task);

private:
    void showProgress(const S_TaskConfig& config, const TaskData& task);
    void showPicture(const S_TaskConfig& config);

    Ref<Node> m_picture;
};
