// Nodes drawn into a texture, which may outlive this object. Drawing leaves the texture upside down; `keep`
// turns it, and `makeSprite` shows it upright.
#pragma once

#include "engine/node.h"
#include "engine/texture.h"

namespace engine {

class Sprite;

class RenderTexture : public Object {
public:
    // `size` is in points. Without `pixelsPerPoint`, the texture has the window's resolution.
    explicit RenderTexture(Size size, float pixelsPerPoint = 0);

    // Makes a texture as large as the display: the design window and all that is seen around it.
    static Ref<RenderTexture> ofDisplay();

    // Clears the texture and draws a node at its place in its parent, with its subtree.
    void draw(Node& node);
    Texture* texture() const { return m_texture; }

    // Keeps the pixels in memory, too, in case the drawing context is lost. Call it after the last `draw`.
    void keep();

    // An upright sprite, as large as the texture in points.
    Ref<Sprite> makeSprite() const;

private:
    Ref<Texture> m_texture;
    Size m_size;  // in points: the whole texture, or for `ofDisplay` the design window in its middle
    bool m_isKept = false;
};

}  // namespace engine
