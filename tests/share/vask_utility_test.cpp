// Lists of numbers and texts inside table attributes.
#include "share/include/VaskUtility.h"

#include <gtest/gtest.h>

TEST(VaskUtility, SplitsAtSeparators) {
    using Pieces = std::vector<std::string>;
    // A leading or doubled separator makes an empty piece, while a trailing one adds nothing and
    // an empty text has no pieces.
    const std::pair<const char*, Pieces> cases[] = {{"", {}},
                                                    {"a", {"a"}},
                                                    {"a,b,c", {"a", "b", "c"}},
                                                    {"a,,b", {"a", "", "b"}},
                                                    {"a,b,", {"a", "b"}},
                                                    {",a", {"", "a"}}};
    for (const auto& [text, expected] : cases) {
        // The piece put in beforehand shows that SplitString appends to the list, yet returns the
        // count of new pieces only.
        Pieces pieces = {"before"};
        EXPECT_EQ(SplitString(pieces, text, ','), static_cast<int>(expected.size())) << text;
        pieces.erase(pieces.begin());
        EXPECT_EQ(pieces, expected) << text;
    }
}

TEST(VaskUtility, ReadsNumbersAndPairs) {
    EXPECT_EQ(another_parse_ints("1,,3"), (std::vector{1, 0, 3}));
    // A piece that is no number reads as 0; the comma at the end adds no number.
    EXPECT_EQ(another_parse_ints("-4,x,"), (std::vector{-4, 0}));
    // The second argument limits how many numbers are read.
    EXPECT_EQ(parse_ints("1,2,3", 2), (std::vector{1, 2}));
    using Pairs = std::vector<std::pair<int, int>>;
    EXPECT_EQ(parse_int_pairs("(1,2)(-3,4)", 9), (Pairs{{1, 2}, {-3, 4}}));
    EXPECT_EQ(parse_int_pairs("( 5 , 6 ), (7,-8)", 9), (Pairs{{5, 6}, {7, -8}}));
    EXPECT_EQ(parse_int_pairs("(1,2)(3,4)", 1), (Pairs{{1, 2}}));
    // A pair without its closing bracket is dropped.
    EXPECT_EQ(parse_int_pairs("(1,2", 9), Pairs{});
}
