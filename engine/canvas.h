// What nodes draw on. It gathers quads into as few draw calls as it can and sends them to the device: OpenGL
// ES, or one that only counts, for tests and machines without a display.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/geometry.h"
#include "engine/texture.h"

namespace engine {

enum class Blend : std::uint8_t { normal, additive };

// 24 bytes, as the shaders expect them: position, colour (premultiplied by nothing), texture coordinates.
struct Vertex {
    float x = 0, y = 0, z = 0;
    std::uint8_t red = 255, green = 255, blue = 255, alpha = 255;
    float u = 0, v = 0;
};
static_assert(sizeof(Vertex) == 24);

// Lower left, lower right, upper left, upper right.
using Quad = std::array<Vertex, 4>;

class ShaderProgram;

class Canvas {
public:
    virtual ~Canvas() = default;

    // From the space of the node that is drawing to the design window.
    const Transform& transform() const { return m_transform; }
    void setTransform(const Transform& transform) { m_transform = transform; }

    // A quad whose corners are in the drawing node's space.
    virtual void drawQuad(const Texture& texture, const Quad& quad, Blend blend = Blend::normal) = 0;
    // Many at once (labels, particles).
    virtual void drawQuads(const Texture& texture, const Quad* quads, std::size_t count,
                           Blend blend = Blend::normal) = 0;
    // One quad with a program of the caller's.
    virtual void drawQuad(const Texture& texture, const Quad& quad, const ShaderProgram& program,
                          Blend blend) = 0;

    // Clips nest by intersection; `rect` is in the drawing node's space.
    virtual void pushClip(const Rect& rect) = 0;
    virtual void popClip() = 0;

protected:
    Transform m_transform;
};

}  // namespace engine
