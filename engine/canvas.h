// What nodes draw on. The canvas gathers quads into few draw calls for the graphics device: a quad joins an
// earlier call if no later call draws anything beneath the quad.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/geometry.h"
#include "engine/texture.h"

namespace engine {

enum class Blend : std::uint8_t { normal, additive };

// 24 bytes in the order that the shaders expect: position, colour, texture coordinates. In `z` the canvas
// keeps the texture's slot, and whether the quad is drawn additively.
struct Vertex {
    float x = 0, y = 0, z = 0;
    std::uint8_t red = 255, green = 255, blue = 255, alpha = 255;
    float u = 0, v = 0;
};
static_assert(sizeof(Vertex) == 24);
inline constexpr int kTextureSlots = 4;  // the most textures of a draw call; added to `z` for additive quads

// The corners: lower left, lower right, upper left, upper right.
using Quad = std::array<Vertex, 4>;

Quad makeQuad(const Rect& place, const Rect& pixels, Size texture, Color color, int opacity);

class ShaderProgram;

class Canvas {
public:
    struct Counters {
        int drawCalls = 0;
        int quads = 0;
    };

    // Begins a picture of size `pixels`, with the design window (`points`) in its middle; `scale` pixels a
    // point.
    void begin(Size pixels, Size points, float scale);
    void end();

    // Transforms points from the space of the drawing node to that of the design window.
    const Transform& transform() const { return m_transform; }
    void setTransform(const Transform& transform) { m_transform = transform; }

    // Draws quads given in the space of the drawing node. Leaves out quads outside the window or the clip.
    void drawQuad(const Texture& texture, const Quad& quad, Blend blend = Blend::normal) {
        drawQuads(texture, &quad, 1, blend);
    }
    void drawQuads(const Texture& texture, const Quad* quads, std::size_t count, Blend blend = Blend::normal);
    // Draws a quad with the caller's own shader program.
    void drawQuad(const Texture& texture, const Quad& quad, const ShaderProgram& program, Blend blend);
    void fillRect(const Rect& rect, Color color, int opacity);

    // While `drawsGrey` is true, the engine's shaders draw without colour and slightly dimmed.
    bool drawsGrey() const { return m_grey; }
    void setDrawsGrey(bool grey) { m_grey = grey; }

    // Clips nest by intersection; `rect` is in the drawing node's space.
    void pushClip(const Rect& rect);
    void popClip();

    const Counters& counters() const { return m_counters; }
    // The bounds of all quads that aren't drawn yet, in design points. To measure nodes, let them
    // draw on a canvas of their own.
    Rect waiting() const;

private:
    friend class SharpAtRest;
    static constexpr int kOpen = 16;  // the most draw calls that accept quads at a time
    struct Call {
        std::vector<Vertex> vertices;
        std::vector<Rect> places;  // bounds of the first `kMostPlaces` quads
        Rect bounds;
        std::array<std::uint32_t, kTextureSlots> textures{};
        int used = 0;
        int most = kTextureSlots;  // how many textures the call may mix
        bool tinted = false, grey = false;
        int slotFor(std::uint32_t texture) const;
        bool takes(std::uint32_t texture, bool grey, int most) const;
        bool liesUnder(const Rect& place) const;
        void add(const Quad& quad, const Rect& place, float slot);
    };
    void add(const Texture& texture, const Quad& quad, Blend blend);
    Call& callFor(std::uint32_t texture, int most, const Rect& place);
    void flush(std::uint32_t program = 0);
    void applyClip();

    Transform m_transform;
    std::array<Call, kOpen> m_calls;  // in the order of drawing
    int m_open = 0;
    std::vector<Rect> m_clips;  // in design points
    Rect m_visible;             // the part of the window that the clips leave, in design points
    Rect m_window;
    Size m_pixels;
    float m_scale = 1;
    Point m_origin;  // the picture's lower left corner, in design points
    bool m_grey = false;
    Counters m_counters;
};

// Exists while a node draws itself. Snaps the node to whole pixels if it stands still, upright and unscaled,
// and its picture has the canvas's resolution: sharp at rest, smooth in motion. The node keeps `last`, its
// place in the previous frame.
class SharpAtRest {
public:
    static constexpr Point kNowhere{1e30f, 1e30f};
    SharpAtRest(Canvas& canvas, Point& last, float pixelsPerPoint);
    ~SharpAtRest() { m_canvas.setTransform(m_before); }
    SharpAtRest(const SharpAtRest&) = delete;
    SharpAtRest& operator=(const SharpAtRest&) = delete;

private:
    Canvas& m_canvas;
    Transform m_before;
};

}  // namespace engine
