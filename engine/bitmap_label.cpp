// Texts with characters from a picture.
#include <algorithm>
#include <sstream>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "engine/base/utf8.h"
#include "engine/label.h"
#include "engine/text_lines.h"

namespace engine {

// Draws texts with characters cut from one picture, as a text file describes them. `findFont`
// reads each such file once and shares the result, while the label holds the texture. Every setter
// stores its value and runs `layOut`, which breaks the text into lines, places a quad for each
// visible character and sets the label's size. `draw` only recolours these quads and passes them
// to the canvas. `width` and `layOut` must move the pen by the same rules, else aligned lines
// would end in the wrong place.
class BitmapFont : public Object {
public:
    struct Character {
        Rect part;     // where the character lies in the picture, in points
        Point corner;  // its upper left corner, from the pen and the line's top; y counts downwards
        float advance = 0;
    };
    std::string picture;  // a file name; each label holds the texture
    Size size;            // of the picture, in points
    float line = 0, base = 0;
    std::unordered_map<char32_t, Character> characters;
    // Kerning in points. The key holds the first character in its upper 32 bits and the second in
    // its lower ones.
    std::unordered_map<std::uint64_t, float> pairs;

    float pair(char32_t first, char32_t second) const {
        const auto found = pairs.find(static_cast<std::uint64_t>(first) << 32 | second);
        return found == pairs.end() ? 0 : found->second;
    }
    // The width of a line, with its kerning.
    float width(std::string_view text) const {
        float sum = 0;
        for (char32_t before = 0; !text.empty();) {
            const char32_t code = takeCharacter(text);
            // A character that the font lacks takes no room and doesn't replace `before`, so its
            // neighbours are kerned as if they stood side by side.
            if (const Character* character = find(code)) {
                sum += pair(before, code) + character->advance;
                before = code;
            }
        }
        return sum;
    }
    const Character* find(char32_t character) const {
        const auto found = characters.find(character);
        return found == characters.end() ? nullptr : &found->second;
    }
};

namespace {

// The values of a line like "char code=65 x=0 y=0".
using Values = std::unordered_map<std::string, std::string>;

// A missing, unreadable or far too large value gives 0. The upper limit lies above the last code
// point, 1114111, and below 2^24, up to which a float holds whole numbers exactly.
float numberIn(const Values& values, const char* key) {
    const auto value = values.find(key);
    const double number = value == values.end() ? 0 : leadingReal(value->second);
    return number > -10000 && number < 2000000 ? static_cast<float>(number) : 0;
}

// Each line is one record, named by its first word. The "font" line must come before the "char"
// lines, which are ignored until the picture's size is known. Without a picture or a positive line
// height the result is null.
Ref<BitmapFont> readFont(const std::string& path) {
    const auto content = readFile(path);
    if (!content)
        return nullptr;
    auto font = create<BitmapFont>();
    std::istringstream lines(*content);
    for (std::string text; std::getline(lines, text);) {
        std::istringstream words(text);
        std::string kind, word;
        words >> kind;
        Values values;
        // Words end at blanks, so a value can't contain one. Words without "=" are skipped.
        while (words >> word)
            if (const std::size_t equals = word.find('='); equals != std::string::npos)
                values[word.substr(0, equals)] = word.substr(equals + 1);
        const auto number = [&](const char* key) { return numberIn(values, key); };
        if (kind == "font") {
            // The picture's name is relative to the font file's folder. Without a slash, npos + 1
            // is 0 and the folder is empty.
            font->picture = path.substr(0, path.find_last_of('/') + 1) + values["file"];
            if (const Ref<Texture> texture = loadTexture(font->picture))
                font->size = texture->size() * (1 / texture->pixelsPerPoint());
            font->line = number("line");
            font->base = number("base");
        } else if (kind == "char" && font->size.width > 0) {
            const Rect part(number("x"), number("y"), number("width"), number("height"));
            // A character that reaches beyond the picture is dropped and then treated like one
            // that the font lacks.
            if (part.intersection(Rect(Point{}, font->size)) == part)
                font->characters[static_cast<char32_t>(number("code"))] = {
                    part, {number("left"), number("top")}, number("advance")};
        } else if (kind == "pair") {
            const auto first = static_cast<std::uint64_t>(number("first"));
            font->pairs[first << 32 | static_cast<std::uint32_t>(number("second"))] = number("move");
        }
    }
    return font->size.width > 0 && font->line > 0 ? font : nullptr;
}

Ref<BitmapFont> findFont(std::string_view file) {
    static int readIn = 0;
    static auto* fonts = new std::unordered_map<std::string, Ref<BitmapFont>>;
    // A new version number drops all known fonts, so that they are read again when needed.
    // `exchange` stores the number in the same step, so this happens once for each change.
    if (const int version = filesVersion(); std::exchange(readIn, version) != version)
        fonts->clear();
    const std::string path = fullPath(file);
    if (const auto known = fonts->find(path); known != fonts->end())
        return known->second;
    const Ref<BitmapFont> font = readFont(path);
    fonts->emplace(path, font);  // even null, so that a damaged file's error is logged once
    if (!font)
        logError("font %s: cannot be read", file);
    return font;
}

}  // namespace

BitmapLabel::BitmapLabel() {
    setAnchor({0.5f, 0.5f});
}

Ref<BitmapLabel> BitmapLabel::make(std::string text, std::string_view fontFile, float width,
                                   HorizontalAlignment alignment) {
    // The fields are set directly and `setFont` comes last, so the label is laid out once, with
    // all values in place.
    auto label = create<BitmapLabel>();
    label->m_text = std::move(text);
    label->m_width = width;
    label->m_alignment = alignment;
    return label->setFont(fontFile) ? label : nullptr;
}

void BitmapLabel::setText(std::string text) {
    m_text = std::move(text);
    layOut();
}

bool BitmapLabel::setFont(std::string_view fontFile) {
    const Ref<BitmapFont> font = findFont(fontFile);
    // Font and texture are both loaded before either is stored, so after a failure the label keeps
    // its former font and layout.
    const Ref<Texture> texture = font ? loadTexture(font->picture) : nullptr;
    if (!texture)
        return false;
    m_font = font;
    m_texture = texture;
    layOut();
    return true;
}

void BitmapLabel::setLineWidth(float width) {
    m_width = width;
    layOut();
}

void BitmapLabel::setAlignment(HorizontalAlignment alignment) {
    m_alignment = alignment;
    layOut();
}

void BitmapLabel::layOut() {
    m_quads.clear();
    if (!m_font)
        return;
    // The line breaker gets plain advances, without kerning; the true widths are measured
    // afterwards.
    const auto advance = [this](char32_t c) {
        const auto* character = m_font->find(c);
        return character ? character->advance : 0;
    };
    std::vector<TextLine> lines;
    breakLines(m_text, m_width, advance, false, lines);
    Size size{0, m_font->line * static_cast<float>(lines.size())};
    for (TextLine& line : lines) {
        line.width = m_font->width(line.text);
        size.width = std::max(size.width, line.width);
    }
    // Here y counts upwards, so the first line's top is the full height, and each line lies `line`
    // lower. Three lines of height 20 start at 60, 40 and 20.
    float y = size.height;
    for (const TextLine& line : lines) {
        // With a label 100 wide and a line of 60, 40 are free: the line starts at 0, 20 or 40.
        const float free = size.width - line.width;
        float x = m_alignment == HorizontalAlignment::left     ? 0
                  : m_alignment == HorizontalAlignment::centre ? free / 2
                                                               : free;
        char32_t before = 0;
        for (std::string_view rest = line.text; !rest.empty();) {
            const char32_t code = takeCharacter(rest);
            const auto* character = m_font->find(code);
            if (!character)
                continue;
            x += m_font->pair(before, code);
            // The corner's y counts downwards from the line's top: with y = 40, corner 4 and
            // height 12, the character reaches from 24 to 36.
            const Rect place(x + character->corner.x, y - character->corner.y - character->part.height,
                             character->part.width, character->part.height);
            // Blanks have no picture and just move the pen. The colour and opacity given here are
            // placeholders that `draw` overwrites.
            if (place.width > 0)
                m_quads.push_back(makeQuad(place, character->part, m_font->size, {}, 255));
            x += character->advance;
            before = code;
        }
        y -= m_font->line;
    }
    setContentSize(size);
}

void BitmapLabel::draw(Canvas& canvas) {
    if (m_quads.empty() || opacity() == 0)
        return;
    // Written at each draw, since nothing here lays the label out when its colour or opacity
    // changes.
    for (Quad& quad : m_quads)
        for (Vertex& vertex : quad) {
            vertex.red = color().red;
            vertex.green = color().green;
            vertex.blue = color().blue;
            vertex.alpha = static_cast<std::uint8_t>(opacity());
        }
    canvas.drawQuads(*m_texture, m_quads.data(), m_quads.size());
}

}  // namespace engine
