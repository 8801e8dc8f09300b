// The player's tasks.
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/TaskMessages.h"

inline std::vector<TaskData>& g_taskList = state<std::vector<TaskData>, struct TaskList>();
const TaskData* findTask(std::uint32_t id);  // null if the list has no such task
// The open tab of the task list that lies over a page; 0: the list is closed.
inline int& g_openTaskTab = place<int, struct OpenTaskTab>();
inline int& g_haveDoneTaskId = state<int, struct HaveDoneTaskId>();  // the finished task to show; 0: none
