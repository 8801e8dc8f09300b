// Draws nodes into a texture.
#include "engine/render_texture.h"

#include <cmath>

#include "engine/canvas.h"
#include "engine/device.h"
#include "engine/director.h"
#include "engine/sprite.h"

namespace engine {
namespace {

// While a `Detour` lives, the device draws into its texture; afterwards into the previous target again.
class Detour {
public:
    explicit Detour(const Texture& texture) : m_before(device().target()) {
        device().setTarget({texture.name(), texture.width(), texture.height(), {}});
    }
    // Putting back the target found at the start, whatever it was, lets one `Detour` live inside
    // another.
    ~Detour() { device().setTarget(m_before); }
    Detour(const Detour&) = delete;
    Detour& operator=(const Detour&) = delete;

private:
    Target m_before;
};

// Rounds up, so that part of a pixel gets a whole one: 66.8 gives 67. Taking off 0.001 first keeps
// a rounding error from adding a pixel: 1080.0005 gives 1080. An empty size gives 1.
int pixels(float points, float scale) {
    return std::clamp(static_cast<int>(std::ceil(points * scale - 0.001f)), 1, 4096);
}

}  // namespace

RenderTexture::RenderTexture(Size size, float pixelsPerPoint) : m_size(size) {
    const float scale = pixelsPerPoint > 0 ? pixelsPerPoint : director().pixelsPerPoint();
    m_texture = create<Texture>(pixels(size.width, scale), pixels(size.height, scale), scale);
}

Ref<RenderTexture> RenderTexture::ofDisplay() {
    auto picture = create<RenderTexture>(director().frameSize() * (1 / director().pixelsPerPoint()));
    // The constructor has sized the texture for the whole frame. From here on `m_size` is the
    // design window, which `draw` hands to the canvas beside the texture's full size.
    picture->m_size = director().designSize();
    return picture;
}

void RenderTexture::draw(Node& node) {
    const Detour detour(*m_texture);
    device().clear();
    Canvas canvas;
    canvas.begin(m_texture->size(), m_size, m_texture->pixelsPerPoint());
    node.visit(canvas);
    canvas.end();
}

void RenderTexture::keep() {
    Image image = [this] {
        const Detour detour(*m_texture);
        return device().readPixels(m_texture->width(), m_texture->height());
    }();
    m_texture->keep(std::move(image));  // `readPixels` has turned the pixels upright
    m_isKept = true;
}

Ref<Sprite> RenderTexture::makeSprite() const {
    auto sprite = Sprite::fromTexture(m_texture);
    // Decided once, at this call: a sprite made before `keep` doesn't learn that the texture has
    // been turned.
    sprite->setFlippedY(!m_isKept);
    return sprite;
}

}  // namespace engine
