// The player's tasks.
#include "Classes/core/state/TaskState.h"

#include <algorithm>

// Searches `g_taskList` from the front; the pointer leads into the list, so changing the list can
// invalidate it.
const TaskData* findTask(std::uint32_t id) {
    const auto task = std::ranges::find(g_taskList, id, &TaskData::taskId);
    return task == g_taskList.end() ? nullptr : &*task;
}
