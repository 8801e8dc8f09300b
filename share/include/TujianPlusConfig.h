// What each card in the album adds to all cards of its type ("tujian_plus.xml").
#pragma once

#include <compare>
#include <functional>
#include <map>
#include <string>

#include "share/include/TableSet.h"

struct S_TujianPlusKey {
    int quality = 0, cardType = 0;
    auto operator<=>(const S_TujianPlusKey&) const = default;
};

struct S_TujianPlus {
    int life_plus = 0;
    int gongsu_plus = 0;   // attack speed
    int fashang_plus = 0;  // magic attack
};

class TujianPlusConfig : public Table<TujianPlusConfig> {
public:
    bool LoadTujianPlusConfig(const std::string& path);
    const S_TujianPlus* FindTujianPlusConfig(int quality, int cardType) const;
    // Adds a row without a bonus if the table has no such row.
    const S_TujianPlus& GetTujianPlus(int quality, int cardType) { return m_bonuses[{quality, cardType}]; }

private:
    std::map<S_TujianPlusKey, S_TujianPlus> m_bonuses;
};

// Sums the album's bonuses for a type from 1 to 3, over the cards of that type that the player has met.
S_TujianPlus albumBonus(int cardType, const std::function<bool(int cardConfigId)>& hasMet);

// Part of the fixed interface, though the game doesn't call it: `GetTujianPlus`.
