// Characters in UTF-8 texts. Each invalid byte counts as one character, U+FFFD.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Removes the first character of `text` and returns it; 0 if `text` is empty.
char32_t takeCharacter(std::string_view& text);
void appendCharacter(std::string& text, char32_t character);

int countCharacters(std::string_view text);
// The first `count` characters.
std::string_view firstCharacters(std::string_view text, int count);

// Whether a character only steers the layout and has no glyph, like a joiner or a direction mark.
constexpr bool steersLayout(char32_t c) {
    return c == 0xAD || c == 0x34F || c == 0x61C || (c >= 0x200B && c <= 0x200F) ||
           (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) ||
           c == 0xFEFF || (c >= 0xE0000 && c <= 0xE0FFF);
}
// Removes invisible characters from both ends, such as blanks of any width, control characters and joiners.
std::string trimmed(std::string_view text);

std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);

}  // namespace engine
