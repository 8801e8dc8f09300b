// Draws a picture, and continues a background to the edges of a taller display.
#include "engine/sprite.h"

#include <algorithm>
#include <bit>

#include "engine/rim.h"
#include "engine/shader.h"

namespace engine {
namespace {

// Turns a part of a texture into a quad on the canvas. The factories create a sprite, run one of
// its setters and give null if that fails; the setters lead to `showPicture`, which stores
// texture, pixels, offset and full size together. From these `draw` works out where the part lies,
// `drawPart` applies flips and the shader, and `beyond` adds strips where the display reaches
// further than the picture.
template <class Set>
Ref<Sprite> made(Set set) {
    auto sprite = create<Sprite>();
    return set(*sprite) ? sprite : nullptr;
}

// Continues a background above or below the window: mirrored, and darkening to black at the display's edge.
Quad beyond(const Sprite& sprite, const Rect& place, const Rect& whole, bool above) {
    const Rect& shown = sprite.pixels();
    // The strip fills the gap up to `whole`, but is never higher than the picture, which has no
    // more rows to mirror. With a gap of 20, a place 100 high and 200 pixel rows, `rows` is 40.
    const float high = std::min(place.height, above ? whole.top() - place.top() : place.y - whole.y);
    const float rows = high / place.height * shown.height;
    // The negative height runs through the rows backwards, so that the picture's outermost row
    // lies at the seam. With 200 rows from 0 and `rows` 40, the upper strip goes from 40 to 0 and
    // the lower one from 200 to 160.
    Quad quad = makeQuad({place.x, above ? place.top() : place.y - high, place.width, high},
                         {shown.x, above ? shown.y + rows : shown.top(), shown.width, -rows},
                         sprite.texture()->size(), sprite.color(), sprite.opacity());
    for (std::size_t corner = 0; corner < quad.size(); ++corner) {
        // Corners 0 and 1 are the lower ones, 2 and 3 the upper ones. The corners at the seam keep
        // their colour, which gives the gradient.
        const bool isAtDisplaysEdge = above == (corner >= 2);
        if (isAtDisplaysEdge)
            quad[corner].red = quad[corner].green = quad[corner].blue = 0;
    }
    return quad;
}

}  // namespace

Sprite::Sprite() {
    setAnchor({0.5f, 0.5f});
}

Ref<Sprite> Sprite::fromFile(std::string_view file) {
    return made([&](Sprite& sprite) { return sprite.setFile(file); });
}

Ref<Sprite> Sprite::fromFrame(std::string_view frameName) {
    return made([&](Sprite& sprite) { return sprite.setFrame(frameName); });
}

Ref<Sprite> Sprite::fromTexture(Texture* texture) {
    return texture ? fromTexture(texture, Rect(Point{}, texture->size())) : nullptr;
}

Ref<Sprite> Sprite::fromTexture(Texture* texture, const Rect& pixels) {
    return made([&](Sprite& sprite) {
        sprite.setTexture(texture, pixels);
        return texture != nullptr;
    });
}

bool Sprite::setFile(std::string_view file) {
    const Ref<Texture> texture = file.empty() ? nullptr : loadTexture(file);
    setTexture(texture);
    return texture != nullptr;
}

bool Sprite::setFrame(std::string_view frameName) {
    return setFrame(frameByName(frameName));
}

bool Sprite::setFrame(const Frame* frame) {
    const Ref<Texture> texture = frame ? frame->texture() : nullptr;
    if (texture)
        showPicture(texture, frame->pixels, frame->offset, frame->fullSize);
    return texture != nullptr;
}

void Sprite::setTexture(Texture* texture) {
    if (texture)
        setTexture(texture, Rect(Point{}, texture->size()));
}

void Sprite::setTexture(Texture* texture, const Rect& pixels) {
    // The size is in points: 200 pixels at 2 pixels per point make 100.
    if (texture)
        showPicture(texture, pixels, {}, pixels.size() * (1 / texture->pixelsPerPoint()));
}

void Sprite::showPicture(Texture* texture, const Rect& pixels, Point offset, Size full) {
    m_texture = texture;
    m_pixels = pixels;
    m_offset = offset;
    setContentSize(full);
}

std::size_t Sprite::look() const {
    // The addresses of texture and program go into the hash, so it can only be compared within one
    // run.
    std::size_t look = std::bit_cast<std::size_t>(m_texture.get());
    for (const float value : {m_pixels.x, m_pixels.y, m_flippedX ? 1.0f : 0.0f, m_flippedY ? 1.0f : 0.0f})
        look = look * 31 + std::bit_cast<std::uint32_t>(value);
    return look ^ std::bit_cast<std::size_t>(m_program.get());
}

void Sprite::draw(Canvas& canvas) {
    if (!m_texture || opacity() == 0)
        return;
    const SharpAtRest sharp(canvas, m_lastPlace, m_texture->pixelsPerPoint());
    const Size full = contentSize(), cut = m_pixels.size() * (1 / m_texture->pixelsPerPoint());
    // `m_offset` leads from the centre of the full picture to the centre of the part. In a full
    // size of 100 x 100, a part of 40 x 60 with offset (10, 0) lies at x 40 to 80 and y 20 to 80.
    const Point centre = Point{full.width / 2, full.height / 2} + m_offset;
    const Rect place(centre.x - cut.width / 2, centre.y - cut.height / 2, cut.width, cut.height);
    drawPart(canvas, place, m_pixels);
    // `beyond` mirrors the rows of an unflipped picture, so flipped sprites get no strips.
    if (const Rect whole = toRim(place, canvas.transform()); whole != place && !m_flippedX && !m_flippedY)
        for (const bool above : {true, false})
            canvas.drawQuad(*m_texture, beyond(*this, place, whole, above), m_blend);
}

// `place` is where the part lies while the sprite isn't flipped.
void Sprite::drawPart(Canvas& canvas, const Rect& place, const Rect& pixels) const {
    const Size full = contentSize();
    // Mirrors the place within the full size, so that an empty margin changes sides too: x 40 to
    // 80 of 100 becomes 20 to 60. The swaps below then mirror the picture itself.
    const Rect shown(m_flippedX ? full.width - place.right() : place.x,
                     m_flippedY ? full.height - place.top() : place.y, place.width, place.height);
    Quad quad = makeQuad(shown, pixels, m_texture->size(), color(), opacity());
    if (m_flippedX) {
        std::swap(quad[0].u, quad[1].u);
        std::swap(quad[2].u, quad[3].u);
    }
    if (m_flippedY) {
        std::swap(quad[0].v, quad[2].v);
        std::swap(quad[1].v, quad[3].v);
    }
    if (m_program && m_program->isGood())
        canvas.drawQuad(*m_texture, quad, *m_program, m_blend);
    else
        canvas.drawQuad(*m_texture, quad, m_blend);
}

}  // namespace engine
