// Transitions between scenes.
#include "engine/transition.h"

#include <algorithm>

#include "engine/director.h"

namespace engine {
namespace {

// The whole display in window points, with what lies around the design area.
Rect wholeDisplay() {
    // The design area is centred on the display, so x or y is negative where the display is
    // larger: a design width of 320 with 400 points shown gives x = -40, and the display ends at
    // 360.
    const Size window = director().designSize(),
               shown = director().frameSize() * (1 / director().pixelsPerPoint());
    return {{(window.width - shown.width) / 2, (window.height - shown.height) / 2}, shown};
}

class TileFade : public Transition {
public:
    using Transition::Transition;
    void draw(Canvas& canvas) override {
        constexpr int kColumns = 12, kRows = 18;
        constexpr float kWave = 0.4f;  // the part of the transition that one tile takes to vanish
        const Rect display = wholeDisplay();
        const float width = display.width / kColumns, height = display.height / kRows;
        for (int row = 0; row < kRows; ++row)
            for (int column = 0; column < kColumns; ++column) {
                // Runs from 0 at the last column and row to 1 at column 0, row 0, where it is (11
                // + 17) / 28.
                const float far =
                    static_cast<float>(kColumns - 1 - column + kRows - 1 - row) / (kColumns + kRows - 2);
                // A tile starts to shrink at `far` * 0.6 and is gone 0.4 later: with `far` 0.5,
                // from 0.3 to 0.7. The last one thus vanishes just as `part()` reaches 1.
                const float left = std::clamp(1 - (part() - far * (1 - kWave)) / kWave, 0.0f, 1.0f);
                const Rect tile(display.x + (static_cast<float>(column) + (1 - left) / 2) * width,
                                display.y + (static_cast<float>(row) + (1 - left) / 2) * height, width * left,
                                height * left);
                if (left > 0)
                    drawOldScene(canvas, tile);
            }
    }
};

class BlackFade : public Transition {
public:
    using Transition::Transition;
    void draw(Canvas& canvas) override {
        const Rect display = wholeDisplay();
        const bool leaving = part() < 0.5f;
        if (leaving)
            drawOldScene(canvas, display);
        // Peaks at 1 in the middle, so the change of scenes is hidden behind full black. At a
        // quarter it is 0.5, an alpha of 127.
        const float dark = leaving ? part() * 2 : 2 - part() * 2;
        canvas.fillRect(display, {0, 0, 0}, static_cast<int>(dark * 255));
    }
};

}  // namespace

void Transition::begin(Scene& leaving) {
    // Must run before the first `drawOldScene`, which dereferences this picture.
    m_picture = RenderTexture::ofDisplay();
    m_picture->draw(leaving);
}

bool Transition::step(float seconds) {
    // Capped so that `part()` can't pass 1, where the darkness of `BlackFade` would turn negative.
    m_elapsed = std::min(m_elapsed + seconds, m_length);
    return m_elapsed < m_length;
}

void Transition::drawOldScene(Canvas& canvas, const Rect& part) const {
    const Texture& picture = *m_picture->texture();
    const Size window = director().designSize(), pixels = picture.size();
    Quad quad = makeQuad(part, {}, {1, 1}, {}, 255);
    for (Vertex& vertex : quad) {
        // The coordinates follow from the vertex's place, so a shrinking tile crops the old
        // picture instead of scaling it. With 2 pixels a point, a picture 800 pixels wide and a
        // window of 320 points, x = -40 gives 0 and x = 360 gives 1.
        vertex.u = 0.5f + (vertex.x - window.width / 2) * picture.pixelsPerPoint() / pixels.width;
        vertex.v = 0.5f + (vertex.y - window.height / 2) * picture.pixelsPerPoint() / pixels.height;
    }
    canvas.drawQuad(picture, quad);
}

Ref<Transition> fadeInTiles(float seconds) {
    return create<TileFade>(seconds);
}

Ref<Transition> fadeThroughBlack(float seconds) {
    return create<BlackFade>(seconds);
}

}  // namespace engine
