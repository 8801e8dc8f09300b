// The panel with a new player's gifts.
#include "Classes/screens/events/BeginnerAward.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/TaskMessages.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/TaskConfig.h"

namespace {

constexpr int kBeginner = 5;  // `Task_entrance` of these gifts

const S_TaskConfig* findRow(int task) {
    return task == 0 ? nullptr : CTaskConfig::GetInstance()->GetTaskConfig(task);
}

// Returns the gifts from the first day up to the given task. Stops after a week, so that a cycle in the table
// can't hang the game.
std::vector<const S_TaskConfig*> daysUntil(int task) {
    std::vector<const S_TaskConfig*> days;
    for (const S_TaskConfig* day = findRow(task); day && days.size() < BeginnerAward::kDays;
         day = findRow(day->Task_Last))
        days.insert(days.begin(), day);
    return days;
}

}  // namespace

int BeginnerAward::AcceptableTaskID() {
    for (const TaskData& task : g_taskList) {
        const S_TaskConfig* const config = findRow(static_cast<int>(task.taskId));
        if (config && task.state == 1 && config->Task_entrance == kBeginner)
            return config->Task_ID;
    }
    return 0;
}

int BeginnerAward::AcceptableDay() {
    return static_cast<int>(daysUntil(AcceptableTaskID()).size());
}

void BeginnerAward::bind(Bindings& file) {
    for (std::size_t i = 0; i < kDays; ++i) {
        const std::string number = std::to_string(i + 1);
        file.member("day_" + number, m_days[i].day);
        file.member("icon_" + number, m_days[i].icon);
        file.member("mark_" + number, m_days[i].mark);
        file.member("title_" + number, m_days[i].title);
    }
    file.member("accept_btn", m_acceptBtn);
    file.button("accept_click", [this] { AcceptClick(); });
}

bool BeginnerAward::init() {
    setOpacity(128);
    if (!loadDesignerFile(*this, "beginner_award_ccbi"))
        return false;
    m_acceptBtn->setTouchNumber(kBoxButtonTouch);
    showWeek();
    hearReplies(*this);
    return true;
}

void BeginnerAward::showWeek() {
    std::vector<const S_TaskConfig*> days = daysUntil(AcceptableTaskID());
    const std::size_t today = days.size();
    while (!days.empty() && days.size() < kDays)
        if (const S_TaskConfig* const next = findRow(days.back()->Task_Next))
            days.push_back(next);
        else
            break;
    for (std::size_t i = 0; i < kDays; ++i) {
        m_days[i].mark->setVisible(i + 1 < today);
        write(m_days[i].title, i < days.size() ? currencyAmount(days[i]->Reward, "zuan") : "");
    }
    if (today == 0)
        return;
    Node& icon = *m_days[today - 1].icon;
    if (const auto shine =
            CreateAnimation(LookupAnimationConfigByName("beginner_award_" + std::to_string(today)))) {
        shine->setPosition(icon.contentSize().width / 2, icon.contentSize().height / 2);
        icon.addChild(shine);
    }
}

void BeginnerAward::AcceptClick() {
    const auto day = static_cast<std::uint32_t>(AcceptableTaskID());
    requestOnce(*this, e_command::claimTaskReward, ReqGetTaskReward{.taskId = day},
                {.words = "task_success", .isThere = [day] { return !findTask(day); }}, [this] { close(); });
}

// After a refusal the panel stays for its cover, which fetches the player's data and then tells why.
void BeginnerAward::OnTaskRewardCallback(ResultTaskReward& reply) {
    if (reply.success)
        close();
}

// Closes the panel. If a gift can still be taken, the home page opens the panel again.
void BeginnerAward::close() {
    const Ref<BeginnerAward> self(this);
    removeFromParent();
    if (const auto finished = std::exchange(m_finished, nullptr))
        finished();
}
