// Renders characters of the system's fonts into shared textures.
#include "engine/font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <cmath>
#include <map>
#include <memory>

#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "engine/director.h"

namespace engine {
namespace {

// Turns characters into glyphs, which are places in a texture with their measures. `Font::find`
// gives one font per weight and size. Its `glyph` looks in the font's hash table and on a miss
// lets FreeType draw the character, from the font's own file or from one that Fontconfig finds,
// and copies the pixels into the atlas. All fonts share the atlas, so when it is full, the tables
// of all fonts are emptied with it.
constexpr int kPageSide = 1024;
constexpr int kMostPages = 24;   // textures; with more, all glyphs are dropped (labels keep what they use)
constexpr float kLargest = 400;  // pixels; larger characters are drawn in this size and stretched
constexpr int kGap = 1;          // pixels between two characters, so that none bleeds into its neighbour
constexpr const char* kFamily = "Noto Sans CJK SC";

struct FontFile {
    std::string path;
    int index = 0;
};

template <auto destroy>
struct Destroy {
    void operator()(auto* object) const { destroy(object); }
};
using Pattern = std::unique_ptr<FcPattern, Destroy<FcPatternDestroy>>;

// Finds the font of `kFamily`, bold or regular, or else the system's nearest font. With `character`, prefers
// fonts that have this character.
FontFile matchFont(bool bold, char32_t character = 0) {
    const Pattern wanted(FcPatternCreate());
    FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(kFamily));
    FcPatternAddInteger(wanted.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    if (character) {
        const std::unique_ptr<FcCharSet, Destroy<FcCharSetDestroy>> set(FcCharSetCreate());
        FcCharSetAddChar(set.get(), character);
        FcPatternAddCharSet(wanted.get(), FC_CHARSET, set.get());
        FcPatternAddBool(wanted.get(), FC_SCALABLE, FcTrue);
    }
    // Fontconfig needs both substitutions before a match. The result is only the nearest font and
    // may lack the character, so `faceFor` checks it.
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    const Pattern found(FcFontMatch(nullptr, wanted.get(), &result));
    FontFile file;
    FcChar8* path = nullptr;
    if (found && FcPatternGetString(found.get(), FC_FILE, 0, &path) == FcResultMatch) {
        file.path = reinterpret_cast<const char*>(path);
        FcPatternGetInteger(found.get(), FC_INDEX, 0, &file.index);
    }
    return file;
}

FT_Library library() {
    static FT_Library instance = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return instance;
}

FT_Face openFace(const std::string& path, int index) {
    static auto* faces = new std::map<std::pair<std::string, int>, FT_Face>;
    // A file that cannot be opened stays in the map as null, so it is tried and logged just once.
    // All sizes share one face, which is why `drawGlyph` sets the size each time.
    auto [known, fresh] = faces->try_emplace({path, index}, nullptr);
    if (fresh && FT_New_Face(library(), path.c_str(), index, &known->second) != 0)
        logError("font %s: cannot be read", path);
    return known->second;
}

// Returns `own` if it has the character or no other font does, else a font that has the character.
FT_Face faceFor(FT_Face own, char32_t character) {
    if (!own || FT_Get_Char_Index(own, character) != 0)
        return own;
    const bool bold = own->style_flags & FT_STYLE_FLAG_BOLD;
    static auto* others = new std::map<std::pair<bool, char32_t>, FT_Face>;
    auto [known, fresh] = others->try_emplace({bold, character}, nullptr);
    if (fresh) {
        const FontFile file = matchFont(bold, character);
        FT_Face face = file.path.empty() ? nullptr : openFace(file.path, file.index);
        known->second = face && FT_IS_SCALABLE(face) && FT_Get_Char_Index(face, character) ? face : own;
    }
    return known->second;
}

// Textures that many characters share, filled row by row.
class Atlas {
public:
    struct Place {
        Ref<Texture> page;
        int x = 0, y = 0;
    };
    Place add(const Coverage& image) {
        // From the place (1, 1), an image of 30 x 40 pixels moves the next one to x = 32. If that
        // one is too wide for the rest of the row, a new row begins at y = 1 + 40 + 1 = 42.
        if (m_x + image.width + kGap > kPageSide) {
            m_x = kGap;
            m_y += m_rowHeight + kGap;
            m_rowHeight = 0;
        }
        // Glyphs hold references to their pages, so a full page lives on without the atlas. The
        // image must fit on an empty page, which `drawGlyph` checks.
        if (!m_page || m_y + image.height + kGap > kPageSide) {
            m_page = create<Texture>(
                Coverage{kPageSide, kPageSide, std::vector<std::uint8_t>(kPageSide * kPageSide)});
            ++m_pages;
            m_x = m_y = kGap;
            m_rowHeight = 0;
        }
        const Place place{m_page, m_x, m_y};
        m_page->update(m_x, m_y, image);
        m_x += image.width + kGap;
        m_rowHeight = std::max(m_rowHeight, image.height);
        return place;
    }

    bool isFull() const { return m_pages > kMostPages; }

private:
    Ref<Texture> m_page;
    int m_pages = 0;
    int m_x = kGap, m_y = kGap, m_rowHeight = 0;
};

Atlas& atlas() {
    static auto* instance = new Atlas;
    return *instance;
}

Coverage coverageOf(const FT_Bitmap& bitmap) {
    Coverage coverage{static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}};
    // `pitch`, the bytes from one row to the next, may be larger than the width, so the rows are
    // copied one by one.
    for (unsigned row = 0; row < bitmap.rows; ++row)
        coverage.pixels.insert(coverage.pixels.end(), bitmap.buffer + row * bitmap.pitch,
                               bitmap.buffer + row * bitmap.pitch + bitmap.width);
    return coverage;
}

std::map<std::pair<bool, float>, std::unique_ptr<Font>>& fonts() {
    static auto* all = new std::map<std::pair<bool, float>, std::unique_ptr<Font>>;
    return *all;
}

constexpr char32_t kNothing = 0x200B;

// Returns the character to draw for `c`: a blank for control characters, such as tabs, and nothing for
// joiners and direction marks. Some fonts would show boxes for these characters.
char32_t shownFor(char32_t c) {
    // Character 0 becomes a blank here, too. It must not reach the hash table, where it marks a
    // free slot.
    if (c < ' ' || (c >= 0x7F && c < 0xA0))
        return ' ';
    return steersLayout(c) ? kNothing : c;
}

}  // namespace

Font& Font::find(const std::string& name, float size) {
    const bool bold = name.find("Bold") != std::string::npos || name.find("bold") != std::string::npos;
    // NaN has no order and would upset the map's keys, so it becomes size 0, as infinity does.
    size = std::isfinite(size) ? std::clamp(size, 0.0f, 2000.0f) : 0;
    auto& font = fonts()[{bold, size}];
    if (!font) {
        static const FontFile files[] = {matchFont(false), matchFont(true)};
        font = std::make_unique<Font>(files[bold].path, files[bold].index, size);
    }
    return *font;
}

std::pair<Font::Key, Glyph>* Font::slot(const Key& key) {
    // At most half of the slots are taken, so the search below ends at a free one. With 32 entries
    // in 64 slots the table grows to 128 and the entries move, which invalidates pointers and
    // references to them.
    if (m_count * 2 >= m_table.size()) {
        auto old = std::move(m_table);
        m_table.assign(std::max<std::size_t>(64, old.size() * 2), {});
        for (auto& entry : old)
            if (entry.first.character)
                *slot(entry.first) = std::move(entry);
    }
    std::size_t at = (key.character * 2654435761u + key.outline * 97u) % m_table.size();
    while (m_table[at].first.character && m_table[at].first != key)
        at = (at + 1) % m_table.size();
    return &m_table[at];
}

const Glyph& Font::glyph(char32_t character, float outline) {
    const float scale = director().pixelsPerPoint();
    // At a scale of 2, an outline of 1.5 points gives 12 quarters. The resolution is part of the
    // key, so glyphs are drawn anew when the window's scale changes.
    const Key key{shownFor(character), static_cast<int>(std::lround(outline * scale * 4)),
                  static_cast<int>(std::lround(scale * 64))};
    auto* entry = slot(key);
    if (entry->first.character)
        return entry->second;
    if (atlas().isFull()) {
        atlas() = {};
        // Entries left behind would keep the old pages alive. `entry` points into a cleared table
        // afterwards, so it is looked up again.
        for (auto& [name, font] : fonts()) {
            font->m_table.clear();
            font->m_count = 0;
        }
        entry = slot(key);
    }
    // The key is set before drawing, so a character that can't be drawn is remembered as an empty
    // glyph and not tried again.
    entry->first = key;
    ++m_count;
    drawGlyph(entry->second, key, scale);
    return entry->second;
}

void Font::drawGlyph(Glyph& glyph, const Key& key, float scale) const {
    if (key.character == kNothing)
        return;
    FT_Face face = faceFor(openFace(m_file, m_index), key.character);
    const float wanted = m_size * scale, drawnAt = std::clamp(wanted, 1.0f, kLargest);
    if (!face || wanted <= 0 || FT_Set_Char_Size(face, 0, std::lround(drawnAt * 64), 72, 72) != 0 ||
        FT_Load_Char(face, key.character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
        return;
    // Size 300 at scale 2 wants 600 pixels but is drawn at 400; 600 / 400 / 2 = 0.75 points per
    // drawn pixel bring it back to 300 points.
    const float toPoints = wanted / drawnAt / scale;
    // FreeType gives this advance in 65536ths of a pixel. It is set before the bitmap is made, so
    // a blank has it, too.
    glyph.advance = static_cast<float>(face->glyph->linearHoriAdvance) / 65536 * toPoints;
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face->glyph, &shape) != 0)
        return;
    if (key.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(library(), &stroker);
        // Quarters of a pixel times 16 are the 64ths that FreeType expects: 12 give 192, or 128 if
        // 600 wanted pixels are drawn at 400.
        FT_Stroker_Set(stroker, std::lround(static_cast<float>(key.outline) * 16 * drawnAt / wanted),
                       FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&shape, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
        if (drawn->bitmap.width > 0 && drawn->bitmap.rows > 0 && drawn->bitmap.width < kPageSide - 2 * kGap &&
            drawn->bitmap.rows < kPageSide - 2 * kGap) {
            const Coverage image = coverageOf(drawn->bitmap);
            const Atlas::Place place = atlas().add(image);
            const auto width = static_cast<float>(image.width), height = static_cast<float>(image.height);
            glyph.page = place.page;
            glyph.pixels = {static_cast<float>(place.x), static_cast<float>(place.y), width, height};
            // `top` counts upwards from the baseline: with 20 and a height of 25, the lower edge
            // lies 5 drawn pixels below it.
            glyph.place = {static_cast<float>(drawn->left) * toPoints,
                           (static_cast<float>(drawn->top) - height) * toPoints, width * toPoints,
                           height * toPoints};
        }
    }
    FT_Done_Glyph(shape);
}

}  // namespace engine
