// Characters in UTF-8 texts.
#include "engine/base/utf8.h"

namespace engine {
namespace {

// Converts between UTF-8, single characters and UTF-16. `takeCharacter` is the one decoder:
// counting, cutting, trimming and the conversion to UTF-16 call it until their view is empty,
// which ends because it removes at least one byte each time. The way back from UTF-16 joins
// surrogate pairs and writes through `appendCharacter`. Both directions put U+FFFD in place of
// what is no character, so they have no error to report.
constexpr char32_t kUnknown = 0xFFFD;

bool isSurrogate(char32_t character) {
    return character >= 0xD800 && character < 0xE000;
}

}  // namespace

char32_t takeCharacter(std::string_view& text) {
    if (text.empty())
        return 0;
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    // 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could only begin needlessly long
    // forms, and from 0xF5 on the result would exceed 0x10FFFF.
    const std::size_t length = first < 0x80   ? 1
                               : first < 0xC2 ? 0
                               : first < 0xE0 ? 2
                               : first < 0xF0 ? 3
                               : first < 0xF5 ? 4
                                              : 0;
    // The mask keeps the payload of the first byte, 0x1F, 0x0F or 0x07 for lengths 2 to 4. C3 A9
    // gives 3, then 3 << 6 | 0x29 = 0xE9, "é".
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    bool valid = length > 0 && length <= text.size();
    for (std::size_t i = 1; valid && i < length; ++i) {
        valid = (byte(i) & 0xC0) == 0x80;
        character = character << 6 | (byte(i) & 0x3F);
    }
    // The smallest character for each length. It rejects longer forms than needed: E0 81 81 would
    // decode to 0x41, below 0x800.
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    valid = valid && character >= smallest[length] && character <= 0x10FFFF && !isSurrogate(character);
    // An invalid sequence loses just one byte, so that a good character behind it survives: C3 41
    // gives U+FFFD, then "A".
    text.remove_prefix(valid ? length : 1);
    return valid ? character : kUnknown;
}

void appendCharacter(std::string& text, char32_t character) {
    if (character > 0x10FFFF || isSurrogate(character))
        character = kUnknown;
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        text += static_cast<char>(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | character >> 12);
        text += static_cast<char>(0x80 | (character >> 6 & 0x3F));
        text += static_cast<char>(0x80 | (character & 0x3F));
    } else {
        text += static_cast<char>(0xF0 | character >> 18);
        text += static_cast<char>(0x80 | (character >> 12 & 0x3F));
        text += static_cast<char>(0x80 | (character >> 6 & 0x3F));
        text += static_cast<char>(0x80 | (character & 0x3F));
    }
}

int countCharacters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count)
        takeCharacter(text);
    return count;
}

// A `count` of 0 or less gives an empty view, one beyond the end the whole text. The result points
// into `text`'s memory.
std::string_view firstCharacters(std::string_view text, int count) {
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); --count)
        takeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

std::u16string toUtf16(std::string_view text) {
    std::u16string wide;
    // Enough for any text: one to three bytes become one unit, four become two.
    wide.reserve(text.size());
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        if (character < 0x10000) {
            wide += static_cast<char16_t>(character);
        } else {
            // U+1F600 less 0x10000 is 0xF600; its upper bits give 0xD83D, its lower ten 0xDE00.
            wide += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            wide += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return wide;
}

std::string toUtf8(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        // Half a pair without its partner stays as it is here, and `appendCharacter` turns it into
        // U+FFFD.
        const bool pair = character >= 0xD800 && character < 0xDC00 && i + 1 < text.size() &&
                          text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
        if (pair)
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00);
        appendCharacter(result, character);
    }
    return result;
}

std::string trimmed(std::string_view text) {
    const auto isSeen = [](char32_t c) {
        constexpr std::u32string_view kBlanks =
            U" \u00a0\u115f\u1160\u1680\u180e\u202f\u205f\u2800\u3000\u3164\uffa0";
        const bool isBlank = c < ' ' || (c >= 0x7F && c < 0xA0) || (c >= 0x2000 && c <= 0x200A);
        return !isBlank && !steersLayout(c) && kBlanks.find(c) == kBlanks.npos;
    };
    // `first` is set once, `end` after each visible character, so blanks inside the text stay. If
    // nothing is visible, both stay null and give an empty string.
    const char *first = nullptr, *end = nullptr;
    for (std::string_view left = text; !left.empty();) {
        const char* const start = left.data();
        if (!isSeen(takeCharacter(left)))
            continue;
        first = first ? first : start;
        end = left.data();
    }
    return {first, end};
}

}  // namespace engine
