// Reads numbers as files write them, "0.85", whatever the device's locale. The C library's readers expect
// "0,85" in some locales.
#pragma once

#include <optional>
#include <string_view>

namespace engine {

// Reads the number at the start of `text`, after blanks, and removes it. Returns nothing if `text` doesn't
// begin with a finite number.
std::optional<double> takeNumber(std::string_view& text);

// The number that `text` begins with, else 0.
inline double leadingReal(std::string_view text) {
    return takeNumber(text).value_or(0);
}

}  // namespace engine
