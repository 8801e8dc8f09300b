// Gathers quads into few draw calls.
#include "engine/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device.h"
#include "engine/shader.h"

namespace engine {
namespace {

constexpr float kLargePixels = 8000;  // from here on a draw call of its own is cheaper than a shared one
constexpr float kSmall = 0.4f;        // of the original area: below it a picture needs its smaller copies

}  // namespace

Quad makeQuad(const Rect& place, const Rect& pixels, Size texture, Color color, int opacity) {
    const float left = pixels.x / texture.width, right = pixels.right() / texture.width;
    const float top = pixels.y / texture.height, bottom = pixels.top() / texture.height;
    const auto corner = [&](float x, float y, float u, float v) {
        return Vertex{x, y, 0, color.red, color.green, color.blue, static_cast<std::uint8_t>(opacity), u, v};
    };
    return {corner(place.x, place.y, left, bottom), corner(place.right(), place.y, right, bottom),
            corner(place.x, place.top(), left, top), corner(place.right(), place.top(), right, top)};
}

void Canvas::begin(Size pixels, Size points, float scale) {
    m_pixels = pixels;
    m_scale = scale;
    m_largeArea = kLargePixels / (scale * scale);
    const Size shown = pixels * (1 / scale);
    m_origin = {points.width / 2 - shown.width / 2, points.height / 2 - shown.height / 2};
    m_window = m_visible = Rect(m_origin, shown);
    m_transform = {};
    m_clips.clear();
    m_counters = {};
    device().setClip({});
}

void Canvas::end() {
    flush();
    device().setClip({});
}

// Where several textures share a call every pixel costs as much as all of them, so only small quads do.
int Canvas::slotFor(std::uint32_t texture, Blend blend, bool large) {
    const bool alone = m_used == 1 && m_textures[0] == texture;
    if (m_used > 0 && (blend != m_blend || ((large || m_holdsLarge) && !alone)))
        flush();
    m_blend = blend;
    m_holdsLarge = m_holdsLarge || large;
    for (int slot = 0; slot < m_used; ++slot)
        if (m_textures[slot] == texture)
            return slot;
    if (m_used == kSlots)
        flush();
    m_textures[m_used] = texture;
    return m_used++;
}

void Canvas::add(const Texture& texture, const Quad& original, Blend blend) {
    Quad quad = original;
    unsigned white = 255;
    for (Vertex& vertex : quad) {
        const Point place = m_transform.apply(Point{vertex.x, vertex.y});
        vertex.x = place.x;
        vertex.y = place.y;
        white &= vertex.red & vertex.green & vertex.blue & vertex.alpha;
    }
    const auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    const auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    if (left > m_visible.right() || right < m_visible.x || bottom > m_visible.top() || top < m_visible.y)
        return;
    const int slot = slotFor(texture.name(), blend, (right - left) * (top - bottom) > m_largeArea);
    for (Vertex& vertex : quad)
        vertex.z = static_cast<float>(slot);
    m_tinted = m_tinted || white != 255;
    m_vertices.insert(m_vertices.end(), quad.begin(), quad.end());
}

void Canvas::drawQuads(const Texture& texture, const Quad* quads, std::size_t count, Blend blend) {
    const Transform& t = m_transform;
    if (std::abs(t.a * t.d - t.b * t.c) * m_scale * m_scale <
        kSmall * texture.pixelsPerPoint() * texture.pixelsPerPoint())
        texture.keepSmooth();
    for (std::size_t i = 0; i < count; ++i)
        add(texture, quads[i], blend);
}

void Canvas::drawQuad(const Texture& texture, const Quad& quad, const ShaderProgram& program, Blend blend) {
    flush();
    add(texture, quad, blend);
    flush(program.name());
}

void Canvas::fillRect(const Rect& rect, Color color, int opacity) {
    drawQuad(Texture::white(), makeQuad(rect, {0, 0, 1, 1}, {1, 1}, color, opacity));
}

void Canvas::flush(std::uint32_t program) {
    if (!m_vertices.empty()) {
        const float x = 2 * m_scale / m_pixels.width, y = 2 * m_scale / m_pixels.height;
        const std::size_t quads = m_vertices.size() / 4;
        device().draw({.vertices = m_vertices.data(),
                       .quads = quads,
                       .textures = m_textures.data(),
                       .textureCount = m_used,
                       .blend = m_blend,
                       .tinted = m_tinted,
                       .toTarget = {x, 0, 0, y, -1 - m_origin.x * x, -1 - m_origin.y * y},
                       .program = program});
        ++m_counters.drawCalls;
        m_counters.quads += static_cast<int>(quads);
    }
    m_vertices.clear();
    m_used = 0;
    m_holdsLarge = m_tinted = false;
}

void Canvas::applyClip() {
    flush();
    if (m_clips.empty()) {
        m_visible = m_window;
        device().setClip({});
        return;
    }
    m_visible = m_clips.back();
    const auto toPixel = [&](float points, float origin) {
        return static_cast<int>(std::lround((points - origin) * m_scale));
    };
    const int left = toPixel(m_visible.x, m_origin.x), bottom = toPixel(m_visible.y, m_origin.y);
    device().setClip({left, bottom, std::max(0, toPixel(m_visible.right(), m_origin.x) - left),
                      std::max(0, toPixel(m_visible.top(), m_origin.y) - bottom)});
}

void Canvas::pushClip(const Rect& rect) {
    m_clips.push_back(m_transform.apply(rect).intersection(m_visible));
    applyClip();
}

void Canvas::popClip() {
    m_clips.pop_back();
    applyClip();
}

SharpAtRest::SharpAtRest(Canvas& canvas, Point& last, float pixelsPerPoint)
    : m_canvas(canvas), m_before(canvas.m_transform) {
    const Transform& t = m_before;
    const Point now{t.tx, t.ty};
    const bool moves = now != last && last != kNowhere;
    last = now;
    if (moves || pixelsPerPoint != canvas.m_scale || t.a != 1 || t.d != 1 || t.b != 0 || t.c != 0)
        return;
    // Neighbours half a pixel off the grid all go the same way, so that no seam opens between them.
    const auto toPixel = [&](float place, float origin) {
        return std::floor((place - origin) * canvas.m_scale + 0.51f) / canvas.m_scale + origin;
    };
    canvas.m_transform.tx = toPixel(t.tx, canvas.m_origin.x);
    canvas.m_transform.ty = toPixel(t.ty, canvas.m_origin.y);
}

}  // namespace engine
