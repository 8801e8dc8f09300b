// The player's tasks in three forms: a box over any screen, the page of gifts for recharging and for levels,
// and the arena's missions.
#pragma once

#include <vector>

#include "Classes/screens/events/TaskList.h"

enum E_ShowTaskEntranceType { TASK_BOX = 1, TASK_ARENA, TASK_GIFTS };

class TaskRewardMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    explicit TaskRewardMenu(E_ShowTaskEntranceType entrance) : m_entrance(entrance) {}
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;

    void OnTaskRewardCallback(ResultTaskReward&) override { showTabs(); }
    void OnMyTaskListCallback(ResultMyTask&) override { showTabs(); }

    // The screen below the box can't be touched; a tap beside the box closes the box.
    bool isModal() const override { return isBox(); }
    bool touchBegan(Touch& touch) override;
    void touchEnded(Touch& touch) override;

private:
    struct Tab {
        Ref<ControlButton> button;
        int tag;  // `TaskTag` of its tasks
        Ref<Node> badge;
    };
    bool isBox() const { return m_entrance == TASK_BOX; }
    bool isListed(const S_TaskConfig& task) const;
    void buildBox();
    void buildScreen();
    void choose(int tag);
    void showTabs();
    void goBack();
    void close();

    const E_ShowTaskEntranceType m_entrance;
    int m_tag = 0;  // of the chosen tab
    bool m_isLeaving = false;
    std::vector<Tab> m_tabs;
    Ref<Node> m_panel;
    Ref<TaskList> m_list;
    Ref<Node> m_titlepvp, m_titlepve, m_background;
    Ref<TextLabel> m_title, m_chargeText;
    Ref<ControlButton> m_returnBtn, m_chargeButton;
};
