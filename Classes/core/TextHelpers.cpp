// Texts for labels.
#include "Classes/core/TextHelpers.h"

#include <algorithm>
#include <array>
#include <chrono>

#include "Classes/core/ServerClock.h"
#include "engine/base/clock.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/LocaleConfig.h"

using engine::formatText;

namespace {

// The length of the UTF-8 sequence that starts with this byte.
std::size_t sequenceLength(char lead) {
    // Plain char may be signed, and 0xE4 would then be negative and pass for a single byte.
    // Continuation bytes and 0xFE or 0xFF count as 1, so a walk through damaged text still moves
    // forward.
    const auto byte = static_cast<unsigned char>(lead);
    return byte < 0xC0   ? 1
           : byte < 0xE0 ? 2
           : byte < 0xF0 ? 3
           : byte < 0xF8 ? 4
           : byte < 0xFC ? 5
           : byte < 0xFE ? 6
                         : 1;
}

bool isWide(char lead) {
    const auto byte = static_cast<unsigned char>(lead);
    // These lead bytes begin the three-byte sequences from U+3000 to U+9FFF, which hold the kana
    // and the common Chinese characters.
    return byte >= 0xE3 && byte <= 0xE9;
}

// Whether a text may be cut before this letter or digit. The ends of the ranges are left out on
// purpose.
bool isCutLetter(char c) {
    return (c >= 'b' && c <= 'y') || (c >= 'B' && c <= 'Y') || (c >= '1' && c <= '8');
}

// The position near `at` where a text may be cut or wrapped; 0 if there is no such place.
std::size_t cutPlace(std::string_view text, std::size_t at) {
    // Needs `at` below the text's size. Each step looks at the byte before, the one after and the
    // one at the place itself. With one letter and two wide characters (bytes 0, 1 to 3, 4 to 6),
    // 5 gives 4 through the byte before, and 3 gives 4 through the byte after.
    for (; at > 0; --at) {
        if (isWide(text[at - 1]))
            return at - 1;
        if (at + 1 < text.size() && isWide(text[at + 1]))
            return at + 1;
        if (isCutLetter(text[at]) || isWide(text[at]))
            return at;
    }
    return 0;
}

const std::string& qualityText(int quality) {
    static constexpr std::array kKeys = {"WhiteColor", "GreenColor", "BlueColor", "PurpleColor",
                                         "OrangeColor"};
    // Static, because the function returns a reference that must outlive the call.
    static const std::string none;
    return quality >= 1 && quality <= 5 ? LocalizedText(kKeys[quality - 1]) : none;
}

}  // namespace

int GetUtf8Length(std::string_view text) {
    int count = 0;
    // Stops at a zero byte as well as at the end. A last sequence that is cut short still counts
    // as one character.
    for (std::size_t at = 0; at < text.size() && text[at]; at += sequenceLength(text[at]))
        ++count;
    return count;
}

std::string SubUtfString(std::string_view text, unsigned first, unsigned end) {
    // `from` starts at the end, so a `first` beyond the text gives an empty result. For a letter,
    // a three-byte character and a letter, the range 1 to 2 sets `from` to 1 and `at` to 4, which
    // is the middle character.
    std::size_t at = 0, from = text.size();
    for (unsigned character = 0; at < text.size() && character < end; ++character) {
        if (character == first)
            from = at;
        at = std::min(at + sequenceLength(text[at]), text.size());
    }
    return at > from ? std::string(text.substr(from, at - from)) : "";
}

unsigned CutChineseString(std::string& text, unsigned count) {
    std::size_t at = 0;
    unsigned kept = 0;
    for (; kept < count && at < text.size(); ++kept) {
        const auto byte = static_cast<unsigned char>(text[at]);
        const std::size_t length = byte >= 0xF0 ? 4 : byte > 0xE0 ? 3 : byte > 0xC0 ? 2 : 1;
        // A last sequence that isn't complete is dropped and not counted: a letter followed by two
        // bytes of a three-byte character returns 1 and keeps the letter.
        if (at + length > text.size())
            break;
        at += length;
    }
    text.resize(at);
    return kept;
}

void SubUtfStringOnAndroid(std::string& text, int length) {
    // A negative length changes nothing. Past this check the length is a valid index, which
    // cutPlace and the loop below rely on.
    if (length < 0 || static_cast<std::size_t>(length) >= text.size())
        return;
    // The result can be one byte longer than asked, since cutPlace may step forward to the start
    // of a wide character.
    std::size_t end = cutPlace(text, static_cast<std::size_t>(length));
    if (end == 0)  // no good place: cuts between any two characters
        for (end = static_cast<std::size_t>(length);
             end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80;)
            --end;
    text.resize(end);
}

bool FilterHalfChinese(std::string& text) {
    // Looks at no more than the first 1023 bytes. The text is replaced by this piece only if a
    // half is found at its end.
    std::string copy = text.substr(0, 1023);
    if (copy.empty() || static_cast<unsigned char>(copy.back()) < 0x80)
        return false;
    if (copy.size() == 1) {
        text = "?";
        return true;
    }
    // Counts a byte from 0x80 up as the start of a pair. The walk oversteps the end exactly when
    // the last pair lacks its second byte: one letter and three high bytes give 1, 3, 5 for a size
    // of 4.
    std::size_t at = 0;
    while (at < copy.size())
        at += static_cast<unsigned char>(copy[at]) < 0x80 ? 1 : 2;
    if (at == copy.size())
        return false;
    copy.pop_back();
    text = std::move(copy);
    return true;
}

void TTFMac2Android(std::string& text) {
    std::ranges::replace(text, '\r', '\n');
}

void TTFLineFeed(std::string& text, int from) {
    // After the erase, `at` is the index of the line feed itself, and the search goes on behind
    // it.
    for (std::size_t at = static_cast<std::size_t>(std::max(from, 0));
         (at = text.find("\\\n", at + 1)) != std::string::npos;)
        text.erase(at, 1);
}

void stringLineFeed(std::string& text, int width, bool shrink, int, int amount) {
    while (width > 0 && static_cast<std::size_t>(width) < text.size()) {
        const int before = width;
        int characters = 0, wide = 0;
        // Counts the characters within the first `width` bytes. A byte from 0xE3 up is taken as a
        // wide character of three bytes, any other byte as one character.
        for (int i = 0; i < width; ++i, ++characters)
            if (static_cast<unsigned char>(text[i]) >= 0xE3) {
                ++wide;
                i += 2;
            }
        // Shrinks the width when at least half of the characters are narrow.
        if (shrink && characters - wide >= wide)
            width -= amount;
        // Doubling such a width would not get past the last one, and the loop might never end.
        // From 20, an amount of 12 leaves 8 and stops, since 16 is not above 20; an amount of 5
        // leaves 15 and goes on.
        if (width < 1 || 2 * width <= before)
            return;
        // Without a good place this break is left out, and the loop still tries the doubled width.
        if (const std::size_t place = cutPlace(text, static_cast<std::size_t>(width)))
            text.insert(place, 1, '\n');
        width *= 2;
    }
}

std::string GetStringFromUnsign(std::uint32_t number) {
    // Shows the bits as a signed number: 4294967295 becomes -1.
    return std::to_string(static_cast<std::int32_t>(number));
}

std::string currencyAmount(long long amount, const char* key) {
    return formatText("%d" + LocalizedText(key), amount);
}

std::string currencyTitle(const char* key) {
    std::string name = formatText(LocalizedText(key));
    // If there are only spaces, the search gives npos and the erase empties the name, hence the
    // check below.
    name.erase(0, name.find_first_not_of(' '));
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z')
        name[0] = static_cast<char>(name[0] - 'a' + 'A');
    return name;
}

std::string GetQualityByQuality(unsigned quality) {
    static constexpr std::array kNames = {"WHITE", "GREEN", "BLUE", "PURPLE", "ORANGE"};
    return quality >= 1 && quality <= 5 ? kNames[quality - 1] : "UNKNOW";
}

bool getCardQualityTextByConfigId(int configId, std::string& text) {
    // A card without a config gets quality 0 and fails the range check; `text` then stays as it
    // was.
    const int quality = CardConfig::GetInstance()->FindCardConfig(configId)
                            ? CardConfig::GetInstance()->getCardQuality(configId)
                            : 0;
    if (quality < 1 || quality > 5)
        return false;
    text = qualityText(quality);
    return true;
}

std::string getEquipQualityTextByConfigId(int configId) {
    return qualityText(EquipConfig::GetInstance()->GetQuality(configId));
}

std::string secondConvertTimeString(std::int64_t seconds) {
    const std::tm time = engine::localTime(seconds);
    return formatText("%d%s%d%s%d%s%d%s", time.tm_mon + 1, LocalizedText("month"), time.tm_mday,
                      LocalizedText("day"), time.tm_hour, LocalizedText("hour"), time.tm_min,
                      LocalizedText("minute"));
}

std::string RemainTimeString(int seconds) {
    const auto parts = [](int first, const char* firstUnit, int second, const char* secondUnit) {
        return formatText("%d%s%d%s", first, LocalizedText(firstUnit), second, LocalizedText(secondUnit));
    };
    // Shows the two largest units and drops the rest: 90061 seconds are 1 day and 1 hour, 3661 are
    // 1 hour and 1 minute.
    if (seconds >= 86400)
        return parts(seconds / 86400, "battle_day", seconds % 86400 / 3600, "battle_hour");
    if (seconds >= 3600)
        return parts(seconds / 3600, "battle_hour", seconds % 3600 / 60, "battle_minite");
    return parts(seconds / 60, "battle_minite", seconds % 60, "battle_second");
}

std::string lastLoginText(std::uint32_t time) {
    const std::int64_t hours = (serverNow() - time) / 3600;
    if (hours <= 0)
        return LocalizedText("inOneHour");
    // Exactly 24 hours still show as hours; from 25 on whole days are shown, so 47 hours are 1
    // day.
    if (hours <= 24)
        return formatText("%d%s", hours, LocalizedText("hoursAgo"));
    return formatText("%d%s", hours / 24, LocalizedText("daysAgo"));
}

std::string getCustomLocalTime() {
    const std::tm time = engine::localTime();
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    const auto milliseconds =
        std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count() % 1000;
    // std::tm counts years from 1900 and months from 0.
    return formatText("%04d%02d%02d|%02d:%02d:%02d:%03d", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday,
                      time.tm_hour, time.tm_min, time.tm_sec, milliseconds);
}

bool IsSameDay(std::int64_t a, std::int64_t b) {
    const std::tm first = engine::localTime(a), second = engine::localTime(b);
    // Compares calendar days in local time, so two moments a minute apart on either side of
    // midnight differ.
    return first.tm_year == second.tm_year && first.tm_yday == second.tm_yday;
}
