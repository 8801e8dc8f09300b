// Measures, cuts and wraps texts for labels, Chinese ones too, and names qualities and times.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// --- measuring and cutting; counts are in characters, unless a comment says bytes
int GetUtf8Length(std::string_view text);
std::string SubUtfString(std::string_view text, unsigned first, unsigned end);
unsigned CutChineseString(std::string& text, unsigned count);  // returns how many characters were kept
// Cuts near `length` bytes, without splitting a wide character.
void SubUtfStringOnAndroid(std::string& text, int length);
// Drops a trailing half of a double-byte character. A text that is only such a half becomes "?".
bool FilterHalfChinese(std::string& text);

// --- line breaks
void TTFMac2Android(std::string& text);             // carriage returns become line feeds
void TTFLineFeed(std::string& text, int from = 0);  // removes the backslash before a line feed
// Inserts line feeds near the bytes `width`, 2 * `width`, 4 * `width` and so on.
void stringLineFeed(std::string& text, int width, bool shrink = false, int count = 0, int amount = 0);

// --- numbers, qualities, times
std::string GetStringFromUnsign(std::uint32_t number);
std::string GetQualityByQuality(unsigned quality);
// Texts of currencies follow a number: "1 gem", "2 gems". `currencyTitle` is the word alone, capitalised.
std::string currencyAmount(long long amount, const char* key);
std::string currencyTitle(const char* key);
bool getCardQualityTextByConfigId(int configId, std::string& text);
std::string getEquipQualityTextByConfigId(int configId);
std::string secondConvertTimeString(std::int64_t seconds);
std::string RemainTimeString(int seconds);
std::string lastLoginText(std::uint32_t time);  // such as "3h ago"
std::string getCustomLocalTime();
bool IsSameDay(std::int64_t a, std::int64_t b);

// Part of the fixed interface, though the game doesn't call them: `GetUtf8Length`, `SubUtfString`,
// `CutChineseString`, `FilterHalfChinese`, `stringLineFeed`, `GetStringFromUnsign`, `GetQualityByQuality`.
