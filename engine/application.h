// The application object that a game derives from, and the hooks that the system calls.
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

// The renderer's entry. Every call sets the frame size; the first makes the application and launches it once.
// Later calls mean that the drawing context was lost: everything drawn is rebuilt and
// "event_come_to_foreground" posted.
void startRenderer(int width, int height,
                   const std::function<std::unique_ptr<Application>()>& makeApplication);

// The system's view of the application. Foreground never comes without a background before it.
void enterBackground();
void enterForeground();

// One frame; false once the application has ended and is destroyed.
bool runFrame();

}  // namespace engine
