// The ways to the tasks.
#include "Classes/screens/events/TaskHooks.h"

#include "Classes/core/hooks/EventHooks.h"
#include "Classes/screens/events/BeginnerAward.h"
#include "Classes/screens/events/TaskRewardMenu.h"
#include "Classes/ui/Screen.h"
#include "engine/base/clock.h"

namespace {

constexpr int kOverAll = 10'000;

// Who plays through midnight has new tasks, too.
void askOnANewDay() {
    static int day = -1, player = 0;
    const int today = engine::localTime().tm_yday;
    const bool isKnown = std::exchange(player, g_my_player_info.playerId) == g_my_player_info.playerId;
    if (std::exchange(day, today) != today && isKnown)
        send(e_command::getTasks);
}

}  // namespace

void registerTasks() {
    eventHooks().openTaskList = [](Node* scene) {
        if (const auto box = create<TaskRewardMenu>(TASK_BOX))
            scene->addChild(box, kOverAll);
        else
            scene->removeChildByTag(kTaskOverlayTag);
    };
    eventHooks().beginnerAwardDay = [] {
        askOnANewDay();
        return BeginnerAward::AcceptableDay();
    };
    eventHooks().showBeginnerAward = [](Node* frame, std::function<void()> finished) {
        while (frame->parent())  // over the bars and signs that lie around the home page
            frame = frame->parent();
        if (const auto panel = create<BeginnerAward>(finished))
            frame->addChild(panel, kOverAll);
        else if (finished)
            finished();
    };
}
