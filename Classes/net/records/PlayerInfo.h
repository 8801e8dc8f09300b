// The player's profile and his item counts: parts of many messages.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"

// The whole profile; `PlayerBasicAttributesUpdate` holds a part of it.
struct MyPlayerInfo : Record<MyPlayerInfo> {
    std::int32_t playerId = 0;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t gold = 0;
    std::int32_t gems = 0;
    std::int32_t power = 0;
    std::string name;
    std::int32_t cardBagSize = 0;
    std::int32_t friendPoints = 0;
    std::int32_t powerTimeBase = 0;
    std::int32_t serverTime = 0;
    std::int32_t pvpScore = 0;
    std::int32_t pvpRank = 0;  // counted from 0
    std::int32_t extra = 0;
    std::int32_t vipExp = 0;
    std::int32_t equipBagSize = 0;
    std::int32_t honor = 0;
    // The order of this call is what `io` sees, so a new member has to be added here as well as
    // above; one that is only declared would silently keep its default.
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.level, record.exp, record.gold, record.gems, record.power,
                  record.name, record.cardBagSize, record.friendPoints, record.powerTimeBase,
                  record.serverTime, record.pvpScore, record.pvpRank, record.extra, record.vipExp,
                  record.equipBagSize, record.honor);
    }
};

// The part of the profile that battles and gifts change.
struct PlayerBasicAttributesUpdate : Record<PlayerBasicAttributesUpdate> {
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t gold = 0;
    std::int32_t gems = 0;
    std::int32_t power = 0;
    std::int32_t cardBagSize = 0;
    // Stands before `friendPoints` here, but after `pvpRank` in `MyPlayerInfo`. Copy between the
    // two records by name, not by position.
    std::int32_t extra = 0;
    std::int32_t friendPoints = 0;
    std::int32_t powerTimeBase = 0;
    std::int32_t serverTime = 0;
    std::int32_t pvpScore = 0;
    std::int32_t pvpRank = 0;
    // Passes 12 of the profile's 17 values. `playerId`, `name`, `vipExp`, `equipBagSize` and
    // `honor` are not among them, so this record can't refresh those.
    static bool fields(auto& io, auto& record) {
        return io(record.level, record.exp, record.gold, record.gems, record.power, record.cardBagSize,
                  record.extra, record.friendPoints, record.powerTimeBase, record.serverTime, record.pvpScore,
                  record.pvpRank);
    }
};

// New counts of the items that changed.
struct ItemCountUpdate : Record<ItemCountUpdate> {
    // The counts replace the old ones and are not added to them: with 5 pieces held, a count of 3
    // leaves 3.
    std::vector<ItemData> items;
    static bool fields(auto& io, auto& record) { return io(record.items); }
};
