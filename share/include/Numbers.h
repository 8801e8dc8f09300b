// Converts a number to int. A number that doesn't fit becomes the nearest int.
#pragma once

#include <climits>
#include <concepts>

constexpr int toInt(long long value) {
    return value > INT_MAX ? INT_MAX : value < INT_MIN ? INT_MIN : static_cast<int>(value);
}

// Rounds towards zero; NaN becomes 0.
constexpr int toInt(std::floating_point auto value) {
    if (!(value == value))
        return 0;
    return value >= 2147483647.0 ? INT_MAX : value <= -2147483648.0 ? INT_MIN : static_cast<int>(value);
}
