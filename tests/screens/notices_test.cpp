// The text that remains of a web page on a notice board, which can only show words.
#include <gtest/gtest.h>

#include "Classes/screens/settings/PageWords.h"

TEST(PageWords, AnyPageBecomesText) {
    const std::pair<const char*, const char*> kPages[] = {
        {"", ""},
        {"plain  text\n here", "plain text here"},
        {"<!doctype html><html><HEAD><style>p{}</style></HEAD><body><h1>A</h1><p>b<br>c</p></body>",
         "A\n\nb\nc"},
        {"<p>1 &lt; 2 &amp;&nbsp;&eacute; &", "1 < 2 & &eacute; &"},
        {"<script>if (a < b) x();</script>\xE4\xB8\xAD<", "\xE4\xB8\xAD"},
        {"<style>never ends", ""},
        {"Tom & Jerry<br>one; two &rsquo;&#8217;&#x41;&#0;&#99999999999;", "Tom & Jerry\none; two ’’A"},
        {"a<!-- <p>1 > 0 -->b<!-- never ends", "ab"},
    };
    for (const auto& [page, words] : kPages)
        EXPECT_EQ(wordsOfPage(page), words) << page;
}
