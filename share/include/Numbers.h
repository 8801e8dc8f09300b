// Whole numbers out of wider ones: what does not fit becomes the nearest number that does.
#pragma once

#include <climits>
#include <concepts>

constexpr int toInt(long long value) {
    return value > INT_MAX ? INT_MAX : value < INT_MIN ? INT_MIN : static_cast<int>(value);
}

// Towards zero; what is no number becomes 0.
constexpr int toInt(std::floating_point auto value) {
    if (!(value == value))
        return 0;
    return value >= 2147483647.0 ? INT_MAX : value <= -2147483648.0 ? INT_MIN : static_cast<int>(value);
}
