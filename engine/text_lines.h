// Breaks texts into lines: always at line feed, CR and CR LF; else at blanks, beside Chinese, Japanese or
// Korean characters, and inside a word that is wider than a line. Full stops, commas and closing brackets
// stay with the character before them, opening brackets with the character after them.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

namespace engine {

struct TextLine {
    std::string_view text;
    float width = 0;
    bool cutsWord = false;  // the next line goes on with the same word
};

// `advance` returns a character's width; `width` 0: no limit. Without `insideWords`, lines wrap at blanks
// only. `fillsLast` narrows a paragraph whose last line is short, unless that adds a line or cuts a word.
void breakLines(std::string_view text, float width, const std::function<float(char32_t)>& advance,
                bool insideWords, std::vector<TextLine>& lines, bool fillsLast = false);

}  // namespace engine
