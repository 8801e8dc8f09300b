// Breaks texts into lines.
#include "engine/text_lines.h"

#include "engine/base/utf8.h"

namespace engine {
namespace {

constexpr float kNearly = 0.01f;

bool breaksAround(char32_t c) {
    return (c >= 0x2E80 && c <= 0xD7FF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}

// One line of the text as it came, wrapped.
void wrap(std::string_view rest, float limit, const std::function<float(char32_t)>& advance, bool insideWords,
          std::vector<TextLine>& lines) {
    while (true) {
        std::string_view at = rest;
        float width = 0, widthAtBreak = 0;
        std::size_t breakAt = 0, continueAt = 0;  // where the line may end, and where the next one starts
        char32_t before = 0;
        bool full = false;
        while (!at.empty()) {
            const std::size_t position = rest.size() - at.size();
            const char32_t character = takeCharacter(at);
            if (character != ' ' && position > 0 && before != ' ' && insideWords &&
                (breaksAround(character) || breaksAround(before))) {
                breakAt = continueAt = position;
                widthAtBreak = width;
            }
            const float next = width + advance(character);
            if (character != ' ' && limit > 0 && next > limit + kNearly && position > 0) {
                full = true;
                if (breakAt == 0 && insideWords) {
                    breakAt = continueAt = position;
                    widthAtBreak = width;
                }
                if (breakAt > 0)
                    break;
            }
            if (character == ' ') {
                if (before != ' ') {
                    breakAt = position;
                    widthAtBreak = width;
                }
                continueAt = rest.size() - at.size();
                if (full)
                    break;
            }
            width = next;
            before = character;
        }
        if (!full || breakAt == 0 || continueAt >= rest.size()) {
            lines.push_back({rest, width});
            return;
        }
        lines.push_back({rest.substr(0, breakAt), widthAtBreak});
        rest.remove_prefix(continueAt);
    }
}

}  // namespace

void breakLines(std::string_view text, float width, const std::function<float(char32_t)>& advance,
                bool insideWords, std::vector<TextLine>& lines) {
    lines.clear();
    while (true) {
        const std::size_t end = text.find_first_of("\r\n");
        wrap(text.substr(0, end), width, advance, insideWords, lines);
        if (end == std::string_view::npos)
            return;
        text.remove_prefix(end + (text.substr(end, 2) == "\r\n" ? 2 : 1));
    }
}

}  // namespace engine
