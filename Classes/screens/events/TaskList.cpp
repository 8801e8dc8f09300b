// A list of tasks.
#include "Classes/screens/events/TaskList.h"

#include "Classes/core/CardLists.h"
#include "Classes/core/Colours.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Screen.h"
#include "share/include/InitialPlayerConfig.h"

namespace {

// Shows the tasks that the owner's `m_look.tasks` returns as scrolling rows, and claims the reward
// of a finished one when it is tapped. `m_tasks` is the copy that the callbacks for rows and taps
// index into, so a change of it has to be followed by telling `m_list` the new number of rows.
// Replies and notices of progress lead to `refresh`; a tap goes through `touch`, which may ask the
// player first, to `claim`.
constexpr Size kRow{594, 148};
constexpr int kPowerToAskFirst = 20;  // with this much power, the player is asked before he takes more

}  // namespace

std::vector<TaskData> tasksWhere(const std::function<bool(const S_TaskConfig&)>& fits) {
    std::vector<TaskData> tasks;
    for (const TaskData& task : g_taskList) {
        const S_TaskConfig* const config =
            CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
        if (config && fits(*config))
            tasks.push_back(task);
    }
    sortTaskList(tasks);
    return tasks;
}

bool TaskList::init() {
    m_list = create<RowList>(m_look.place, kRow);
    m_list->rows<TaskRewardMenuCell>(
        [this](TaskRewardMenuCell& row, int index) { row.show(m_tasks[static_cast<std::size_t>(index)]); },
        m_look.rowKey);
    // Hands over a copy: a refresh replaces `m_tasks`, and a reference into the old vector would
    // dangle if `touch` still used it.
    m_list->touched = [this](int index) { touch(TaskData(m_tasks[static_cast<std::size_t>(index)])); };
    addChild(m_list, -1);
    m_empty =
        SetTips(LocalizedText("tasks_none"), 26,
                m_look.place.corner() + Point{m_look.place.size().width / 2, m_look.place.size().height / 2});
    m_empty->setColor(colours::faint);
    addChild(m_empty);
    m_tasks = m_look.tasks();
    m_list->show(static_cast<int>(m_tasks.size()));
    m_empty->setVisible(m_tasks.empty());
    hearEverything(*this, *this);
    return true;
}

// Tasks may make progress while the list is open, for example when a payment arrives.
void TaskList::afterMessage(e_command message) {
    if (message == e_command::notifyFinishTask || message == e_command::notifyTaskProcess)
        refresh();
}

void TaskList::refresh() {
    m_tasks = m_look.tasks();
    m_list->refresh(static_cast<int>(m_tasks.size()));
    m_empty->setVisible(m_tasks.empty());
}

void TaskList::touch(const TaskData& task) {
    const S_TaskConfig* const config =
        CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
    // State 0 is a task that is not finished yet, so a tap on it does nothing.
    if (task.state == 0 || !config)
        return;
    // Power has an upper limit, so its reward is treated differently. With 19 power it is claimed
    // at once; from 20 up to one below the limit the player is asked; at the limit or above he
    // only gets a notice and the reward stays on the list.
    if (config->Reward_Type != S_TaskConfig::givesPower || currentPower() < kPowerToAskFirst)
        return claim(task.taskId);
    if (currentPower() >= InitialPlayerConfig::GetInstance()->GetPower())
        return ShowLightweightNotification(LocalizedText("powerHasMax"));
    // The question may stay open longer than the list exists, hence the weak reference. The id is
    // kept instead of the row's index, because a refresh may reorder the rows meanwhile.
    ShowAlertView({.text = LocalizedText("powerGetConfirm") + fittingPowerText(config->Reward),
                   .parent = &m_look.screen(),
                   .buttons = {{LocalizedText("alertview_confirm"),
                                [list = Weak<TaskList>(this), id = task.taskId] {
                                    if (list)
                                        list->claim(id);
                                }},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

void TaskList::claim(std::uint32_t taskId) {
    // Set when the request is made, without waiting for the reply, so that `costsSomething` is
    // false for the next quick tap.
    m_hasClaimed = true;
    requestOnce(m_look.screen(), e_command::claimTaskReward, ReqGetTaskReward{.taskId = taskId},
                {.words = "task_success",
                 .isThere =
                     [taskId, before = Belongings()] {
                         // A new day may have put the task back on the list: then the changed belongings show
                         // that its reward was given.
                         return !findTask(taskId) || before.haveChanged();
                     }},
                {});
}
