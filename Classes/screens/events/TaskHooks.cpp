// The hooks by which other screens open the box of tasks and the panel with a new player's gifts.
#include "Classes/screens/events/TaskHooks.h"

#include "Classes/core/hooks/EventHooks.h"
#include "Classes/screens/events/BeginnerAward.h"
#include "Classes/screens/events/TaskRewardMenu.h"

namespace {

constexpr int kOverAll = 10'000, kAwardTag = 10'001;

}  // namespace

void registerTasks() {
    eventHooks().openTaskList = [](Node* scene) {
        if (const auto box = create<TaskRewardMenu>(TASK_BOX))
            scene->addChild(box, kOverAll);
        else
            scene->removeChildByTag(kTaskOverlayTag);
    };
    eventHooks().beginnerAwardDay = BeginnerAward::AcceptableDay;
    eventHooks().showBeginnerAward = [](Node* frame, std::function<void()> finished) {
        while (frame->parent())  // up to the scene, so that the panel also covers the bars around the page
            frame = frame->parent();
        if (frame->childByTag(kAwardTag))
            return;
        if (const auto panel = create<BeginnerAward>(finished))
            frame->addChild(panel, kOverAll, kAwardTag);
    };
}
