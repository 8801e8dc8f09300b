// Tasks.
#include "share/include/TaskConfig.h"

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

bool CTaskConfig::LoadTaskConfig(const std::string& path) {
    // Starts from the tasks already loaded, so a task that the new file lacks stays. Working on a
    // copy keeps m_rows unchanged if the load fails.
    auto rows = m_rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        S_TaskConfig task;
        task.Task_ID = row.integer("Task_ID");
        task.Task_Type = row.integer("Task_Type");
        task.Task_Icon = row.text("Task_Icon");
        task.Task_Priority = row.integer("Task_Priority");
        task.Task_Next = row.integer("Task_Next");
        task.Task_Level = row.integer("Task_Level");
        task.Task_Event = row.integer("Task_Event");
        task.Event_Param = row.text("Event_Param");
        task.LimitedCount = row.integer("LimitedCount");
        task.Reward_Type = row.integer("Reward_Type");
        task.Reward = row.integer("Reward");
        task.Task_Disc = row.text("Task_Disc");
        task.Task_Last = row.integer("Task_Last");
        task.Task_entrance = row.integer("Task_entrance");
        task.TaskTag = row.integer("TaskTag");
        // A row with a known Task_ID replaces the earlier task, whether that came from this file
        // or from a previous load.
        rows[task.Task_ID] = std::move(task);
    });
    if (loaded)
        m_rows = std::move(rows);
    return loaded;
}

const S_TaskConfig* CTaskConfig::GetTaskConfig(int id) const {
    const auto row = m_rows.find(id);
    return row == m_rows.end() ? nullptr : &row->second;
}

// Sets `first` and `second` only as far as Event_Param has values: one number sets `first`, two
// set both. With none, with three or more, or for an unknown task, both keep what the caller put
// in, so they need a value before the call.
void CTaskConfig::GetParam(int id, int& first, int& second) const {
    const S_TaskConfig* task = GetTaskConfig(id);
    const std::vector<int> params = task ? another_parse_ints(task->Event_Param) : std::vector<int>();
    if (params.size() == 1 || params.size() == 2)
        first = params[0];
    if (params.size() == 2)
        second = params[1];
}

// Returns copies of the tasks whose level is exactly `level`; tasks of lower levels aren't
// included.
std::vector<S_TaskConfig> CTaskConfig::GetTaskConfigByLevel(int level) const {
    std::vector<S_TaskConfig> tasks;
    for (const auto& [id, task] : m_rows)
        if (task.Task_Level == level)
            tasks.push_back(task);
    return tasks;
}
