// The base class of a game's application, and the functions that the system calls.
#pragma once

#include <functional>
#include <memory>

#include "engine/geometry.h"

namespace engine {

class Application {
public:
    virtual ~Application() = default;
    virtual bool launchFinished() = 0;
    virtual void enteredBackground() = 0;
    virtual void willEnterForeground() = 0;
};

// Called by the renderer whenever it has a new drawing context. Sets the frame size; the first call makes and
// launches the application. Later calls mean that the context was lost: all textures are made anew and
// "event_come_to_foreground" is posted.
void startRenderer(int width, int height,
                   const std::function<std::unique_ptr<Application>()>& makeApplication);

// Called by the system. `enterForeground` does nothing without an `enterBackground` before it.
void enterBackground();
void enterForeground();

// Runs one frame. Returns false once the application has ended and is destroyed.
bool runFrame();

}  // namespace engine
