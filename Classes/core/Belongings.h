// A snapshot of what the player owns. After an order whose answer was lost, comparing the snapshot with a
// later one shows whether the order has been carried out, and what it brought.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"

struct Belongings {
    Belongings();
    // Whether the belongings have changed since the snapshot. Refilled power and arena swords don't count.
    bool haveChanged() const;

    int gold, gems, honor, power, cardRoom, equipRoom;
    std::map<std::uint32_t, CardData> cards;
    std::map<std::uint32_t, EquipData> equips;
    std::map<std::int32_t, int> items;
};

// What has been added since a snapshot.
struct Gained {
    Gained() = default;
    explicit Gained(const Belongings& before);
    // Returns a toast's text that names one gain: an item if there is one, else gear, a card or a currency.
    // Empty if nothing was gained.
    std::string news() const;

    long long gems = 0, gold = 0, honor = 0;
    std::vector<CardData> cards;
    std::vector<ItemData> items;  // `count`: how many were added
    std::vector<EquipData> equips;
};
