// The list of tasks for fights and victories in the arena.
#include "Classes/screens/pvp/PVPMissionMenu.h"

#include "Classes/screens/events/TaskList.h"
#include "Classes/ui/Screen.h"

namespace {

// Shows the tasks whose event is an arena fight or an arena victory. init() loads the layout,
// hides three of its parts and adds a TaskList, which receives missions() as a function and not as
// a finished list.
const Rect kList{20, 264, 594, 636};

std::vector<TaskData> missions() {
    return tasksWhere([](const S_TaskConfig& task) {
        return task.Task_Event == task.arenaFights || task.Task_Event == task.arenaWins;
    });
}

}  // namespace

void PVPMissionMenu::bind(Bindings& file) {
    file.member("titlepve", m_titlepve);
    file.member("chargeText", m_chargeText);
    file.member("chargeButton", m_chargeButton);
    file.button("returnCallback", leadBack(SCENE_PVP));
}

bool PVPMissionMenu::init() {
    addBackground(*this);
    // The loop below uses members that are bound while the layout loads, so a failed load has to
    // end here.
    if (!loadDesignerFile(*this, "mission_reward_ccbi"))
        return false;
    for (const auto& part : {m_titlepve, m_chargeText, m_chargeButton})
        part->setVisible(false);
    addChild(create<TaskList>(TaskListLook{
        .place = kList, .rowKey = "mission_iteam_ccbi", .tasks = missions, .screen = [this]() -> Node& {
            return *this;
        }}));
    return true;
}
