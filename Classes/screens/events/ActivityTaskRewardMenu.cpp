// The event page of tasks.
#include "Classes/screens/events/ActivityTaskRewardMenu.h"

#include <algorithm>

#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/Screen.h"

namespace {

// Lists the tasks whose `Task_entrance` is 1 and counts those in state 1 for the number on the
// page's tab.
constexpr int kEventTasks = 1;
const Rect kList{20, 130, 594, 634};

std::vector<TaskData> tasks() {
    return tasksWhere([](const S_TaskConfig& task) { return task.Task_entrance == kEventTasks; });
}

}  // namespace

bool ActivityTaskRewardMenu::init() {
    // The screen is looked up at each call: during `init()` the page has no parent yet, and
    // `hubOf()` would return the page itself.
    addChild(create<TaskList>(TaskListLook{.place = kList,
                                           .rowKey = "mission_iteam_ccbi",
                                           .tasks = tasks,
                                           .screen = [this]() -> Node& { return hubOf(*this); }}),
             -1);
    return true;
}

int ActivityTaskRewardMenu::countFinished() {
    return static_cast<int>(std::ranges::count(tasks(), 1u, &TaskData::state));
}
