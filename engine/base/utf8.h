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

// Without the blanks at both ends, whatever their width.
std::string trimmed(std::string_view text);

std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);

}  // namespace engine
