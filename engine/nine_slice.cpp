// Pictures whose corners keep their size.
#include "engine/nine_slice.h"

#include <array>

#include "engine/base/files.h"
#include "engine/property_list.h"

namespace engine {
namespace {

struct Part {
    float place, length;       // in the node, in points
    float pixel, pixelLength;  // in the source picture, in points
};

Size pointsOf(const Texture* texture, const Rect& pixels) {
    return texture ? pixels.size() * (1 / texture->pixelsPerPoint()) : Size();
}

// Divides one axis into low cap, middle and high cap. Caps that don't fit are scaled down alike. `whole` is
// the length of a progress bar that is full. A bar that is less full shows only the centre of the picture's
// middle: squeezed, the middle would lose its shading.
std::array<Part, 3> cutAxis(float size, float source, float first, float last, float whole) {
    const float factor = first + last > size ? size / (first + last) : 1;
    const float low = first * factor, high = last * factor;
    Part middle{low, size - low - high, first, source - first - last};
    if (const float larger = whole - first - last; larger > middle.length) {
        const float kept = middle.pixelLength * middle.length / larger;
        middle.pixel += (middle.pixelLength - kept) / 2;
        middle.pixelLength = kept;
    }
    if (middle.length > middle.pixelLength) {
        // Leaves out the middle's outer pixels: stretched, they would spread the caps' colours far.
        const float own = std::max(0.0f, middle.pixelLength - 1);
        middle.pixel += (middle.pixelLength - own) / 2;
        middle.pixelLength = own;
    }
    return {{{0, low, 0, first}, middle, {size - high, high, source - last, last}}};
}

// The stretching part of a picture, from the list "kit.xml"; empty if the picture isn't listed.
Rect kitCaps(std::string_view file) {
    static int readIn = 0;
    static auto* kit = new std::optional<Property>;
    if (const int version = filesVersion(); std::exchange(readIn, version) != version)
        *kit = fileExists("kit.xml") ? readPropertyList("kit.xml") : std::nullopt;
    const std::size_t start = file.find_last_of('/') + 1, end = file.find_last_of('.');
    if (!*kit || end == std::string_view::npos || end < start)
        return {};
    const Property& caps = (**kit)[file.substr(start, end - start)];
    return {caps["x"].number(), caps["y"].number(), caps["capWidth"].number(), caps["capHeight"].number()};
}

// Limits the middle to the source picture. If less than a point is left, it becomes the central third.
void fitMiddle(float& from, float& length, float source) {
    const float left = std::clamp(from, 0.0f, source), right = std::clamp(from + length, left, source);
    from = right - left >= 1 ? left : source / 3;
    length = right - left >= 1 ? right - left : source / 3;
}

}  // namespace

Ref<NineSlice> NineSlice::fromFile(std::string_view file, const Rect& caps, const Rect& source) {
    auto slice = create<NineSlice>();
    return slice->setFile(file, caps, source) ? slice : nullptr;
}

bool NineSlice::setFile(std::string_view file, const Rect& caps, const Rect& source) {
    const Ref<Texture> texture = file.empty() ? nullptr : loadTexture(file);
    if (!texture)
        return false;
    const float fine = texture->pixelsPerPoint();
    const Rect whole(Point{}, texture->size());
    const Rect part(source.x * fine, source.y * fine, source.width * fine, source.height * fine);
    setTexture(texture, part.width > 0 ? part.intersection(whole) : whole);
    setCaps(caps.width > 0 ? caps : kitCaps(file));
    return true;
}

Size NineSlice::originalSize() const {
    return pointsOf(texture(), pixels());
}

void NineSlice::setCaps(const Rect& caps) {
    m_mayStretch = caps.width > 0;
    m_caps = caps;
    const Size source = pointsOf(texture(), pixels());
    fitMiddle(m_caps.x, m_caps.width, source.width);
    fitMiddle(m_caps.y, m_caps.height, source.height);
}

void NineSlice::showPicture(Texture* texture, const Rect& pixels, Point, Size) {
    const Size before = contentSize();
    const bool untouched = before == Size{} || before == pointsOf(this->texture(), this->pixels());
    Sprite::showPicture(texture, pixels, {}, untouched ? pointsOf(texture, pixels) : before);
    setCaps({});
}

void NineSlice::draw(Canvas& canvas) {
    const Size size = contentSize();
    const float across = std::abs(scaleX()), along = std::abs(scaleY()), larger = std::max(across, along);
    if (!texture() || opacity() == 0 || size.width <= 0 || size.height <= 0 || across <= 0 || along <= 0)
        return;
    const SharpAtRest sharp(canvas, m_lastPlace, texture()->pixelsPerPoint());
    // `x` and `y` make up for uneven scaling: the caps are scaled in both directions by the larger of the
    // node's two scales, and so keep their shape.
    const float x = larger / across, y = larger / along;
    const float fine = texture()->pixelsPerPoint();
    const Size source = pointsOf(texture(), pixels());
    // Progress bars are filled by `setScaleX`, so `size.width` is the length of the full bar.
    const auto columns =
        cutAxis(size.width / x, source.width, m_caps.x, source.width - m_caps.right(), size.width);
    // Rows of pixels count from the top, positions from the bottom.
    const auto rows =
        cutAxis(size.height / y, source.height, source.height - m_caps.top(), m_caps.y, size.height / y);
    for (const Part& row : rows)
        for (const Part& column : columns)
            if (column.length > 0 && row.length > 0)
                drawPart(
                    canvas, {column.place * x, row.place * y, column.length * x, row.length * y},
                    {pixels().x + column.pixel * fine, pixels().top() - (row.pixel + row.pixelLength) * fine,
                     column.pixelLength * fine, row.pixelLength * fine});
}

}  // namespace engine
