// A picture whose corners keep their size.
#include "engine/nine_slice.h"

#include <array>

#include "engine/frames.h"

namespace engine {
namespace {

struct Cut {
    std::array<float, 4> place, pixel;
};

// Where one axis is cut: low cap, middle, high cap. Caps that don't fit shrink alike.
Cut cutAxis(float size, float source, float first, float last) {
    const float factor = first + last > size && first + last > 0 ? size / (first + last) : 1;
    return {{0, first * factor, size - last * factor, size}, {0, first, source - last, source}};
}

}  // namespace

NineSlice::NineSlice() {
    setAnchor({0.5f, 0.5f});
}

Ref<NineSlice> NineSlice::fromFile(std::string_view file, const Rect& caps, const Rect& source) {
    auto slice = create<NineSlice>();
    return slice->setFile(file, caps, source) ? slice : nullptr;
}

Ref<NineSlice> NineSlice::fromFrame(std::string_view frameName, const Rect& caps) {
    auto slice = create<NineSlice>();
    return slice->setFrame(frameName, caps) ? slice : nullptr;
}

bool NineSlice::setFile(std::string_view file, const Rect& caps, const Rect& source) {
    const Ref<Texture> texture = file.empty() ? nullptr : loadTexture(file);
    if (!texture)
        return false;
    const Rect whole(Point{}, texture->size());
    setPicture(texture, source.width > 0 ? source.intersection(whole) : whole, caps);
    return true;
}

bool NineSlice::setFrame(std::string_view frameName, const Rect& caps) {
    const Frame* frame = frameByName(frameName);
    if (!frame)
        return false;
    setPicture(frame->texture, frame->pixels, caps);
    return true;
}

void NineSlice::setPicture(Texture* texture, const Rect& source, const Rect& caps) {
    const bool untouched = contentSize() == Size{} || contentSize() == m_source.size();
    m_texture = texture;
    m_source = source;
    const Rect third(source.width / 3, source.height / 3, source.width / 3, source.height / 3);
    m_caps = caps.width > 0 ? caps.intersection(Rect(Point{}, source.size())) : third;
    if (untouched)
        setContentSize(source.size());
}

void NineSlice::draw(Canvas& canvas) {
    const Size size = contentSize();
    if (!m_texture || opacity() == 0 || size.width <= 0 || size.height <= 0)
        return;
    const Cut x = cutAxis(size.width, m_source.width, m_caps.x, m_source.width - m_caps.right());
    // Pixels count from the top, places from the bottom.
    const Cut y = cutAxis(size.height, m_source.height, m_source.height - m_caps.top(), m_caps.y);
    std::array<Quad, 9> quads;
    std::size_t used = 0;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect place(x.place[column], y.place[row], x.place[column + 1] - x.place[column],
                             y.place[row + 1] - y.place[row]);
            const Rect pixels(m_source.x + x.pixel[column], m_source.y + m_source.height - y.pixel[row + 1],
                              x.pixel[column + 1] - x.pixel[column], y.pixel[row + 1] - y.pixel[row]);
            if (place.width > 0 && place.height > 0)
                quads[used++] = makeQuad(place, pixels, m_texture->size(), color(), opacity());
        }
    canvas.drawQuads(*m_texture, quads.data(), used);
}

}  // namespace engine
