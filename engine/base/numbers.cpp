// Reads numbers as files write them, whatever the device's locale.
#include "engine/base/numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

// Skips blanks and one plus sign, lets `std::from_chars` read, and advances `text` only on
// success, so a failed read leaves it unchanged.
std::optional<double> takeNumber(std::string_view& text) {
    std::string_view rest = text.substr(std::min(text.find_first_not_of(" \t\r\n\v\f"), text.size()));
    // `from_chars` rejects a plus sign, so "+-5" keeps its plus and fails.
    if (rest.starts_with('+') && !rest.starts_with("+-"))
        rest.remove_prefix(1);
    double value = 0;
    const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), value);
    if (error != std::errc() || !std::isfinite(value))
        return std::nullopt;
    text = rest.substr(static_cast<std::size_t>(end - rest.data()));
    return value;
}

}  // namespace engine
