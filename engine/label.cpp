// Texts from the system's fonts.
#include "engine/label.h"

#include <algorithm>

#include "engine/base/utf8.h"
#include "engine/director.h"
#include "engine/font.h"
#include "engine/text_lines.h"

namespace engine {
namespace {

// Leaves that part of a character that lies in `box`; false when there is none.
bool cut(Rect& place, Rect& pixels, const Rect& box) {
    const Rect left = place.intersection(box);
    if (left.width <= 0 || left.height <= 0)
        return false;
    const float x = pixels.width / place.width, y = pixels.height / place.height;
    pixels = {pixels.x + (left.x - place.x) * x, pixels.y + (place.top() - left.top()) * y, left.width * x,
              left.height * y};
    place = left;
    return true;
}

}  // namespace

TextLabel::TextLabel() {
    setAnchor({0.5f, 0.5f});
}

Ref<TextLabel> TextLabel::make(std::string text, std::string fontName, float fontSize, Size box,
                               HorizontalAlignment horizontal, VerticalAlignment vertical) {
    auto label = create<TextLabel>();
    label->m_text = std::move(text);
    label->m_fontName = std::move(fontName);
    label->m_fontSize = fontSize;
    label->m_box = box;
    label->m_horizontal = horizontal;
    label->m_vertical = vertical;
    label->changed();
    return label;
}

void TextLabel::changed() {
    m_laidOut = false;
    forgetTransform();
}

void TextLabel::setText(std::string text) {
    if (text == m_text)
        return;
    m_text = std::move(text);
    changed();
}

void TextLabel::setFontName(std::string name) {
    m_fontName = std::move(name);
    changed();
}

void TextLabel::setFontSize(float size) {
    m_fontSize = size;
    changed();
}

void TextLabel::setBox(Size box) {
    m_box = box;
    changed();
}

void TextLabel::setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical) {
    m_horizontal = horizontal;
    m_vertical = vertical;
    changed();
}

void TextLabel::setOutline(Color color, float width) {
    m_outlineColor = color;
    m_outline = std::max(width, 0.0f);
    changed();
}

void TextLabel::setColor(Color color) {
    m_coloured = m_coloured && color == this->color();
    Label::setColor(color);
}

void TextLabel::setOpacity(int opacity) {
    m_coloured = m_coloured && opacity == this->opacity();
    Label::setOpacity(opacity);
}

Size TextLabel::contentSize() const {
    if (!m_laidOut)
        layOut();
    return m_size;
}

void TextLabel::layOut() const {
    m_laidOut = true;
    m_coloured = false;
    Font& font = Font::find(m_fontName, m_fontSize);
    static std::vector<TextLine> lines;  // keeps its memory; labels are laid out one at a time
    breakLines(
        m_text, m_box.width, [&](char32_t c) { return font.glyph(c).advance; }, true, lines);

    const float textHeight = font.lineHeight() * static_cast<float>(lines.size());
    m_size = m_box;
    if (m_size.width <= 0)
        for (const TextLine& line : lines)
            m_size.width = std::max(m_size.width, line.width);
    if (m_size.height <= 0)
        m_size.height = textHeight;

    // A quarter of a line may stand out of a fixed box: that much is air.
    const bool runsOut = m_box.height > 0 && textHeight > m_box.height + font.lineHeight() / 4;
    const Rect visible(-m_outline, -m_outline, m_size.width + 2 * m_outline, m_size.height + 2 * m_outline);
    const float scale = director().pixelsPerPoint();
    const auto onPixel = [scale](float place) { return std::round(place * scale) / scale; };

    const auto pieceFor = [&](const Ref<Texture>& page, std::size_t from, std::size_t to) -> Piece* {
        for (std::size_t i = from; i < to; ++i)
            if (m_pieces[i].page.get() == page.get())
                return &m_pieces[i];
        return nullptr;
    };
    const float gap = m_size.height - textHeight;
    const float top = m_vertical == VerticalAlignment::top      ? m_size.height
                      : m_vertical == VerticalAlignment::centre ? m_size.height - gap / 2
                                                                : textHeight;
    m_pieces.clear();
    m_outlines = 0;
    for (const bool outline : {true, false}) {
        if (outline && m_outline <= 0)
            continue;
        float y = top;
        for (const TextLine& line : lines) {
            y -= font.lineHeight();
            const float free = m_size.width - line.width;
            float x = m_horizontal == HorizontalAlignment::left     ? 0
                      : m_horizontal == HorizontalAlignment::centre ? free / 2
                                                                    : free;
            for (std::string_view rest = line.text; !rest.empty();) {
                const char32_t character = takeCharacter(rest);
                const Glyph& glyph = outline ? font.glyph(character, m_outline) : font.glyph(character);
                Rect place(onPixel(x) + glyph.place.x, onPixel(y + font.baseline()) + glyph.place.y,
                           glyph.place.width, glyph.place.height);
                Rect pixels = glyph.pixels;
                if (glyph.page && (!runsOut || cut(place, pixels, visible))) {
                    Piece* piece = pieceFor(glyph.page, m_outlines, m_pieces.size());
                    if (!piece)
                        piece = &m_pieces.emplace_back(Piece{glyph.page, {}});
                    piece->quads.push_back(makeQuad(place, pixels, glyph.page->size(), {}, 255));
                }
                x += glyph.advance;
            }
        }
        if (outline)
            m_outlines = m_pieces.size();
    }
}

void TextLabel::colourPieces() const {
    m_coloured = true;
    const Color fill = color();
    for (std::size_t i = 0; i < m_pieces.size(); ++i) {
        const Color own = i < m_outlines ? m_outlineColor : fill;
        for (Quad& quad : m_pieces[i].quads)
            for (Vertex& vertex : quad) {
                vertex.red = own.red;
                vertex.green = own.green;
                vertex.blue = own.blue;
                vertex.alpha = static_cast<std::uint8_t>(opacity());
            }
    }
}

void TextLabel::draw(Canvas& canvas) {
    if (!m_laidOut)
        layOut();
    if (!m_coloured)
        colourPieces();
    if (opacity() == 0)
        return;
    const SharpAtRest sharp(canvas, m_lastPlace, director().pixelsPerPoint());
    for (const Piece& piece : m_pieces)
        canvas.drawQuads(*piece.page, piece.quads.data(), piece.quads.size());
}

}  // namespace engine
