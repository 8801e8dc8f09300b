// Small helpers over texts and numbers that the tables, the formulas and the screens share.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Appends the pieces between separators to `out` and answers how many. A trailing separator adds no piece.
int SplitString(std::vector<std::string>& out, std::string_view text, char separator);

// Comma-separated whole numbers, at most `most` of them. A piece that is no number gives 0.
std::vector<int> parse_ints(std::string_view text, std::size_t most);
std::vector<int> another_parse_ints(std::string_view text);

// Pairs written as (1,2)(-3,4) or (1,2),(-3,4), blanks anywhere, at most `most` of them.
std::vector<std::pair<int, int>> parse_int_pairs(std::string_view text, std::size_t most);

// Fills one or two numbers into a key such as "evolve_money_Q%dS%d".
std::string str_n(std::string_view format, int n);
std::string str_nn(std::string_view format, int first, int second);
