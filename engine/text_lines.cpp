// Breaks texts into lines.
#include "engine/text_lines.h"

#include <algorithm>

#include "engine/base/utf8.h"

namespace engine {
namespace {

// Splits a text into paragraphs at its line ends, wraps each to the width and can then balance it.
// breakLines cuts off one paragraph at a time and hands it to wrap, which appends lines to the
// shared list; fillLastLine may then rewrite just those lines. The lines are views into the
// caller's text, so that text has to outlive them. Widths come from the caller's advance function,
// one character at a time.
constexpr float kNearly = 0.01f;

bool breaksAround(char32_t c) {
    return (c >= 0x2E80 && c <= 0xD7FF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}

// Full stops, commas and closing brackets stay with what they end, opening brackets with what they begin.
constexpr std::u32string_view kNeverFirst =
    U"!%),.:;?]}\u00A2\u00B0\u00B7\u2019\u201D\u2026\u2030\u2032\u2033\u2103\u3001\u3002\u3003\u3005"
    U"\u3009\u300B\u300D\u300F\u3011\u3015\u3017\u301E\u30FB\u30FC\uFF01\uFF05\uFF09\uFF0C\uFF0E\uFF1A"
    U"\uFF1B\uFF1F\uFF3D\uFF5D\uFF5E\uFF61\uFF63\uFF64";
constexpr std::u32string_view kNeverLast =
    U"$([{\u00A3\u00A5\u2018\u201C\u3008\u300A\u300C\u300E\u3010\u3014\u3016\u301D\uFF04\uFF08\uFF3B"
    U"\uFF5B\uFF62\uFFE5";

bool mayBreakBetween(char32_t before, char32_t after) {
    // One such character on either side is enough, so a line may also end between a Latin letter
    // and a Chinese character. The two lists then veto a break.
    return (breaksAround(before) || breaksAround(after)) &&
           kNeverFirst.find(after) == std::u32string_view::npos &&
           kNeverLast.find(before) == std::u32string_view::npos;
}

// Wraps one line of the original text.
void wrap(std::string_view rest, float limit, const std::function<float(char32_t)>& advance, bool insideWords,
          std::vector<TextLine>& lines) {
    while (true) {
        std::string_view at = rest;
        float width = 0, widthAtBreak = 0;
        std::size_t breakAt = 0, continueAt = 0;  // where the line may end and the next one begin
        char32_t before = 0;
        bool full = false, cutsWord = false;
        while (!at.empty()) {
            const std::size_t position = rest.size() - at.size();
            const char32_t character = takeCharacter(at);
            if (character != ' ' && position > 0 && before != ' ' && insideWords &&
                mayBreakBetween(before, character)) {
                breakAt = continueAt = position;
                widthAtBreak = width;
            }
            const float next = width + advance(character);
            // A blank never overflows a line, and position > 0 leaves at least one character on
            // it, so the loop advances however narrow the limit is. With 10 per character and a
            // limit of 30, "ab cd" overflows at c and breaks after b.
            if (character != ' ' && limit > 0 && next > limit + kNearly && position > 0) {
                full = true;
                // Without insideWords a word that is too long runs on: full stays set, and the
                // next blank ends the line.
                if (breakAt == 0 && insideWords) {
                    breakAt = continueAt = position;
                    widthAtBreak = width;
                    cutsWord = true;
                }
                if (breakAt > 0)
                    break;
            }
            if (character == ' ') {
                // The line ends before the first blank of a run, so its width leaves the blanks
                // out.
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
            lines.push_back({rest, width, false});
            return;
        }
        lines.push_back({rest.substr(0, breakAt), widthAtBreak, cutsWord});
        rest.remove_prefix(continueAt);
    }
}

// Balances a paragraph (the lines from `first` on): narrows it until its last line is at least half as long
// as the longest, or until it would need another line or cut a word.
void fillLastLine(std::string_view paragraph, const std::function<float(char32_t)>& advance,
                  std::vector<TextLine>& lines, std::size_t first) {
    const auto begin = lines.begin() + static_cast<std::ptrdiff_t>(first);
    std::vector<TextLine> tried(begin, lines.end());
    const std::size_t count = tried.size();
    while (count > 1 && tried.size() == count && std::ranges::none_of(tried, &TextLine::cutsWord)) {
        // This attempt has as many lines as the first one and cuts no word, so it may overwrite
        // them in place.
        std::ranges::copy(tried, begin);
        const float widest = std::ranges::max(tried, {}, &TextLine::width).width;
        if (tried.back().width >= widest / 2)
            return;
        tried.clear();
        // Widths of 90 and 30 fail the test, since 30 is below 45, so the next attempt has a limit
        // of 89.
        wrap(paragraph, widest - 1, advance, true, tried);
    }
}

}  // namespace

void breakLines(std::string_view text, float width, const std::function<float(char32_t)>& advance,
                bool insideWords, std::vector<TextLine>& lines, bool fillsLast) {
    lines.clear();
    while (true) {
        const std::size_t end = text.find_first_of("\r\n"), first = lines.size();
        wrap(text.substr(0, end), width, advance, insideWords, lines);
        if (fillsLast)
            fillLastLine(text.substr(0, end), advance, lines, first);
        if (end == std::string_view::npos)
            return;
        // The loop goes on even if nothing follows the line end: "a\n" gives two lines, the second
        // one empty.
        text.remove_prefix(end + (text.substr(end, 2) == "\r\n" ? 2 : 1));
    }
}

}  // namespace engine
