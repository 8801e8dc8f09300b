// Extends pictures and colours that fill the window to the upper and lower edge of a taller display.
#pragma once

#include "engine/geometry.h"

namespace engine {

// Returns `rect` extended to the display's upper and lower edge, or unchanged if it doesn't fill the window.
// `toWindow` transforms the rectangle's space to the window's.
Rect toRim(const Rect& rect, const Transform& toWindow);

}  // namespace engine
