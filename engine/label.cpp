// Texts from the system's fonts.
#include "engine/label.h"

#include <algorithm>

#include "engine/base/utf8.h"
#include "engine/director.h"
#include "engine/font.h"
#include "engine/text_lines.h"

namespace engine {
namespace {

// Words shrink neither below 70% of their font size nor below 16 points.
constexpr float kSmallest = 0.7f, kReadable = 16;
// In points. A 30-point number may shrink to 9, other text of that size only to 21.
constexpr float kSmallestNumber = 9;           // numbers shrink further, since a cut number would be wrong
// `endWithEllipsis` reserves the width of three "." glyphs for it, so change both together.
constexpr std::string_view kEllipsis = "...";  // the character U+2026 sits too high in Chinese fonts

// Crops a character to `box`. False if nothing is left of it.
bool cut(Rect& place, Rect& pixels, const Rect& box) {
    const Rect left = place.intersection(box);
    if (left.width <= 0 || left.height <= 0)
        return false;
    const float x = pixels.width / place.width, y = pixels.height / place.height;
    // `place` has y up, `pixels` has y down, so what is cut off at the top moves the pixels'
    // start. If a character 20 high with 40 rows of pixels from row 50 loses its top 5, it keeps
    // 30 rows from row 60.
    pixels = {pixels.x + (left.x - place.x) * x, pixels.y + (place.top() - left.top()) * y, left.width * x,
              left.height * y};
    place = left;
    return true;
}

// Whether a text is a number, such as "128,455", "12/40", "+5%" or "128K".
bool isNumber(const std::string& text) {
    // Needs at least one digit and allows no character outside the list, so "..." and "12 pieces"
    // are words.
    return text.find_first_of("0123456789") != std::string::npos &&
           text.find_first_not_of("0123456789 .,:/+-%()KMx") == std::string::npos;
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

// Only marks the layout as stale; the next draw or query of size or cut redoes it. Several setters
// in a row thus cost one layout, and a method that reads laid-out fields must check `m_laidOut`
// first.
void TextLabel::changed() {
    m_laidOut = false;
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

void TextLabel::setFit(Fit fit) {
    m_fit = fit;
    changed();
}

float TextLabel::shownSize() const {
    if (!m_laidOut)
        layOut();
    return m_shownSize;
}

bool TextLabel::isCut() const {
    if (!m_laidOut)
        layOut();
    return !m_cutText.empty();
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

// Takes the font and the outline, but not the fill colour, box, fit or alignment.
void TextLabel::takeStyle(const TextLabel& other) {
    m_fontName = other.m_fontName;
    m_fontSize = other.m_fontSize;
    m_outlineColor = other.m_outlineColor;
    m_outline = other.m_outline;
    changed();
}

void TextLabel::setColor(Color color) {
    // Compared before the base class stores the new colour. A colour change leaves the layout
    // valid: only the vertices are coloured again, at the next draw.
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

// Breaks `text` into `lines` at font size `size`. Measures with the label's full font size and converts the
// widths, since they grow evenly with the size.
void TextLabel::breakAt(float size, std::string_view text, std::vector<TextLine>& lines) const {
    Font& font = Font::find(m_fontName, m_fontSize);
    // At size 18 of a 24-point label the factor is 0.75, so an advance of 12 counts as 9. This way
    // the steps of shrinking need no glyphs of their own sizes.
    const float factor = m_fontSize > 0 ? size / m_fontSize : 1;
    const bool wraps = m_fit == Fit::none || m_box.height > 0;
    breakLines(
        text, wraps ? m_box.width : 0, [&](char32_t c) { return font.glyph(c).advance * factor; }, true,
        lines);
}

// Breaks the text into `lines`, fitted into the box as `m_fit` says. Returns their font size.
float TextLabel::fitLines(std::vector<TextLine>& lines) const {
    // Cleared first, since a text that now fits must not go on counting as cut.
    m_cutText.clear();
    breakAt(m_fontSize, m_text, lines);
    if (m_fit == Fit::none || m_box.width <= 0)
        return m_fontSize;
    const auto roomAt = [&](float size) {  // how many lines fit; a quarter of a line may stick out
        return m_box.height > 0
                   ? std::max<std::size_t>(
                         1, static_cast<std::size_t>(m_box.height / Font::lineHeight(size) + 0.25f))
                   : lines.size();
    };
    const auto overflows = [&](float size) {
        return lines.size() > roomAt(size) || std::ranges::any_of(lines, [&](const TextLine& line) {
                   return line.width > m_box.width + 0.5f;
               });
    };
    float size = m_fontSize;
    // Words of 30 points stop at 21 and words of 20 points at 16. Words of 12 points don't shrink
    // at all, since the limit never exceeds the font size.
    const float smallest = std::min(
        m_fontSize, isNumber(m_text) ? kSmallestNumber : std::max(kReadable, m_fontSize * kSmallest));
    while (m_fit == Fit::shrink && size > smallest &&
           (overflows(size) || std::ranges::any_of(lines, &TextLine::cutsWord))) {
        // Steps through whole sizes: 22.5 goes to 22, then 21. The text is broken again at each
        // step, because narrower characters move the line breaks.
        size = std::max(smallest, std::ceil(size) - 1);
        breakAt(size, m_text, lines);
    }
    // Also reached by fits that don't shrink. A word that is still cut isn't reason enough for an
    // ellipsis if all lines fit.
    if (overflows(size))
        endWithEllipsis(size, roomAt(size), lines);
    return size;
}

// Builds the shortened text from `lines`, whose texts must still point into `m_text`, then breaks
// it again.
void TextLabel::endWithEllipsis(float size, std::size_t room, std::vector<TextLine>& lines) const {
    Font& font = Font::find(m_fontName, m_fontSize);
    const float factor = size / m_fontSize, dots = 3 * font.glyph('.').advance * factor;
    std::string shown;
    for (std::size_t i = 0; i < std::min(room, lines.size()); ++i) {
        // True only if lines are left over below. Otherwise a line gets dots only for its own
        // excess width.
        const bool last = i + 1 == room && lines.size() > room;
        // The last line gets as much of its paragraph as fits.
        std::string_view rest = lines[i].text;
        if (last) {
            // Goes back to the full text at the line's offset, because breaking may have ended the
            // line at a word well before the dots would need it.
            rest = std::string_view(m_text).substr(static_cast<std::size_t>(rest.data() - m_text.data()));
            rest = rest.substr(0, rest.find_first_of("\r\n"));
        }
        if (!shown.empty())
            shown += '\n';
        if (!last && lines[i].width <= m_box.width + 0.5f) {
            shown += rest;
            continue;
        }
        const char* const start = rest.data();
        std::size_t end = 0;
        // Starts with the width of the dots: in a box 100 wide with dots of 12 and characters of
        // 10, eight characters fit (92) and the ninth doesn't (102).
        for (float width = dots; !rest.empty();) {
            const char32_t character = takeCharacter(rest);
            width += font.glyph(character).advance * factor;
            if (width > m_box.width)
                break;
            // Spaces don't move the end, so none is left before the dots.
            if (character != ' ')
                end = static_cast<std::size_t>(rest.data() - start);
        }
        shown.append(start, end);
        shown += kEllipsis;
    }
    // Kept in a member because the new lines point into it; its being filled is also what `isCut`
    // reports.
    m_cutText = std::move(shown);
    breakAt(size, m_cutText, lines);
}

// Fits the text, settles the label's size, then builds one piece of quads for each texture page,
// outlines before fills. The quads get their real colours later, in `colourPieces`.
void TextLabel::layOut() const {
    m_laidOut = true;
    m_coloured = false;
    static std::vector<TextLine> lines;  // keeps its memory; only one label is laid out at a time
    // Must come before the rest, which depends on the font size and the cut text it settles.
    m_shownSize = fitLines(lines);
    Font& font = Font::find(m_fontName, m_shownSize);
    const bool wraps = m_box.width > 0 && (m_fit == Fit::none || m_box.height > 0);
    // A cut text is left out, since breaking `m_text` again would bring back what the ellipsis
    // replaced.
    if (wraps && m_horizontal == HorizontalAlignment::centre && m_cutText.empty())
        breakLines(
            m_text, m_box.width, [&](char32_t c) { return font.glyph(c).advance; }, true, lines, true);

    const float textHeight = font.lineHeight() * static_cast<float>(lines.size());
    // The box decides the size where it has one. A missing width, or a fitted box without height,
    // takes the widest line instead.
    m_size = m_box;
    if (m_size.width <= 0 || (m_fit != Fit::none && m_box.height <= 0)) {
        m_size.width = 0;
        for (const TextLine& line : lines)
            m_size.width = std::max(m_size.width, line.width);
    }
    if (m_size.height <= 0)  // a shrunk text keeps the height of its full font size
        m_size.height = Font::lineHeight(m_fontSize) * static_cast<float>(lines.size());

    // Whether the text must be cropped. A quarter of a line may stick out of a box with a fixed height, since
    // characters are less high than their line.
    const bool runsOut = m_box.height > 0 && textHeight > m_box.height + font.lineHeight() / 4;
    // Wider by the outline on every side, so that cropping doesn't shave off outlines at the edge:
    // 100 by 40 with an outline of 2 gives 104 by 44.
    const Rect visible(-m_outline, -m_outline, m_size.width + 2 * m_outline, m_size.height + 2 * m_outline);
    const float scale = m_scale = director().pixelsPerPoint();
    // At 2 pixels to the point, 10.3 becomes 10.5, which is pixel 21.
    const auto onPixel = [scale](float place) { return std::round(place * scale) / scale; };

    const auto pieceFor = [&](const Ref<Texture>& page, std::size_t from, std::size_t to) -> Piece* {
        for (std::size_t i = from; i < to; ++i)
            if (m_pieces[i].page.get() == page.get())
                return &m_pieces[i];
        return nullptr;
    };
    // Negative if the text is higher than the label; a centred text then sticks out equally above
    // and below.
    const float gap = m_size.height - textHeight;
    // In a box for one line, a text that may shrink is centred vertically, even if it is aligned to the top.
    const bool hasOneLine = m_box.height < 1.5f * Font::lineHeight(m_fontSize);
    const bool centred = m_vertical == VerticalAlignment::centre || m_box.height <= 0 ||
                         (m_fit == Fit::shrink && hasOneLine && m_vertical == VerticalAlignment::top);
    // The upper edge of the first line. With a height of 40 and a text of 30, it is 35 if centred,
    // 40 at the top and 30 at the bottom, where the last line ends at 0.
    const float top = centred                                ? m_size.height - gap / 2
                      : m_vertical == VerticalAlignment::top ? m_size.height
                                                             : textHeight;
    m_pieces.clear();
    m_outlines = 0;
    // Pieces are drawn in this order, so every fill lies over all outlines, even those of
    // neighbouring characters.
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
                // Only the drawn position is rounded. `x` itself advances unrounded, so rounding
                // errors don't add up along the line.
                Rect place(onPixel(x) + glyph.place.x, onPixel(y + font.baseline()) + glyph.place.y,
                           glyph.place.width, glyph.place.height);
                Rect pixels = glyph.pixels;
                // A glyph without a page draws nothing but still advances `x`.
                if (glyph.page && (!runsOut || cut(place, pixels, visible))) {
                    // The search starts behind the outlines, so a fill never joins an outline's
                    // piece on the same page, where it would get the wrong colour.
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
        // Relies on `layOut` having put the outline pieces first.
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
    // Positions were rounded for one scale, so another scale needs a new layout. This comes before
    // the colouring because `layOut` resets `m_coloured`.
    if (!m_laidOut || m_scale != director().pixelsPerPoint())
        layOut();
    if (!m_coloured)
        colourPieces();
    if (opacity() == 0)
        return;
    const SharpAtRest sharp(canvas, m_lastPlace, director().pixelsPerPoint());
    // One call for each piece, in the order in which `layOut` made them.
    for (const Piece& piece : m_pieces)
        canvas.drawQuads(*piece.page, piece.quads.data(), piece.quads.size());
}

}  // namespace engine
