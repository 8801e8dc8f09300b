// The player's tasks.
#include "Classes/screens/events/TaskRewardMenu.h"

#include <algorithm>

#include "Classes/core/hooks/EventHooks.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "engine/director.h"
#include "engine/touch.h"

namespace {

// Shows the tasks either as a box that slides over another screen or as a full page; `m_entrance`
// decides which at each step. `init` loads the layout, prepares the box or the page, and adds a
// `TaskList` whose filter is `isListed`. In the box a tap on a tab changes `m_tag`, which that
// filter reads again at the next refresh, while the badges are counted separately by
// `rewardsUnder`. `g_openTaskTab` keeps the tab while the box is open, and `onExit` resets it.
enum TaskTag { kBattles = 1, kGrowth, kEveryDay };

constexpr Point kBoxPlace{10, 19}, kBoxFrom{10, 568}, kBoxTo{10, 1136};
const Rect kBoxRoom{0, 0, 640, 996};  // below the player's bar, behind which the box slides in and out
const Rect kBoxList{20, 224, 583, 592}, kList{20, 264, 594, 636};
constexpr Point kBadge{160, 56};

// `Task_entrance` of the tasks that a list shows.
int entranceOf(E_ShowTaskEntranceType list) {
    // The table uses other numbers than the enum: 2 for the box, 3 for the arena, and 1 for the
    // page of gifts, which is the fallback.
    return list == TASK_BOX ? 2 : list == TASK_ARENA ? 3 : 1;
}

// Counts the tasks whose state is exactly 1. It takes the box's entrance and not `m_entrance`, as
// only the box has tabs.
int rewardsUnder(int tag) {
    const auto tasks = tasksWhere([tag](const S_TaskConfig& task) {
        return task.Task_entrance == entranceOf(TASK_BOX) && task.TaskTag == tag;
    });
    return static_cast<int>(std::ranges::count(tasks, 1u, &TaskData::state));
}

}  // namespace

void TaskRewardMenu::bind(Bindings& file) {
    if (isBox()) {
        // The order must match `names` below: the first tab gets `login_btn` and the daily tasks.
        // The vector has its full size before its buttons are bound by reference, since adding a
        // tab later could move them.
        m_tabs = {{nullptr, kEveryDay, nullptr}, {nullptr, kBattles, nullptr}, {nullptr, kGrowth, nullptr}};
        const char* const names[][2] = {{"login_btn", "login_click"},
                                        {"challenge_btn", "challenge_click"},
                                        {"upgrade_btn", "upgrade_click"}};
        for (std::size_t i = 0; i < m_tabs.size(); ++i) {
            file.member(names[i][0], m_tabs[i].button);
            file.button(names[i][1], [this, tag = m_tabs[i].tag] { choose(tag); });
        }
        file.member("background", m_background);
    } else {
        file.member("titlepvp", m_titlepvp);
        file.member("titlepve", m_titlepve);
        file.member("chargeText", m_chargeText);
        file.member("chargeButton", m_chargeButton);
        file.button("chargeButtonClicked", leadTo(SCENE_RECHARGE));
    }
    file.member("task_title", m_title);
    file.member("returnBtn", m_returnBtn);
    file.button("returnCallback", [this] { goBack(); });
}

bool TaskRewardMenu::init() {
    // The panel moves inside `room`, which stays where it is. The clip is set on `room`, so the
    // box is cut off at a fixed edge while it slides.
    m_panel = create<Layer>();
    const auto room = create<Layer>();
    room->addChild(m_panel);
    addChild(room);
    const auto root =
        Load_CCBI_File(designerFileOf(isBox() ? "mission_reward_box_ccbi" : "mission_reward_ccbi"), this);
    if (!root)
        return false;
    // The layout lies at -2 and the list at -1, so the rows are drawn over the layout's
    // background.
    m_panel->addChild(root, -2);
    if (isBox()) {
        room->setClip(kBoxRoom);
        buildBox();
    } else {
        buildScreen();
    }
    m_list = create<TaskList>(TaskListLook{
        .place = isBox() ? kBoxList : kList,
        .rowKey = isBox() ? "mission_reward_box_iteam_ccbi" : "mission_iteam_ccbi",
        .tasks = [this] { return tasksWhere([this](const S_TaskConfig& task) { return isListed(task); }); },
        .screen = [this]() -> Node& { return *this; }});
    m_panel->addChild(m_list, -1);
    showTabs();
    hearReplies(*this);
    return true;
}

void TaskRewardMenu::buildBox() {
    // 0 means that no tab is remembered; the box then starts with the daily tasks.
    if (g_openTaskTab == 0)
        g_openTaskTab = kEveryDay;
    m_tag = g_openTaskTab;
    for (Tab& tab : m_tabs) {
        tab.badge = create<CountBadge>();
        tab.badge->setPosition(kBadge);
        tab.badge->setScale(0.7f);
        tab.button->addChild(tab.badge, 1);
    }
    listenToTouches(INT_MAX, true);  // hears touches after everything inside the box
    m_panel->setPosition(kBoxPlace);
}

void TaskRewardMenu::buildScreen() {
    addBackground(*this);
    const bool isArena = m_entrance == TASK_ARENA;
    // The arena's missions and the page of gifts share one layout: the arena shows its own title,
    // the gifts show the other title and the way to recharge.
    for (const auto& [part, isShown] : {std::pair<Node*, bool>(m_titlepvp.get(), isArena),
                                        {m_titlepve.get(), !isArena},
                                        {m_chargeText.get(), !isArena},
                                        {m_chargeButton.get(), !isArena}})
        part->setVisible(isShown);
    write(m_title, LocalizedText("chargeReward"));
}

void TaskRewardMenu::onEnter() {
    Layer::onEnter();
    if (!isBox())
        return;
    g_haveDoneTaskId = 0;
    playClick();  // a finished task opens the box without a tap
    m_panel->setPosition(kBoxFrom);
    m_panel->runAction(moveTo(0.2f, kBoxPlace));
}

// Also called when another screen replaces the screen below the box.
void TaskRewardMenu::onExit() {
    if (isBox()) {
        GameSceneManager::setTaskPopIsShowing(false);
        // The next box starts with the daily tasks again.
        g_openTaskTab = 0;
    }
    Layer::onExit();
}

// --- tabs and tasks

bool TaskRewardMenu::isListed(const S_TaskConfig& task) const {
    // In the box, a task whose tag is outside 1 to 3 belongs to no tab and is listed under every
    // one. On the pages the tag doesn't matter, only the entrance does.
    const bool hasTab = task.TaskTag >= kBattles && task.TaskTag <= kEveryDay;
    return task.Task_entrance == entranceOf(m_entrance) && (!isBox() || !hasTab || task.TaskTag == m_tag);
}

void TaskRewardMenu::choose(int tag) {
    // Must be set before the refresh, because the list's filter compares with `m_tag`.
    m_tag = g_openTaskTab = tag;
    showTabs();
    m_list->refresh();
}

// Highlights the chosen tab, and shows on each tab how many rewards can be taken.
void TaskRewardMenu::showTabs() {
    for (const Tab& tab : m_tabs) {
        tab.button->setBackground(
            Sprite::fromFile(tab.tag == m_tag ? "button_small_t2.png" : "button_small.png"));
        // The cast relies on `buildBox`, which creates each badge as a `CountBadge`. On the pages
        // `m_tabs` is empty and the loop does nothing.
        static_cast<CountBadge&>(*tab.badge).setCount(rewardsUnder(tab.tag));
    }
}

// --- closing

void TaskRewardMenu::goBack() {
    if (isBox())
        return close();
    if (m_entrance == TASK_GIFTS)
        return JumpScene(SCENE_HOME);
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    // The arena's missions return to `SCENE_PVP` only if the player came from there, otherwise to
    // `SCENE_PVP_FIND`.
    scenes.goBack(scenes.pageBefore() == SCENE_PVP ? SCENE_PVP : SCENE_PVP_FIND);
}

bool TaskRewardMenu::touchBegan(Touch&) {
    return isBox();
}

void TaskRewardMenu::touchEnded(Touch& touch) {
    // The tap must begin beside the box and end near its start, so a drag doesn't close the box.
    // The start is taken in the panel's coordinates, which move with the box.
    if (!m_background->boundingBox().contains(touch.start(*m_panel)) && touch.isNearStart())
        close();
}

void TaskRewardMenu::close() {
    // The box needs half a second to slide out. Further taps in that time end here and don't start
    // a second removal.
    if (std::exchange(m_isLeaving, true))
        return;
    // The captured `Ref` keeps the menu alive after it has left its parent. The parent is read
    // before the removal, since it can't be reached through the menu afterwards.
    m_panel->runAction(sequence({moveTo(0.5f, kBoxTo), call([self = Ref<TaskRewardMenu>(this)] {
                                     Node* const scene = self->parent();
                                     const SCENE_ID id =
                                         GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
                                     self->removeFromParent();
                                     if (scene)
                                         scene->removeChildByTag(kTaskOverlayTag);
                                     // The home page must count the tasks again. The screen `SCENE_TASKS`
                                     // contains nothing but this box.
                                     if (id == SCENE_HOME || id == SCENE_TASKS)
                                         JumpScene(SCENE_HOME);
                                 })}));
}
