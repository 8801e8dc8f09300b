// Displays that are taller than the game: what fills the window goes on to their upper and lower rim.
#pragma once

#include "engine/geometry.h"

namespace engine {

// `rect` with what lies there; the same when it doesn't fill the window. `toWindow` is the transform of its
// space.
Rect toRim(const Rect& rect, const Transform& toWindow);

}  // namespace engine
