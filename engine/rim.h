// On displays that are taller than the game, extends what fills the window to the upper and lower edge.
#pragma once

#include "engine/geometry.h"

namespace engine {

// Returns `rect` extended to the display's upper and lower edge, or unchanged if it doesn't fill the window.
// `toWindow` transforms the rectangle's space to the window's.
Rect toRim(const Rect& rect, const Transform& toWindow);

}  // namespace engine
