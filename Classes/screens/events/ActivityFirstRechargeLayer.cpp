// The event page of the first recharge.
#include "Classes/screens/events/ActivityFirstRechargeLayer.h"

#include "Classes/core/Rewards.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/Screen.h"
#include "share/include/TaskConfig.h"

namespace {

// Offers a hero as the reward of one fixed task, and lets the player claim it, go to the recharge
// or look at the hero. The task's entry in the player's list decides what the page says: a nonzero
// state makes the reward claimable. The replies about the claim, the task list and the first
// recharge all end in `show`, which works everything out anew from the shared state.
constexpr std::uint32_t kTask = 734;

// The hero's id is the number at the start of the task's icon text; an unknown task or a text
// without a number gives 0.
int heroOfTask() {
    const S_TaskConfig* const task = CTaskConfig::GetInstance()->GetTaskConfig(kTask);
    return task ? static_cast<int>(std::strtol(task->Task_Icon.c_str(), nullptr, 10)) : 0;
}

}  // namespace

bool isFirstRechargeRewardReady() {
    const TaskData* const task = findTask(kTask);
    return task && task->state != 0;
}

void ActivityFirstRechargeLayer::bind(Bindings& file) {
    file.member("getBtn", m_getBtn);
    file.member("headBtn", m_headBtn);
    file.member("sign", m_sign);
    file.button("getCallback", [this] {
        // The claim counts as done once the task has left the list. The page is held weakly, as it
        // may be gone when the answer comes.
        requestOnce(hubOf(*this), e_command::claimTaskReward, ReqGetTaskReward{.taskId = kTask},
                    {.words = "task_success", .isThere = [] { return !findTask(kTask); }},
                    [page = Weak<ActivityFirstRechargeLayer>(this)] {
                        if (page)
                            page->show();
                    });
    });
    file.button("rechargeCallback", leadTo(SCENE_RECHARGE));
    file.button("headCallback", [] { openDetails(Thing::card, heroOfTask(), From::reward); });
}

bool ActivityFirstRechargeLayer::init() {
    loadDesignerFile(*this, "act_recharge_doubled_ccbi");
    const auto head = pictureOf(Thing::card, heroOfTask());
    if (head) {
        head->setPosition(m_headBtn->position());
        addChild(head);
    }
    m_headBtn->setEnabled(head != nullptr);
    hearReplies(*this);
    show();
    return true;
}

void ActivityFirstRechargeLayer::show() {
    const AckDoubleRechargeStatus recharge =
        rechargeState().g_firstRechargeRecord.value_or(AckDoubleRechargeStatus());
    const bool isTaken = recharge.firstRechargeDone && !findTask(kTask);
    m_getBtn->setEnabled(isFirstRechargeRewardReady());
    // A missing task means "taken" only together with a finished recharge. Otherwise the disabled
    // button repeats the normal title.
    m_getBtn->setTitle(isTaken ? LocalizedText("event_reward_taken") : m_getBtn->title(ButtonState::normal),
                       ButtonState::disabled);
    m_sign->setVisible(recharge.flag2);
}

void ActivityFirstRechargeLayer::OnTaskRewardCallback(ResultTaskReward&) {
    show();
}
