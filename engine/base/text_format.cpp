// Fills values into the placeholders of texts that come from tables or the server.
#include "engine/base/text_format.h"

#include <locale.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace engine {
namespace {

// A placeholder such as "%-08.3d".
struct Placeholder {
    std::string flags;
    // 0 means that no width is given; the pattern for the C library then has none.
    int width = 0;
    // -1 means that there is no dot. A dot without digits, as in "%.f", gives 0.
    int precision = -1;
    char kind = 0;           // 0: not a placeholder
    std::size_t length = 0;  // characters that the placeholder takes in the format
};

constexpr int kLargestField = 1000;  // a width from a data file must not fill the memory

// Moves `at` past all digits, even once the number has reached the limit: "99999d" gives 1000 and
// leaves `at` on the "d". Limiting at each step also keeps the product from overflowing. Without
// digits the result is 0.
int readNumber(std::string_view format, std::size_t& at) {
    int number = 0;
    while (at < format.size() && format[at] >= '0' && format[at] <= '9')
        number = std::min(number * 10 + (format[at++] - '0'), kLargestField);
    return number;
}

// Expects `format` to begin with '%'. "%-08.3d" gives the flags "-0", width 8, precision 3, kind
// 'd' and length 7. If no known conversion follows, `kind` and `length` stay 0.
Placeholder readPlaceholder(std::string_view format) {
    Placeholder placeholder;
    std::size_t at = 1;
    while (at < format.size() && std::string_view("-+#0").find(format[at]) != std::string_view::npos) {
        // Each flag is kept once, so repeated flags in a text can't lengthen the pattern.
        if (placeholder.flags.find(format[at]) == std::string::npos)
            placeholder.flags += format[at];
        ++at;
    }
    placeholder.width = readNumber(format, at);
    if (at < format.size() && format[at] == '.') {
        ++at;
        placeholder.precision = readNumber(format, at);
    }
    // The text's length letters are skipped, since the type of the value decides which ones are
    // used: "%d", "%ld" and "%hhd" work alike.
    while (at < format.size() && std::string_view("hlLqjzt").find(format[at]) != std::string_view::npos)
        ++at;
    // "%n", "%p" and "*" are missing here, so they stay in the text as written and don't reach
    // `snprintf`, which would expect other arguments for them.
    if (at < format.size() && std::string_view("diuxXcfFeEgGs%").find(format[at]) != std::string_view::npos) {
        placeholder.kind = format[at];
        placeholder.length = at + 1;
    }
    return placeholder;
}

// While a `PlainNumbers` lives, the C library writes "0.5" whatever the device's locale.
class PlainNumbers {
public:
    ~PlainNumbers() { ::uselocale(m_before); }

private:
    static locale_t plain() {
        // Made once and kept until the program ends, because all threads share it.
        static const locale_t locale = ::newlocale(LC_NUMERIC_MASK, "C", nullptr);
        return locale;
    }
    // `uselocale` switches only the calling thread and returns its former locale, which the
    // destructor puts back.
    const locale_t m_before = ::uselocale(plain());
};

// Prints one value with the C library. `lengthAndKind`, such as "lld", fits the type of `value`, whatever
// placeholder the text has.
template <class T>
void appendPrinted(std::string& out, const Placeholder& placeholder, const char* lengthAndKind, T value) {
    // Rebuilds the placeholder from its parsed parts: flag "-", width 8, precision 3 and "lld"
    // give "%-8.3lld".
    std::string pattern = "%" + placeholder.flags;
    if (placeholder.width > 0)
        pattern += std::to_string(placeholder.width);
    if (placeholder.precision >= 0)
        pattern += "." + std::to_string(placeholder.precision);
    pattern += lengthAndKind;
    char buffer[64];
    const PlainNumbers plain;
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
    const int size = std::snprintf(buffer, sizeof buffer, pattern.c_str(), value);
    if (size < 0)
        return;
    // `size` doesn't count the final zero, so a result of exactly 64 characters no longer fits and
    // takes the longer way below.
    if (size < static_cast<int>(sizeof buffer)) {
        out.append(buffer, size);
        return;
    }
    const std::size_t start = out.size();
    // Prints again, straight into the string, with one byte more for the zero that `snprintf`
    // writes; the last `resize` removes it. A width of 100 grows `out` by 101 and leaves 100.
    out.resize(start + size + 1);
    std::snprintf(out.data() + start, size + 1, pattern.c_str(), value);
    out.resize(start + size);
#pragma GCC diagnostic pop
}

// The width counts bytes, not characters: "é" takes two bytes and gets two blanks at width 4. The
// flag "0" has no effect here.
void appendPadded(std::string& out, const Placeholder& placeholder, std::string_view text) {
    const std::size_t gap =
        static_cast<std::size_t>(placeholder.width) > text.size() ? placeholder.width - text.size() : 0;
    const bool left = placeholder.flags.find('-') != std::string::npos;
    if (!left)
        out.append(gap, ' ');
    out += text;
    if (left)
        out.append(gap, ' ');
}

// The longest start of `text` that fits into `bytes` without cutting a character; all of it if `bytes` < 0.
std::string_view cutAtCharacter(std::string_view text, int bytes) {
    if (bytes < 0 || static_cast<std::size_t>(bytes) >= text.size())
        return text;
    // A byte 10xxxxxx continues a character, so the cut moves back to where that character begins.
    // "aé" cut to 2 bytes would split the "é", so "a" remains.
    std::size_t end = bytes;
    while (end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        --end;
    return text.substr(0, end);
}

// Casts the value to the type that the conversion reads, since `printf` arguments of another type
// are undefined behaviour. %d, %i and %s share the default case.
void appendInteger(std::string& out, const Placeholder& placeholder, long long value) {
    switch (placeholder.kind) {
        case 'u':
            return appendPrinted(out, placeholder, "llu", static_cast<unsigned long long>(value));
        case 'x':
        case 'X':
            return appendPrinted(out, placeholder, placeholder.kind == 'x' ? "llx" : "llX",
                                 static_cast<unsigned long long>(value));
        case 'c':
            return appendPadded(out, placeholder, std::string(1, static_cast<char>(value)));
        case 'f':
        case 'F':
        case 'e':
        case 'E':
        case 'g':
        case 'G': {
            const char kind[] = {placeholder.kind, 0};
            return appendPrinted(out, placeholder, kind, static_cast<double>(value));
        }
        default:
            return appendPrinted(out, placeholder, "lld", value);
    }
}

void appendReal(std::string& out, const Placeholder& placeholder, double value) {
    const bool wantsReal = std::string_view("fFeEgG").find(placeholder.kind) != std::string_view::npos;
    if (wantsReal) {
        const char kind[] = {placeholder.kind, 0};
        return appendPrinted(out, placeholder, kind, value);
    }
    // The cast to `long long` below is undefined for NaN, infinities and values beyond about
    // 9.22e18, so these are printed with "g", as is a real number for %s.
    if (placeholder.kind == 's' || !std::isfinite(value) || std::fabs(value) >= 9.2e18) {
        Placeholder plain = placeholder;
        // For %s a precision limits the text's length and for %d it sets the fewest digits;
        // neither suits "g", where it would round the value.
        plain.precision = -1;
        return appendPrinted(out, plain, "g", value);
    }
    appendInteger(out, placeholder, static_cast<long long>(value));
}

// Appends one word of "%{gem|gems}": "gem" if the last value was shown as "1", else "gems". Returns the
// length of the placeholder, or 0 if `format` doesn't begin with such a placeholder.
std::size_t appendWord(std::string& out, std::string_view format, bool isOne) {
    // Without a bar, `bar` is npos and fails the test `bar >= end`. In "%{gem|gems}" the bar is at
    // 5 and the brace at 10, so the words are 3 and 4 bytes long and the result is 11.
    const std::size_t bar = format.find('|'), end = format.find('}');
    if (!format.starts_with("%{") || bar >= end || end == std::string_view::npos)
        return 0;
    out += isOne ? format.substr(2, bar - 2) : format.substr(bar + 1, end - bar - 1);
    return end + 1;
}

}  // namespace

// Copies the text up to each '%', then tries a word choice, then a placeholder. Each round removes
// at least one byte, so the loop ends. "%d %{gem|gems}" with 1 gives "1 gem", with 3 "3 gems".
std::string fillText(std::string_view format, std::span<const TextValue> values) {
    std::string out;
    out.reserve(format.size() + 16 * values.size());
    std::size_t next = 0;
    bool isOne = false;  // whether the last value was shown as "1"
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
        const Placeholder placeholder = readPlaceholder(format);
        if (placeholder.kind == '%') {
            out += '%';
        } else if (placeholder.kind == 0 || next >= values.size()) {
            // An unused placeholder is copied whole. A '%' that begins none has length 0, so just
            // the '%' is copied and the search goes on behind it.
            const std::size_t length = std::max<std::size_t>(placeholder.length, 1);
            out += format.substr(0, length);
            format.remove_prefix(length);
            continue;
        } else {
            const auto& value = values[next++].value();
            const std::size_t before = out.size();
            if (const auto* integer = std::get_if<long long>(&value))
                appendInteger(out, placeholder, *integer);
            else if (const auto* real = std::get_if<double>(&value))
                appendReal(out, placeholder, *real);
            else
                appendPadded(out, placeholder,
                             cutAtCharacter(std::get<std::string_view>(value), placeholder.precision));
            // Judges the written characters, not the value: 1.2 shown by "%.0f" counts as one, and
            // so does the text "1".
            isOne = std::string_view(out).substr(before) == "1";
        }
        format.remove_prefix(placeholder.length);
    }
    return out;
}

}  // namespace engine
