// Draws a picture of the old scene over the new one, which is on stage already.
#pragma once

#include <memory>

#include "engine/canvas.h"
#include "engine/node.h"
#include "engine/render_texture.h"

namespace engine {

class Transition : public Object {
public:
    explicit Transition(float seconds) : m_length(seconds) {}
    // Takes the picture of the leaving scene.
    void begin(Scene& leaving);
    // Advances by `seconds`. False once the transition is over.
    bool step(float seconds);
    virtual void draw(Canvas& canvas) = 0;

protected:
    float part() const { return m_elapsed / m_length; }
    // Draws a part of the window as it was in the old scene.
    void drawOldScene(Canvas& canvas, const Rect& part) const;

private:
    Ref<RenderTexture> m_picture;
    float m_length, m_elapsed = 0;
};

// Tiles of the old scene vanish from the top right to the bottom left.
Ref<Transition> fadeInTiles(float seconds);
// The old scene fades to black in the first half, and the new one appears from black in the second.
Ref<Transition> fadeThroughBlack(float seconds);

}  // namespace engine
