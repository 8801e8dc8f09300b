// Gathers quads into few draw calls.
#include "engine/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device.h"
#include "engine/shader.h"

namespace engine {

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
    const Size shown = pixels * (1 / scale);
    m_origin = {points.width / 2 - shown.width / 2, points.height / 2 - shown.height / 2};
    m_window = m_visible = Rect(m_origin, shown);
    m_transform = {};
    m_clips.clear();
    m_counters = {};
    device().setClip(0, 0, -1, -1);
}

void Canvas::end() {
    flush();
    device().setClip(0, 0, -1, -1);
}

int Canvas::slotFor(const Texture& texture, Blend blend) {
    if (blend != m_blend)
        flush();
    m_blend = blend;
    for (int slot = 0; slot < m_used; ++slot)
        if (m_textures[slot] == texture.name())
            return slot;
    if (m_used == kSlots)
        flush();
    m_textures[m_used] = texture.name();
    return m_used++;
}

void Canvas::drawQuads(const Texture& texture, const Quad* quads, std::size_t count, Blend blend) {
    int slot = -1;
    const Transform t = m_transform;
    for (std::size_t i = 0; i < count; ++i) {
        Quad quad = quads[i];
        for (Vertex& vertex : quad) {
            const Point place = t.apply(Point{vertex.x, vertex.y});
            vertex.x = place.x;
            vertex.y = place.y;
        }
        const auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
        const auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
        if (left > m_visible.right() || right < m_visible.x || bottom > m_visible.top() || top < m_visible.y)
            continue;
        if (slot < 0)
            slot = slotFor(texture, blend);
        for (Vertex& vertex : quad)
            vertex.z = static_cast<float>(slot);
        m_vertices.insert(m_vertices.end(), quad.begin(), quad.end());
    }
}

void Canvas::drawQuad(const Texture& texture, const Quad& quad, const ShaderProgram& program, Blend blend) {
    flush();
    drawQuads(texture, &quad, 1, blend);
    if (m_vertices.empty())
        return;
    const Transform toTarget{2 * m_scale / m_pixels.width,
                             0,
                             0,
                             2 * m_scale / m_pixels.height,
                             -1 - m_origin.x * 2 * m_scale / m_pixels.width,
                             -1 - m_origin.y * 2 * m_scale / m_pixels.height};
    device().draw(m_vertices.data(), 1, m_textures.data(), m_used, blend, toTarget, program.name());
    ++m_counters.drawCalls;
    ++m_counters.quads;
    m_vertices.clear();
    m_used = 0;
}

void Canvas::fillRect(const Rect& rect, Color color, int opacity) {
    drawQuad(Texture::white(), makeQuad(rect, {0, 0, 1, 1}, {1, 1}, color, opacity));
}

void Canvas::flush() {
    if (!m_vertices.empty()) {
        const Transform toTarget{2 * m_scale / m_pixels.width,
                                 0,
                                 0,
                                 2 * m_scale / m_pixels.height,
                                 -1 - m_origin.x * 2 * m_scale / m_pixels.width,
                                 -1 - m_origin.y * 2 * m_scale / m_pixels.height};
        device().draw(m_vertices.data(), m_vertices.size() / 4, m_textures.data(), m_used, m_blend, toTarget,
                      0);
        ++m_counters.drawCalls;
        m_counters.quads += static_cast<int>(m_vertices.size() / 4);
    }
    m_vertices.clear();
    m_used = 0;
}

void Canvas::applyClip() {
    flush();
    if (m_clips.empty()) {
        m_visible = m_window;
        device().setClip(0, 0, -1, -1);
        return;
    }
    m_visible = m_clips.back();
    const auto toPixel = [&](float points, float origin) {
        return static_cast<int>(std::lround((points - origin) * m_scale));
    };
    const int left = toPixel(m_visible.x, m_origin.x), bottom = toPixel(m_visible.y, m_origin.y);
    device().setClip(left, bottom, std::max(0, toPixel(m_visible.right(), m_origin.x) - left),
                     std::max(0, toPixel(m_visible.top(), m_origin.y) - bottom));
}

void Canvas::pushClip(const Rect& rect) {
    m_clips.push_back(m_transform.apply(rect).intersection(m_visible));
    applyClip();
}

void Canvas::popClip() {
    m_clips.pop_back();
    applyClip();
}

}  // namespace engine
