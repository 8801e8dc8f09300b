// A picture whose corners keep their size.
#include "engine/nine_slice.h"

#include <array>

#include "engine/base/files.h"
#include "engine/frames.h"
#include "engine/property_list.h"

namespace engine {
namespace {

struct Part {
    float place, length;       // in points
    float pixel, pixelLength;  // in the source
};

// One axis: low cap, middle, high cap. Caps that don't fit shrink alike.
std::array<Part, 3> cutAxis(float size, float source, float first, float last) {
    const float factor = first + last > size ? size / (first + last) : 1;
    const float low = first * factor, high = last * factor;
    Part middle{low, size - low - high, first, source - first - last};
    if (middle.length > middle.pixelLength) {
        // Stretched, it would draw the caps' colours far into itself.
        const float own = std::max(0.0f, middle.pixelLength - 1);
        middle.pixel += (middle.pixelLength - own) / 2;
        middle.pixelLength = own;
    }
    return {{{0, low, 0, first}, middle, {size - high, high, source - last, last}}};
}

// The part of a picture that stretches, from the kit's list ("kit.xml"); empty when it is not in it.
Rect kitCaps(std::string_view file) {
    static std::string listedIn;
    static auto* kit = new std::optional<Property>;
    if (const std::string path = fullPath("kit.xml"); path != listedIn) {
        listedIn = path;
        *kit = fileExists(path) ? readPropertyList(path) : std::nullopt;
    }
    const std::size_t start = file.find_last_of('/') + 1, end = file.find_last_of('.');
    if (!*kit || end == std::string_view::npos || end < start)
        return {};
    const Property& caps = (**kit)[file.substr(start, end - start)];
    return {caps["x"].number(), caps["y"].number(), caps["capWidth"].number(), caps["capHeight"].number()};
}

// A middle that is no part of the source becomes the source's third.
void fitMiddle(float& from, float& length, float source) {
    const float left = std::clamp(from, 0.0f, source), right = std::clamp(from + length, left, source);
    from = right - left >= 1 ? left : source / 3;
    length = right - left >= 1 ? right - left : source / 3;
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
    setPicture(texture, source.width > 0 ? source.intersection(whole) : whole,
               caps.width > 0 ? caps : kitCaps(file));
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
    m_caps = caps;
    fitMiddle(m_caps.x, m_caps.width, source.width);
    fitMiddle(m_caps.y, m_caps.height, source.height);
    if (untouched)
        setContentSize(source.size());
}

void NineSlice::draw(Canvas& canvas) {
    const Size size = contentSize();
    if (!m_texture || opacity() == 0 || size.width <= 0 || size.height <= 0)
        return;
    const SharpAtRest sharp(canvas, m_lastPlace, m_texture->pixelsPerPoint());
    const auto columns = cutAxis(size.width, m_source.width, m_caps.x, m_source.width - m_caps.right());
    // Pixels count from the top, places from the bottom.
    const auto rows = cutAxis(size.height, m_source.height, m_source.height - m_caps.top(), m_caps.y);
    std::array<Quad, 9> quads;
    std::size_t used = 0;
    for (const Part& row : rows)
        for (const Part& column : columns) {
            const Rect place(column.place, row.place, column.length, row.length);
            const Rect pixels(m_source.x + column.pixel, m_source.top() - row.pixel - row.pixelLength,
                              column.pixelLength, row.pixelLength);
            if (place.width > 0 && place.height > 0)
                quads[used++] = makeQuad(place, pixels, m_texture->size(), color(), opacity());
        }
    canvas.drawQuads(*m_texture, quads.data(), used);
}

}  // namespace engine
