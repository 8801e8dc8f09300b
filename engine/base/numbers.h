// Numbers as files write them, "0.85", whatever the user's country makes of them. The C library's own readers
// expect "0,85" there.
#pragma once

#include <optional>
#include <string_view>

namespace engine {

// Takes the number that `text` begins with, after blanks, off it. Nothing when there is none, or when it is
// none to count with.
std::optional<double> takeNumber(std::string_view& text);

// The number that `text` begins with, else 0.
inline double leadingReal(std::string_view text) {
    return takeNumber(text).value_or(0);
}

}  // namespace engine
