// Nodes that lie over each other, drawn as one picture as long as none of them changes: one draw call and one
// layer of pixels in place of many.
#pragma once

#include <cstddef>
#include <vector>

#include "engine/node.h"

namespace engine {

class RenderTexture;

class FlatPicture {
public:
    // What the nodes cover, in their parent's space.
    explicit FlatPicture(const Rect& bounds);
    ~FlatPicture();
    FlatPicture(const FlatPicture&) = delete;
    FlatPicture& operator=(const FlatPicture&) = delete;

    // In the middle of the parent's visit.
    void draw(Canvas& canvas, const std::vector<Node*>& nodes);

private:
    const Rect m_bounds;
    std::size_t m_look = 0;  // of the nodes at the last drawing
    int m_still = 0;         // drawings since it changed
    float m_scale = 0;       // at which the picture was taken
    Ref<RenderTexture> m_picture;
};

}  // namespace engine
