// Characters in UTF-8 texts. Bytes that are no characters count and travel as U+FFFD.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Takes the first character off `text`; 0 when it is empty.
char32_t takeCharacter(std::string_view& text);
void appendCharacter(std::string& text, char32_t character);

int countCharacters(std::string_view text);
// The first `count` characters.
std::string_view firstCharacters(std::string_view text, int count);

// Joiners, marks of direction and the like: they have neither a picture nor a width.
constexpr bool steersLayout(char32_t c) {
    return c == 0xAD || c == 0x34F || c == 0x61C || (c >= 0x200B && c <= 0x200F) ||
           (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) ||
           c == 0xFEFF || (c >= 0xE0000 && c <= 0xE0FFF);
}
// Without what nobody sees at both ends: blanks of any width, letters without a picture, and the marks above.
std::string trimmed(std::string_view text);

std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);

}  // namespace engine
