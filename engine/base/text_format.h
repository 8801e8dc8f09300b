// Fills texts that come as data (locale texts, server texts, table rows) with values, safely.
#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// One value for a place in a text. It remembers its own type, so a wrong place cannot misread it.
class TextValue {
public:
    TextValue(std::integral auto value) : m_value(static_cast<long long>(value)) {}
    TextValue(std::floating_point auto value) : m_value(static_cast<double>(value)) {}
    template <class E>
    requires std::is_enum_v<E> TextValue(E value) : m_value(static_cast<long long>(value)) {}
    TextValue(std::string_view value) : m_value(value) {}
    TextValue(const std::string& value) : m_value(std::string_view(value)) {}
    TextValue(const char* value) : m_value(value ? std::string_view(value) : std::string_view()) {}

    const std::variant<long long, double, std::string_view>& value() const { return m_value; }

private:
    std::variant<long long, double, std::string_view> m_value;
};

// Fills the printf places (%d %i %u %x %X %c %f %g %e %s %%, with flags, width and precision) of `format`, in
// order. A place whose value is of another kind shows the value in that value's own way; places without a
// value stay as they stand. Any length. A blank ends a place ("100% sure" holds none).
std::string fillText(std::string_view format, std::span<const TextValue> values);

std::string formatText(std::string_view format, const auto&... values) {
    if constexpr (sizeof...(values) == 0) {
        return fillText(format, {});
    } else {
        const TextValue list[] = {TextValue(values)...};
        return fillText(format, list);
    }
}

}  // namespace engine
