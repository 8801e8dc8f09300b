// Small helpers over texts and numbers that the tables, the formulas and the screens share.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Adds the pieces between separators to `out` and returns their number. A trailing separator adds no piece.
int SplitString(std::vector<std::string>& out, std::string_view text, char separator);

// Comma-separated whole numbers, at most `most` of them. A piece that is no number gives 0.
std::vector<int> parse_ints(std::string_view text, std::size_t most);
std::vector<int> another_parse_ints(std::string_view text);

// Pairs written as (1,2)(-3,4) or (1,2),(-3,4), blanks anywhere, at most `most` of them.
std::vector<std::pair<int, int>> parse_int_pairs(std::string_view text, std::size_t most);

// Fills one or two numbers into a key such as "evolve_money_Q%dS%d".
std::string str_n(std::string_view format, int n);
std::string str_nn(std::string_view format, int first, int second);

// Replaces each match once; the replacements are not searched again.
std::string StringReplace(std::string_view text, std::string_view pattern, std::string_view replacement);

// A random number from `low` to `high`, both included; `low` if `high` is below `low`.
int RandValueBetween(int low, int high);
int DrawInClosedInterval(int min, int max);

// The local date, as YYYYMMDD, of the game day that `seconds` falls on; game days begin at `startHour`.
int GetDayNumber(std::int64_t seconds, int startHour);
// The number that all cards of one hero share: the last three digits of their ids. 0 for monsters.
int GetHeroType(int cardConfigId);
// A card's hero type, or a monster's own id. No two cards of a team may share this number.
int heroOfKind(int cardConfigId);
// The first date written as 2014.03.02 09:05 (local time), in seconds since 1970; -1 without a date.
std::int64_t FormatTime(std::string_view text);
// Writes "signature&purchase-info" of a store receipt to `out`. False if the receipt lacks one of them.
bool MakeReceiptDataSignature(const std::string& receipt, std::string& out);

// Part of the fixed interface, though the game doesn't call them: `StringReplace`, `DrawInClosedInterval`,
// `GetDayNumber`, `MakeReceiptDataSignature`.
