// Launches and ends the application, and handles background, foreground and a lost drawing context.
#include "engine/application.h"

#include "engine/base/log.h"
#include "engine/device.h"
#include "engine/director.h"
#include "engine/notifications.h"

namespace engine {
namespace {

// Keeps the one running application and passes the system's calls on to it. The first
// `startRenderer` makes and launches it; a later one finds it in the state and only restores
// drawing. `inBackground` pairs the two background calls, so a repeated one does nothing. Once the
// director has ended, `runFrame` destroys the application and resets the flag.
struct ApplicationState {
    std::unique_ptr<Application> application;
    bool inBackground = false;
};
ApplicationState& state() {
    static auto* instance = new ApplicationState;
    return *instance;
}

}  // namespace

void startRenderer(int width, int height,
                   const std::function<std::unique_ptr<Application>()>& makeApplication) {
    director().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
    if (state().application) {
        recoverDrawing();
        post("event_come_to_foreground");
        return;
    }
    state().application = makeApplication();
    // A failed launch is only logged. The application stays in the state, so the next call
    // restores drawing instead of launching again.
    if (!state().application->launchFinished())
        logError("the application could not be launched");
}

void enterBackground() {
    if (!state().application || state().inBackground)
        return;
    state().inBackground = true;
    director().touches().cancelAll();
    state().application->enteredBackground();
}

void enterForeground() {
    if (!state().application || !state().inBackground)
        return;
    state().inBackground = false;
    state().application->willEnterForeground();
}

bool runFrame() {
    director().frame();
    if (!director().hasEnded())
        return true;
    state().application = nullptr;
    state().inBackground = false;
    destroyDropped();
    return false;
}

}  // namespace engine
