// Extends pictures and colours that fill the window to the upper and lower edge of a taller display.
#include "engine/rim.h"

#include <algorithm>

#include "engine/director.h"

namespace engine {

Rect toRim(const Rect& rect, const Transform& toWindow) {
    // A background covers at least this part of the window's height: bars may cover the rest.
    constexpr float kFills = 0.85f;
    const Transform& t = toWindow;
    const Size window = director().designSize();
    if (rect.height * t.d < kFills * window.height || rect.width * t.a < window.width - 1 || t.b != 0 ||
        t.c != 0)
        return rect;
    const float above = (director().frameSize().height / director().pixelsPerPoint() - window.height) / 2;
    const float bottom = std::min(rect.y, (-above - t.ty) / t.d),
                top = std::max(rect.top(), (window.height + above - t.ty) / t.d);
    return {rect.x, bottom, rect.width, top - bottom};
}

}  // namespace engine
