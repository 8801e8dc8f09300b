// What the player owns at one moment. Beside a later one it tells what has come, and whether anything has
// changed: so he hears what became of an order whose answer is lost.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"

struct Belongings {
    Belongings();  // what he owns now
    // Whether anything has come, gone or grown since. Power grows by itself: only its loss counts.
    bool haveChanged() const;

    int gold, gems, honor, power, cardRoom, equipRoom;
    std::map<std::uint32_t, CardData> cards;
    std::map<std::uint32_t, EquipData> equips;
    std::map<std::int32_t, int> items;
};

// What has come.
struct Gained {
    Gained() = default;
    explicit Gained(const Belongings& before);
    // The last kind of it, as every gift is told; empty when nothing has come.
    std::string news() const;

    long long gems = 0, gold = 0, honor = 0;
    std::vector<CardData> cards;
    std::vector<ItemData> items;  // how many more there are
    std::vector<EquipData> equips;
};
