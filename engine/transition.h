// Plays a still picture of the old scene over the new one, which is on stage already.
#pragma once

#include "engine/node.h"

namespace engine {

class Canvas;

class Transition : public Object {
public:
    // Takes the picture of the scene that is about to leave.
    virtual void begin(Scene& leaving) = 0;
    // False when it is over.
    virtual bool step(float seconds) = 0;
    virtual void draw(Canvas& canvas) = 0;
};

}  // namespace engine
