// The text that remains of a web page on a notice board, which can only show words.
#include <gtest/gtest.h>

#include "Classes/screens/settings/PageWords.h"

TEST(PageWords, APageBecomesText) {
    const std::pair<const char*, const char*> kPages[] = {
        {"", ""},
        {"plain  text\n here", "plain text here"},
        {"<!doctype html><html><head><style>p{}</style></head><body class='a'><h1>A</h1><p>b<br>c</p></body>",
         "A\n\nb\nc"},
        {"<p>1 &lt; 2 &amp;&nbsp;&eacute; &", "1 < 2 & &eacute; &"},
        {"\xE4\xB8\xAD<", "\xE4\xB8\xAD"},
    };
    for (const auto& [page, words] : kPages)
        EXPECT_EQ(wordsOfPage(page), words) << page;
}
