// A list of tasks. A tap on a finished task claims its reward.
#pragma once

#include <functional>
#include <vector>

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/events/TaskRewardMenuCell.h"
#include "Classes/ui/RowList.h"

// The player's unrewarded tasks that pass the filter, finished tasks first. Tasks that have no row in the
// table, or no priority there, are left out.
std::vector<TaskData> tasksWhere(const std::function<bool(const S_TaskConfig&)>& fits);

struct TaskListLook {
    Rect place;
    std::string rowKey;  // the rows' layout
    std::function<std::vector<TaskData>()> tasks;
    std::function<Node&()> screen;  // is covered while a request waits
};

class TaskList : public Layer, public IEventObserver {
public:
    explicit TaskList(TaskListLook look) : m_look(std::move(look)) {}
    bool init() override;
    // Shows the current tasks and keeps the scroll position.
    void refresh();

    // The box of tasks opens by itself: a player who taps on at that place takes no reward unseen. After the
    // first one he may take the others as quickly as he likes.
    bool costsSomething() const override { return !m_hasClaimed; }
    void afterMessage(e_command message) override;
    void OnTaskRewardCallback(ResultTaskReward&) override { refresh(); }
    void OnMyTaskListCallback(ResultMyTask&) override { refresh(); }

private:
    void touch(const TaskData& task);
    void claim(std::uint32_t taskId);

    const TaskListLook m_look;
    std::vector<TaskData> m_tasks;
    Ref<RowList> m_list;
    Ref<Node> m_empty;
    bool m_hasClaimed = false;
};
