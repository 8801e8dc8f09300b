// The first recharge.
#include "Classes/screens/events/ActivityFirstRechargeLayer.h"

#include "Classes/core/Rewards.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/Screen.h"
#include "share/include/TaskConfig.h"

namespace {

constexpr std::uint32_t kTask = 734;

int heroOfTask() {
    const S_TaskConfig* const task = CTaskConfig::GetInstance()->GetTaskConfig(kTask);
    return task ? static_cast<int>(std::strtol(task->Task_Icon.c_str(), nullptr, 10)) : 0;
}

}  // namespace

bool isFirstRechargeRewardReady() {
    const auto task = std::ranges::find(g_taskList, kTask, &TaskData::taskId);
    return task != g_taskList.end() && task->state != 0;
}

void ActivityFirstRechargeLayer::bind(Bindings& file) {
    file.member("getBtn", m_getBtn);
    file.member("headBtn", m_headBtn);
    file.member("sign", m_sign);
    file.button("getCallback", [this] {
        requestOnce(hubOf(*this), e_command::claimTaskReward, ReqGetTaskReward{.taskId = kTask},
                    [] { send(e_command::getTasks, GetMyTask()); });
    });
    file.button("rechargeCallback", [] {
        playClick();
        JumpScene(SCENE_RECHARGE);
    });
    file.button("headCallback", [] {
        playClick();
        openDetails({Thing::card, heroOfTask(), 1}, SCENE_ACTIVITIES);
    });
}

bool ActivityFirstRechargeLayer::init() {
    loadDesignerFile(*this, "act_recharge_doubled_ccbi");
    const auto head = pictureOf(Thing::card, heroOfTask());
    if (head && m_headBtn) {
        head->setPosition(m_headBtn->position());
        addChild(head);
    }
    if (m_headBtn)
        m_headBtn->setEnabled(head != nullptr);
    hearReplies(*this);
    show();
    return true;
}

void ActivityFirstRechargeLayer::show() {
    if (m_getBtn)
        m_getBtn->setEnabled(isFirstRechargeRewardReady());
    if (m_sign)
        m_sign->setVisible(rechargeState().g_firstRechargeRecord.flag2);
}
