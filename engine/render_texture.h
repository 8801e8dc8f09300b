// A picture of nodes, drawn at any moment. It stands on its head, as drawing leaves it: a sprite of it flips
// in y. Its texture outlives it.
#pragma once

#include "engine/node.h"
#include "engine/texture.h"

namespace engine {

class Sprite;

class RenderTexture : public Object {
public:
    // `size` in points; the picture has the window's resolution, or `pixelsPerPoint`.
    explicit RenderTexture(Size size, float pixelsPerPoint = 0);

    // The design window with all that the display shows around it.
    static Ref<RenderTexture> ofDisplay();

    // Draws a node as it stands in its parent, with everything below it.
    void draw(Node& node);
    Texture* texture() const { return m_texture; }

    // Its pixels stay in memory: so it comes back with the drawing context. Nothing is drawn on it any more.
    void keep();

    // As large as the texture in points, and upright.
    Ref<Sprite> makeSprite() const;

private:
    Ref<Texture> m_texture;
    Size m_size;  // around whose middle it is drawn
    bool m_isKept = false;
};

}  // namespace engine
