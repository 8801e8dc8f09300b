// Fills values into texts from data files, which may contain any placeholders.
#include "engine/base/text_format.h"

#include <gtest/gtest.h>

using engine::formatText;

TEST(TextFormat, FillsOnlyWhatItHasValuesFor) {
    const struct {
        std::string result, expected;
    } cases[] = {
        {formatText("%d of %d", 3, 10), "3 of 10"},
        {formatText("%s has %d", "Ann"), "Ann has %d"},
        {formatText("100% sure %d%%", 5), "100% sure 5%"},
        {formatText("%s", 42), "42"},
        {formatText("%d", "twelve"), "twelve"},
        {formatText("%d|%.2f", 2.9, 3), "2|3.00"},
        {formatText("[%5d|%-5s|%05.1f]", 42, "ab", 2.25), "[   42|ab   |002.2]"},
        {formatText("%.4s", "ab\xE4\xB8\xAD"), "ab"},
        {formatText("%n%p%", 1), "%n%p%"},
        {formatText("%lld %hu", -5LL, 7), "-5 7"},
        {formatText("%d %{gem is|gems are} yours", 1), "1 gem is yours"},
        {formatText("%d %{gem|gems}, %s %{card|cards}", 11, "1"), "11 gems, 1 card"},
        {formatText("%{gem|gems} %{a} %{b|"), "gems %{a} %{b|"},
        {formatText(""), ""},
        {formatText("%1000000000d", 1).substr(990), "         1"},
    };
    for (const auto& [result, expected] : cases)
        EXPECT_EQ(result, expected);
    EXPECT_EQ(formatText("<%s>", std::string(100000, 'x')).size(), 100002u);
}
