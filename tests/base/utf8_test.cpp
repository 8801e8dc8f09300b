// Reads UTF-8 from texts that may contain any bytes.
#include "engine/base/utf8.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Utf8, CharactersSurviveAndInvalidBytesAreReplaced) {
    const std::string text = "A\xC3\xA9\xE4\xB8\xAD\xF0\x9F\x98\x80";
    EXPECT_EQ(countCharacters(text), 4);
    EXPECT_EQ(toUtf8(toUtf16(text)), text);
    EXPECT_EQ(toUtf16(text).size(), 5u);
    EXPECT_EQ(firstCharacters(text, 2), "A\xC3\xA9");
    EXPECT_EQ(firstCharacters(text, 9), text);
    for (std::string_view bad : {"\x80", "\xC0\x80", "\xE4\xB8", "\xED\xA0\x80", "\xF5", "\xFF"}) {
        std::string_view rest = bad;
        EXPECT_EQ(takeCharacter(rest), U'\xFFFD') << bad;
    }
}
