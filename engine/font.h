// Characters of the system's fonts, drawn into shared textures at the window's resolution.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/texture.h"

namespace engine {

struct Glyph {
    Ref<Texture> page;  // null if nothing is drawn, as for a blank
    Rect pixels;
    Rect place;         // in points; (0, 0) is where the character begins on the baseline
    float advance = 0;  // in points
};

// A font in one size; lives as long as the process. The reference to a glyph is valid until `glyph` is called
// again, for any font.
class Font {
public:
    static Font& find(const std::string& name, float size);

    // Depends on the size only, not on the characters of the line.
    static float lineHeight(float size) { return size * 1.24f; }
    float lineHeight() const { return lineHeight(m_size); }
    float baseline() const { return m_size * 0.30f; }  // above the line's lower edge

    const Glyph& glyph(char32_t character) { return glyph(character, 0); }
    // The character with a rim of `outline` points around it, as one filled shape.
    const Glyph& glyph(char32_t character, float outline);

    Font(std::string file, int index, float size) : m_file(std::move(file)), m_index(index), m_size(size) {}

private:
    std::string m_file;
    int m_index;
    float m_size;
    struct Key {
        char32_t character;
        int outline;  // in quarters of a pixel
        int resolution;
        auto operator<=>(const Key&) const = default;
    };
    std::vector<std::pair<Key, Glyph>> m_table;  // a hash table; free slots have character 0
    std::size_t m_count = 0;
    std::pair<Key, Glyph>* slot(const Key& key);
    void drawGlyph(Glyph& glyph, const Key& key, float scale) const;
};

}  // namespace engine
