// Small helpers over texts and numbers.
#include "share/include/VaskUtility.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "share/include/Numbers.h"

namespace {

// The leading whole number of a piece of text, 0 without one.
int leadingNumber(std::string_view text) {
    return toInt(std::strtoll(std::string(text).c_str(), nullptr, 10));
}

// Calls `take` with each piece between separators, until `take` returns false.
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

std::string StringReplace(std::string_view text, std::string_view pattern, std::string_view replacement) {
    std::string result(text);
    if (pattern.empty())
        return result;
    for (std::size_t at = 0; (at = result.find(pattern, at)) != std::string::npos; at += replacement.size())
        result.replace(at, pattern.size(), replacement);
    return result;
}

int RandValueBetween(int low, int high) {
    return static_cast<int>(engine::randomInteger(low, high));
}

int DrawInClosedInterval(int min, int max) {
    return engine::report(min <= max, "min<=max") ? RandValueBetween(min, max) : min;
}

int GetDayNumber(std::int64_t seconds, int startHour) {
    std::tm time = engine::localTime(seconds);
    if (time.tm_hour < startHour)
        time = engine::localTime(engine::atHour(seconds, startHour, -1));
    return (time.tm_year + 1900) * 10000 + (time.tm_mon + 1) * 100 + time.tm_mday;
}

int GetHeroType(int cardConfigId) {
    const std::string digits = std::to_string(cardConfigId);
    const bool isHero = digits[0] == '1' || digits[0] == '4' || digits[0] == '5';
    return isHero && digits.size() > 3 ? leadingNumber(std::string_view(digits).substr(digits.size() - 3))
                                       : 0;
}

int heroOfKind(int cardConfigId) {
    const int hero = GetHeroType(cardConfigId);
    return hero != 0 ? hero : cardConfigId;
}

std::int64_t FormatTime(std::string_view text) {
    constexpr std::string_view kShape = "0000.00.00 00:00";
    const auto fits = [](char character, char shape) {
        return shape == '0' ? character >= '0' && character <= '9' : character == shape;
    };
    const auto date = std::search(text.begin(), text.end(), kShape.begin(), kShape.end(), fits);
    if (date == text.end())
        return -1;
    const auto part = [&](int from, int length) {
        return leadingNumber({&*date + from, static_cast<std::size_t>(length)});
    };
    std::tm time{};
    time.tm_year = part(0, 4) - 1900;
    time.tm_mon = part(5, 2) - 1;
    time.tm_mday = part(8, 2);
    time.tm_hour = part(11, 2);
    time.tm_min = part(14, 2);
    return engine::momentOf(time);
}

namespace {

// The text after `"name" = "` up to the next blank, quote or equals sign; empty when there is none.
std::string_view receiptValue(std::string_view receipt, std::string_view name) {
    constexpr std::string_view kBlanks = " \t\n";
    const std::string quoted = "\"" + std::string(name) + "\"";
    for (std::size_t at = 0; (at = receipt.find(quoted, at)) != std::string_view::npos; ++at) {
        std::string_view rest = receipt.substr(at + quoted.size());
        bool found = true;
        for (const char sign : {'=', '"'}) {
            rest.remove_prefix(std::min(rest.find_first_not_of(kBlanks), rest.size()));
            found = found && rest.starts_with(sign);
            rest.remove_prefix(found ? 1 : 0);
        }
        rest.remove_prefix(std::min(rest.find_first_not_of(kBlanks), rest.size()));
        if (const std::string_view value = rest.substr(0, rest.find_first_of("=\" \t\n"));
            found && !value.empty())
            return value;
    }
    return {};
}

}  // namespace

bool MakeReceiptDataSignature(const std::string& receipt, std::string& out) {
    const std::string_view signature = receiptValue(receipt, "signature"),
                           info = receiptValue(receipt, "purchase-info");
    if (signature.empty() || info.empty())
        return false;
    out = std::string(signature) + "&" + std::string(info);
    return true;
}
