// Breaks texts into lines: between any two Chinese, Japanese or Korean characters, at blanks in other
// scripts, inside a word only when it alone is too wide; line feed, CR and CR LF always. No line begins with
// a full stop, comma or closing bracket, and none ends with an opening one.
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

// `advance` returns a character's width; `width` 0: no limit. Without `insideWords`, lines break at blanks
// only. `fillsLast`: the last line becomes at least half as long as the longest, if that adds no line.
void breakLines(std::string_view text, float width, const std::function<float(char32_t)>& advance,
                bool insideWords, std::vector<TextLine>& lines, bool fillsLast = false);

}  // namespace engine
