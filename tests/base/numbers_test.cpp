// Numbers in files are read the same way whatever the device's language is.
#include "engine/base/numbers.h"

#include <gtest/gtest.h>

#include <clocale>

#include "engine/base/text_format.h"

TEST(Numbers, AreReadAsFilesWriteThem) {
    for (const auto& [text, number] : {std::pair("0.85", 0.85),
                                       {" \t-3.5e2px", -350.0},
                                       {"+.5", 0.5},
                                       {"0,5", 0.0},
                                       {"7 8", 7.0},
                                       {"", 0.0},
                                       {"x1", 0.0},
                                       {"nan", 0.0},
                                       {"1e999", 0.0}})
        EXPECT_EQ(engine::leadingReal(text), number) << text;
    std::string_view list = "1 -2.5";
    EXPECT_EQ(engine::takeNumber(list), 1);
    EXPECT_EQ(engine::takeNumber(list), -2.5);
    EXPECT_EQ(engine::takeNumber(list), std::nullopt);
}

TEST(Numbers, KeepTheirPointInLanguagesWithADecimalComma) {
    const bool isThere = std::setlocale(LC_ALL, "de_DE.UTF-8") || std::setlocale(LC_ALL, "fr_FR.UTF-8");
    if (!isThere)
        GTEST_SKIP() << "this machine knows no such country";
    const std::string written = engine::formatText("%.2f", 0.85);
    const double read = engine::leadingReal("0.85");
    std::setlocale(LC_ALL, "C");
    EXPECT_EQ(written, "0.85");
    EXPECT_EQ(read, 0.85);
}
