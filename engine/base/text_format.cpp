// Fills texts that come as data with values.
#include "engine/base/text_format.h"

#include <locale.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace engine {
namespace {

// A placeholder such as "%-08.3d".
struct Place {
    std::string flags;
    int width = 0;
    int precision = -1;
    char kind = 0;           // 0: not a placeholder
    std::size_t length = 0;  // in characters of the format
};

constexpr int kLargestField = 1000;  // a width from a data file must not fill the memory

int readNumber(std::string_view format, std::size_t& at) {
    int number = 0;
    while (at < format.size() && format[at] >= '0' && format[at] <= '9')
        number = std::min(number * 10 + (format[at++] - '0'), kLargestField);
    return number;
}

Place readPlace(std::string_view format) {
    Place place;
    std::size_t at = 1;
    while (at < format.size() && std::string_view("-+#0").find(format[at]) != std::string_view::npos) {
        if (place.flags.find(format[at]) == std::string::npos)
            place.flags += format[at];
        ++at;
    }
    place.width = readNumber(format, at);
    if (at < format.size() && format[at] == '.') {
        ++at;
        place.precision = readNumber(format, at);
    }
    while (at < format.size() && std::string_view("hlLqjzt").find(format[at]) != std::string_view::npos)
        ++at;
    if (at < format.size() && std::string_view("diuxXcfFeEgGs%").find(format[at]) != std::string_view::npos) {
        place.kind = format[at];
        place.length = at + 1;
    }
    return place;
}

// While it lives, the C library writes "0.5" whatever the device's locale.
class PlainNumbers {
public:
    ~PlainNumbers() { ::uselocale(m_before); }

private:
    static locale_t plain() {
        static const locale_t locale = ::newlocale(LC_NUMERIC_MASK, "C", nullptr);
        return locale;
    }
    const locale_t m_before = ::uselocale(plain());
};

// Prints one value with the C library. The pattern's type is always ours, never the data's.
template <class T>
void appendPrinted(std::string& out, const Place& place, const char* lengthAndKind, T value) {
    std::string pattern = "%" + place.flags;
    if (place.width > 0)
        pattern += std::to_string(place.width);
    if (place.precision >= 0)
        pattern += "." + std::to_string(place.precision);
    pattern += lengthAndKind;
    char buffer[64];
    const PlainNumbers plain;
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
    const int size = std::snprintf(buffer, sizeof buffer, pattern.c_str(), value);
    if (size < 0)
        return;
    if (size < static_cast<int>(sizeof buffer)) {
        out.append(buffer, size);
        return;
    }
    const std::size_t start = out.size();
    out.resize(start + size + 1);
    std::snprintf(out.data() + start, size + 1, pattern.c_str(), value);
    out.resize(start + size);
#pragma GCC diagnostic pop
}

void appendPadded(std::string& out, const Place& place, std::string_view text) {
    const std::size_t gap =
        static_cast<std::size_t>(place.width) > text.size() ? place.width - text.size() : 0;
    const bool left = place.flags.find('-') != std::string::npos;
    if (!left)
        out.append(gap, ' ');
    out += text;
    if (left)
        out.append(gap, ' ');
}

// The longest start of `text` that fits into `bytes` without cutting a character.
std::string_view cutAtCharacter(std::string_view text, int bytes) {
    if (bytes < 0 || static_cast<std::size_t>(bytes) >= text.size())
        return text;
    std::size_t end = bytes;
    while (end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        --end;
    return text.substr(0, end);
}

void appendInteger(std::string& out, const Place& place, long long value) {
    switch (place.kind) {
        case 'u':
            return appendPrinted(out, place, "llu", static_cast<unsigned long long>(value));
        case 'x':
        case 'X':
            return appendPrinted(out, place, place.kind == 'x' ? "llx" : "llX",
                                 static_cast<unsigned long long>(value));
        case 'c':
            return appendPadded(out, place, std::string(1, static_cast<char>(value)));
        case 'f':
        case 'F':
        case 'e':
        case 'E':
        case 'g':
        case 'G': {
            const char kind[] = {place.kind, 0};
            return appendPrinted(out, place, kind, static_cast<double>(value));
        }
        default:
            return appendPrinted(out, place, "lld", value);
    }
}

void appendReal(std::string& out, const Place& place, double value) {
    const bool wantsReal = std::string_view("fFeEgG").find(place.kind) != std::string_view::npos;
    if (wantsReal) {
        const char kind[] = {place.kind, 0};
        return appendPrinted(out, place, kind, value);
    }
    if (place.kind == 's' || !std::isfinite(value) || std::fabs(value) >= 9.2e18) {
        Place plain = place;
        plain.precision = -1;
        return appendPrinted(out, plain, "g", value);
    }
    appendInteger(out, place, static_cast<long long>(value));
}

// Appends the right word of "%{gem|gems}": the first one after a 1. Returns the length of the placeholder, or
// 0 if there is none.
std::size_t appendWord(std::string& out, std::string_view format, bool isOne) {
    const std::size_t bar = format.find('|'), end = format.find('}');
    if (!format.starts_with("%{") || bar >= end || end == std::string_view::npos)
        return 0;
    out += isOne ? format.substr(2, bar - 2) : format.substr(bar + 1, end - bar - 1);
    return end + 1;
}

}  // namespace

std::string fillText(std::string_view format, std::span<const TextValue> values) {
    std::string out;
    out.reserve(format.size() + 16 * values.size());
    std::size_t next = 0;
    bool isOne = false;  // whether the last number was 1
    while (!format.empty()) {
        const std::size_t percent = std::min(format.find('%'), format.size());
        out += format.substr(0, percent);
        format.remove_prefix(percent);
        if (format.empty())
            break;
        if (const std::size_t length = appendWord(out, format, isOne)) {
            format.remove_prefix(length);
            continue;
        }
        const Place place = readPlace(format);
        if (place.kind == '%') {
            out += '%';
        } else if (place.kind == 0 || next >= values.size()) {
            const std::size_t length = std::max<std::size_t>(place.length, 1);
            out += format.substr(0, length);
            format.remove_prefix(length);
            continue;
        } else {
            const auto& value = values[next++].value();
            const std::size_t before = out.size();
            if (const auto* integer = std::get_if<long long>(&value))
                appendInteger(out, place, *integer);
            else if (const auto* real = std::get_if<double>(&value))
                appendReal(out, place, *real);
            else
                appendPadded(out, place, cutAtCharacter(std::get<std::string_view>(value), place.precision));
            isOne = std::string_view(out).substr(before) == "1";
        }
        format.remove_prefix(place.length);
    }
    return out;
}

}  // namespace engine
