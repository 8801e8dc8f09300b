// On displays that are taller than the game, extends what fills the window to the upper and lower edge.
#pragma once

#include "engine/geometry.h"

namespace engine {

// Returns `rect` extended to the edges, or as it is if it doesn't fill the window. `toWindow` transforms its
// space to the window's.
Rect toRim(const Rect& rect, const Transform& toWindow);

}  // namespace engine
