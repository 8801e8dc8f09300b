// The lists of tasks, a newcomer's gifts and the holiday's exchange.
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Gifts.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/screens/pvp/PVPMissionMenu.h"
#include "share/include/ExchangeConfig.h"
#include "tests/support/events.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Fills the task list with chosen tasks and shows it in the box over the home scene, on pages of
// its own and among the activities. with returns a preparation that installs the sample player,
// picks the activity page and rewrites g_taskList, the list that the game's screens share. openBox
// and press then work on the open scene. The exchange pictures use with for an empty list and add
// the cards that the exchange takes.
struct Task {
    std::uint32_t id, state, progress;
};

std::function<void()> with(std::vector<Task> tasks, ActivityType page = EVENT_TASKS) {
    return [tasks = std::move(tasks), page] {
        becomeSamplePlayer();
        activityState() = {.childType = page};
        // The list is global, so tasks of an earlier picture would otherwise remain in it.
        g_taskList.clear();
        for (const Task& task : tasks)
            g_taskList.push_back({.taskId = task.id, .state = task.state, .progress = task.progress});
    };
}

void openBox() {
    GameSceneManager::taskPopUp();
    // Gives the box time to open. press relies on this, because it taps a button inside the box
    // straight afterwards.
    playUnseen(1);
}
void press(const char* title) {
    openBox();
    tapButton(title);
}

// This list and the two below must stay above kTasks. with takes its copy while kTasks is being
// built, and constants in a file are built from top to bottom.
const std::vector<Task> kAll{{1001, 1, 1}, {1101, 1, 5}, {1201, 0, 7},  {1301, 0, 0},
                             {1401, 1, 1}, {1403, 0, 4}, {1404, 0, 99}, {2201, 1, 3},
                             {4001, 0, 7}, {4002, 1, 2}, {99999, 1, 1}};
const std::vector<Task> kGifts{{2001, 1, 60}, {2002, 0, 60}, {2006, 0, 60},
                               {2101, 1, 10}, {2103, 0, 28}, {2108, 0, 28}};
const std::vector<Task> kMissions{{3001, 1, 1}, {3003, 0, 17}, {3104, 0, 199}};

void holdMaterials(int missing) {
    std::uint32_t id = 5000;
    for (const S_ExchangeMatiral& material : ExchangeConfig::GetInstance()->GetExchangeById(1).materials)
        for (int i = missing; i < material.num; ++i) {
            // The id runs on across the materials, so that no card takes the place of another.
            ++id;
            my_card_data_manager.AddByID(id,
                                         sampleCard(id, static_cast<std::uint32_t>(material.configId), 1));
        }
}
std::function<void()> exchange(int missing) {
    return [missing] {
        // An empty task list is enough here. It has to come before the materials, because it
        // installs the sample player.
        with({}, EVENT_EXCHANGE)();
        holdMaterials(missing);
    };
}

const Pictures kTasks{"tasks",
                      {{"box", SCENE_HOME, with(kAll), 1, openBox},
                       {"box_battles", SCENE_HOME, with(kAll), 1, [] { press("Battles"); }},
                       {"box_growth", SCENE_HOME, with(kAll), 1, [] { press("Growth"); }},
                       {"box_empty", SCENE_HOME, with({}), 1, openBox},
                       {"box_welcome", SCENE_HOME,
                        [] {
                            // The reward is set after the sample player and the tasks, and before
                            // openBox, so the box opens with it.
                            with(kAll)();
                            SetReturnRewardInfo(50, 2700);
                        },
                        1, openBox},
                       {"box_question", SCENE_HOME, with(kAll), 1,
                        [] {
                            g_my_player_info.power = 30;
                            openBox();
                            fingers::tap(engine::Point{400, 790});
                        }},
                       {"box_alone", SCENE_TASKS, with(kAll)},
                       {"gifts", SCENE_GIFTS, with(kGifts)},
                       {"gifts_none", SCENE_GIFTS, with({})},
                       {"missions", SCENE_PVP_MISSIONS, with(kMissions)},
                       {"arena_list", SCENE_HOME, with(kMissions), 1,
                        [] {
                            // An empty scene replaces the home scene, so that the menu stands
                            // alone. The short wait lets the change happen; otherwise runningScene
                            // might still be the home scene when the menu is added.
                            engine::director().run(engine::create<engine::Scene>());
                            playUnseen(0.1);
                            engine::director().runningScene()->addChild(engine::create<PVPMissionMenu>());
                            playUnseen(1);
                        }},
                       {"page", SCENE_ACTIVITIES, with(kGifts), 0.1f, enterEvents()},
                       {"award", SCENE_HOME, with({{5004, 1, 4}}), 1},
                       {"award_first", SCENE_HOME, with({{5001, 1, 1}}), 1},
                       {"award_last", SCENE_HOME, with({{5007, 1, 7}}), 1},
                       {"exchange", SCENE_ACTIVITIES, exchange(0), 0.1f, enterEvents()},
                       {"exchange_missing", SCENE_ACTIVITIES, exchange(1), 0.1f, enterEvents()},
                       {"exchange_alone", SCENE_HALLOWEEN, exchange(0)}}};

}  // namespace
