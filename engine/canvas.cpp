// Gathers quads into few draw calls.
#include "engine/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device.h"
#include "engine/rim.h"
#include "engine/shader.h"

namespace engine {
namespace {

// A draw call with several textures reads all its textures for each pixel, so large quads go into calls with
// fewer textures.
constexpr float kLargePixels = 9000, kHugePixels = 36'000;
constexpr float kSmall = 0.4f;  // a texture drawn smaller than this part of its own area needs mipmaps
constexpr std::size_t kMostPlaces = 128;  // a call with more quads counts as covering its whole bounds

}  // namespace

// The corners come in the order lower left, lower right, upper left, upper right, on which the
// users of a `Quad` rely. Places count y upwards but pictures downwards, so `pixels.y` is the
// upper edge and `pixels.top()` the lower one. `pixels` and `texture` need the same unit.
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
    // Centres the area of `points` in the window. 1920 x 1080 pixels at scale 2 show 960 x 540
    // points; for an area of 900 x 540, the origin is (-30, 0), and 30 points more show on either
    // side.
    const Size shown = pixels * (1 / scale);
    m_origin = {points.width / 2 - shown.width / 2, points.height / 2 - shown.height / 2};
    m_window = m_visible = Rect(m_origin, shown);
    m_transform = {};
    m_grey = false;
    m_clips.clear();
    m_counters = {};
    device().setClip({});
}

// The area of the quads that are gathered but not yet sent to the device.
Rect Canvas::waiting() const {
    Rect bounds = m_open > 0 ? m_calls[0].bounds : Rect();
    for (int i = 1; i < m_open; ++i)
        bounds = bounds.united(m_calls[i].bounds);
    return bounds;
}

void Canvas::end() {
    flush();
    device().setClip({});
}

// For a texture that the call doesn't have yet, this is `used`, the next free slot; callers
// compare with `used` to tell the cases apart.
int Canvas::Call::slotFor(std::uint32_t texture) const {
    return static_cast<int>(std::find(textures.begin(), textures.begin() + used, texture) - textures.begin());
}

bool Canvas::Call::takes(std::uint32_t texture, bool wantedGrey, int mostWanted) const {
    // Counts the textures the call would have afterwards. A third one needs 3; a known one leaves
    // the count as it is, but a large quad that wants at most 1 still can't join a call that has
    // 2.
    return grey == wantedGrey && std::max(used, slotFor(texture) + 1) <= std::min(most, mostWanted);
}

bool Canvas::Call::liesUnder(const Rect& place) const {
    if (!bounds.intersects(place))
        return false;
    // More quads than noted places means that the list was full, so touching the bounds is enough.
    return vertices.size() > places.size() * 4 ||
           std::ranges::any_of(places, [&](const Rect& one) { return one.intersects(place); });
}

void Canvas::Call::add(const Quad& quad, const Rect& place, float slot) {
    const std::size_t first = vertices.size();
    // The first quad replaces the bounds, because `flush` leaves those of the former quads in
    // place.
    bounds = first ? bounds.united(place) : place;
    // Once a quad is left out, the counts differ and no later one is noted, so `liesUnder` can
    // tell that the list is incomplete.
    if (first == places.size() * 4 && places.size() < kMostPlaces)
        places.push_back(place);
    vertices.insert(vertices.end(), quad.begin(), quad.end());
    // z carries the texture slot, not a depth; drawing order alone decides what lies on top.
    for (std::size_t i = first; i < vertices.size(); ++i)
        vertices[i].z = slot;
}

// Goes from the newest call to the oldest. A quad may join an older call only if it touches
// nothing in the newer ones, which would otherwise cover it. A call that has the texture already
// is preferred; failing that, the newest with a free slot is used.
Canvas::Call& Canvas::callFor(std::uint32_t texture, int most, const Rect& place) {
    Call* roomy = nullptr;
    for (int i = m_open - 1; i >= 0; --i) {
        Call& call = m_calls[i];
        if (call.takes(texture, m_grey, most)) {
            if (call.slotFor(texture) < call.used)
                return call;
            roomy = roomy ? roomy : &call;
        }
        // Tested after joining was considered: within a call the quad is drawn last, so it may
        // overlap that call's quads, but it can't slip below them into an older call.
        if (call.liesUnder(place))
            break;
    }
    if (roomy)
        return *roomy;
    // Sending all calls empties the list, so the next line starts again at 0.
    if (m_open == kOpen)
        flush();
    Call& call = m_calls[m_open++];
    call.grey = m_grey;
    return call;
}

void Canvas::add(const Texture& texture, const Quad& original, Blend blend) {
    Quad quad = original;
    unsigned white = 255;
    for (Vertex& vertex : quad) {
        const Point place = m_transform.apply(Point{vertex.x, vertex.y});
        vertex.x = place.x;
        vertex.y = place.y;
        // Stays 255 only if every colour and opacity value of all four corners is 255, which means
        // that the picture is drawn unchanged.
        white &= vertex.red & vertex.green & vertex.blue & vertex.alpha;
    }
    const auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    const auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    if (left > m_visible.right() || right < m_visible.x || bottom > m_visible.top() || top < m_visible.y)
        return;
    const Rect place{left, bottom, right - left, top - bottom};
    // The area of the bounding box in device pixels. 100 x 60 points at scale 2 are 24,000 pixels,
    // which allows two textures.
    const float pixels = place.width * place.height * m_scale * m_scale;
    const int most = pixels > kHugePixels ? 1 : pixels > kLargePixels ? 2 : kTextureSlots;
    Call& call = callFor(texture.name(), most, place);
    const int slot = call.slotFor(texture.name());
    if (slot == call.used)
        call.textures[call.used++] = texture.name();
    // The strictest quad sets the limit for the whole call, since its pixels pay for textures that
    // others add later.
    call.most = std::min(call.most, most);
    const bool isLight = blend == Blend::additive;
    call.tinted = call.tinted || white != 255 || isLight;
    // An additive quad has its slot raised by `kTextureSlots`, so it can share a call with
    // ordinary quads.
    call.add(quad, place, static_cast<float>(isLight ? kTextureSlots + slot : slot));
}

void Canvas::drawQuads(const Texture& texture, const Quad* quads, std::size_t count, Blend blend) {
    const Transform& t = m_transform;
    // The determinant is the factor by which the transform changes areas. At half size, scale 2
    // and 2 texture pixels per point, 0.25 * 4 = 1 is below 0.4 * 4 = 1.6, so mipmaps are used.
    if (std::abs(t.a * t.d - t.b * t.c) * m_scale * m_scale <
        kSmall * texture.pixelsPerPoint() * texture.pixelsPerPoint())
        texture.useMipmaps();
    for (std::size_t i = 0; i < count; ++i)
        add(texture, quads[i], blend);
}

void Canvas::drawQuad(const Texture& texture, const Quad& quad, const ShaderProgram& program, Blend blend) {
    // A flush uses one program for all open calls, so the waiting quads go out first, and this
    // quad goes out alone.
    flush();
    add(texture, quad, blend);
    flush(program.name());
}

void Canvas::fillRect(const Rect& rect, Color color, int opacity) {
    drawQuad(Texture::white(), makeQuad(toRim(rect, m_transform), {0, 0, 1, 1}, {1, 1}, color, opacity));
}

void Canvas::flush(std::uint32_t program) {
    // `toTarget` maps the visible points to -1 to 1. With 1920 pixels, scale 2 and origin -30, x
    // is 1/480: point -30 lands on -1 and point 930 on 1.
    const float x = 2 * m_scale / m_pixels.width, y = 2 * m_scale / m_pixels.height;
    // Oldest first, since later calls may lie on top of earlier ones.
    for (int i = 0; i < m_open; ++i) {
        Call& call = m_calls[i];
        const std::size_t quads = call.vertices.size() / 4;
        device().draw({.vertices = call.vertices.data(),
                       .quads = quads,
                       .textures = call.textures.data(),
                       .textureCount = call.used,
                       .tinted = call.tinted,
                       .grey = call.grey,
                       .toTarget = {x, 0, 0, y, -1 - m_origin.x * x, -1 - m_origin.y * y},
                       .program = program});
        ++m_counters.drawCalls;
        m_counters.quads += static_cast<int>(quads);
        call.vertices.clear();
        call.places.clear();
        call.used = 0;
        call.most = kTextureSlots;
        call.tinted = false;
    }
    m_open = 0;
}

void Canvas::applyClip() {
    // The waiting quads were added under the former clip and must be drawn before the device gets
    // the new one.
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
    // The size is the difference of rounded edges, so clips that share an edge meet on the same
    // pixel: edges at 10.3 and 20.6 pixels give 10 and a width of 11.
    device().setClip({left, bottom, std::max(0, toPixel(m_visible.right(), m_origin.x) - left),
                      std::max(0, toPixel(m_visible.top(), m_origin.y) - bottom)});
}

void Canvas::pushClip(const Rect& rect) {
    // Cut to what is visible now, so a nested clip can only narrow the outer one.
    m_clips.push_back(m_transform.apply(rect).intersection(m_visible));
    applyClip();
}

void Canvas::popClip() {
    // Each call needs an earlier `pushClip`; `pop_back` on an empty vector is undefined.
    m_clips.pop_back();
    applyClip();
}

// Moves the canvas's transform to whole device pixels while an object rests, so its picture stays
// sharp. A moving object keeps its exact place, as rounding would make it jerk. `last` holds the
// unrounded place from the previous use; `kNowhere` there counts as rest.
SharpAtRest::SharpAtRest(Canvas& canvas, Point& last, float pixelsPerPoint)
    : m_canvas(canvas), m_before(canvas.m_transform) {
    const Transform& t = m_before;
    const Point now{t.tx, t.ty};
    const bool moves = now != last && last != kNowhere;
    last = now;
    // Rounding helps only where one picture pixel meets one device pixel: same density, no
    // scaling, no rotation.
    if (moves || pixelsPerPoint != canvas.m_scale || t.a != 1 || t.d != 1 || t.b != 0 || t.c != 0)
        return;
    // 0.51, not 0.5: neighbours that lie half a pixel off the grid must round in the same direction in spite
    // of small errors, so that no gap opens.
    const auto toPixel = [&](float place, float origin) {
        return std::floor((place - origin) * canvas.m_scale + 0.51f) / canvas.m_scale + origin;
    };
    // At scale 2 and origin 0, 10.3 gives floor(20.6 + 0.51) = 21 pixels, which is 10.5 points.
    canvas.m_transform.tx = toPixel(t.tx, canvas.m_origin.x);
    canvas.m_transform.ty = toPixel(t.ty, canvas.m_origin.y);
}

}  // namespace engine
