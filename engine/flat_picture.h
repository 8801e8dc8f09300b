// Draws several nodes as one cached picture as long as none of them changes: one draw call and one layer of
// pixels in place of many.
#pragma once

#include <cstddef>
#include <vector>

#include "engine/node.h"

namespace engine {

class RenderTexture;

class FlatPicture {
public:
    // `bounds` is the area that the nodes cover, in their parent's space.
    explicit FlatPicture(const Rect& bounds);
    ~FlatPicture();
    FlatPicture(const FlatPicture&) = delete;
    FlatPicture& operator=(const FlatPicture&) = delete;

    // Call it while the nodes' parent is being drawn.
    void draw(Canvas& canvas, const std::vector<Node*>& nodes);

private:
    const Rect m_bounds;
    std::size_t m_look = 0;  // hash of the nodes' look at the last drawing
    int m_still = 0;         // drawings without a change, counted until the picture is made
    float m_scale = 0;       // pixels per point of the cached picture
    Ref<RenderTexture> m_picture;
};

}  // namespace engine
