// A picture of nodes.
#include "engine/render_texture.h"

#include <cmath>

#include "engine/canvas.h"
#include "engine/device.h"
#include "engine/director.h"
#include "engine/sprite.h"

namespace engine {

RenderTexture::RenderTexture(Size size, float pixelsPerPoint)
    : m_size(size), m_scale(pixelsPerPoint > 0 ? pixelsPerPoint : director().pixelsPerPoint()) {
    m_texture = create<Texture>(std::max(1, static_cast<int>(std::ceil(size.width * m_scale))),
                                std::max(1, static_cast<int>(std::ceil(size.height * m_scale))));
}

void RenderTexture::draw(Node& node) {
    device().setTarget(m_texture->name(), m_texture->width(), m_texture->height());
    device().setClip(0, 0, -1, -1);
    device().clear();
    Canvas canvas;
    canvas.begin(m_texture->size(), m_size, m_scale);
    node.visit(canvas);
    canvas.end();
    const Size window = director().frameSize();
    device().setTarget(0, static_cast<int>(window.width), static_cast<int>(window.height));
}

Image RenderTexture::image() const {
    device().setTarget(m_texture->name(), m_texture->width(), m_texture->height());
    Image image = device().readPixels(m_texture->width(), m_texture->height());
    const Size window = director().frameSize();
    device().setTarget(0, static_cast<int>(window.width), static_cast<int>(window.height));
    return image;
}

Ref<Node> RenderTexture::makeSprite() const {
    auto sprite = Sprite::fromTexture(m_texture);
    sprite->setFlippedY(true);
    sprite->setScale(1 / m_scale);
    return sprite;
}

}  // namespace engine
