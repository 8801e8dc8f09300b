// Small helpers over texts and numbers.
#include "share/include/VaskUtility.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/text_format.h"
#include "share/include/Numbers.h"

namespace {

// The leading whole number of a piece of text, 0 without one.
int leadingNumber(std::string_view text) {
    return toInt(std::strtoll(std::string(text).c_str(), nullptr, 10));
}

// Hands the pieces between separators to `take`, until it answers false.
void eachPiece(std::string_view text, char separator, const auto& take) {
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(separator), text.size());
        if (!take(text.substr(0, end)))
            return;
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

}  // namespace

int SplitString(std::vector<std::string>& out, std::string_view text, char separator) {
    const std::size_t before = out.size();
    eachPiece(text, separator, [&out](std::string_view piece) {
        out.emplace_back(piece);
        return true;
    });
    return static_cast<int>(out.size() - before);
}

std::vector<int> parse_ints(std::string_view text, std::size_t most) {
    std::vector<int> numbers;
    eachPiece(text, ',', [&numbers, most](std::string_view piece) {
        if (numbers.size() < most)
            numbers.push_back(leadingNumber(piece));
        return numbers.size() < most;
    });
    return numbers;
}

std::vector<int> another_parse_ints(std::string_view text) {
    return parse_ints(text, 1024);
}

std::vector<std::pair<int, int>> parse_int_pairs(std::string_view text, std::size_t most) {
    std::string dense(text);
    std::erase(dense, ' ');
    std::vector<std::pair<int, int>> pairs;
    for (std::size_t open = dense.find('('); open != std::string::npos && pairs.size() < most;) {
        const std::size_t close = dense.find(')', open);
        if (close == std::string::npos)
            break;
        const std::string_view inside = std::string_view(dense).substr(open + 1, close - open - 1);
        if (const std::size_t comma = inside.find(','); comma != std::string_view::npos)
            pairs.emplace_back(leadingNumber(inside.substr(0, comma)),
                               leadingNumber(inside.substr(comma + 1)));
        open = dense.find('(', close);
    }
    return pairs;
}

std::string str_n(std::string_view format, int n) {
    return engine::formatText(format, n);
}

std::string str_nn(std::string_view format, int first, int second) {
    return engine::formatText(format, first, second);
}
