// Fills values into the placeholders of texts that come from tables or the server, safely.
#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// A value for a placeholder. It knows its own type, so a wrong placeholder can't misread it.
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

// Fills the printf placeholders (%d %i %u %x %X %c %f %g %e %s %%, with flags, width and precision) of
// `format`, in order; "%{gem|gems}" becomes "gem" after the number 1, else "gems". %d shows 2.7 as "2", and a
// text as it is. A placeholder without a value stays. "100% sure" holds none: a blank is no flag here.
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
