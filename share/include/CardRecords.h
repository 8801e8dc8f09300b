// What a player owns, as the server sends it: items, and cards and equipment with their skills.
#pragma once

#include <cstdint>
#include <vector>

#include "share/include/Record.h"

struct SkillData : Record<SkillData> {
    std::uint32_t skillId = 0;
    std::uint32_t skillLevel = 0;
    static bool fields(auto& io, auto& record) { return io(record.skillId, record.skillLevel); }
};

struct CardData : Record<CardData> {
    std::uint32_t id = 0;        // this very card
    std::uint32_t configId = 0;  // its kind in the card table
    std::uint32_t life = 0;
    std::uint32_t exp = 0;
    std::uint32_t quality = 0;
    std::uint32_t star = 0;
    std::uint32_t level = 0;
    std::vector<SkillData> skills;
    std::uint32_t trainLevel1 = 0;  // raises life
    std::uint32_t trainLevel2 = 0;  // raises attack
    std::uint32_t trainLevel3 = 0;  // raises magic attack
    static bool fields(auto& io, auto& record) {
        return io(record.id, record.configId, record.life, record.exp, record.quality, record.star,
                  record.level, record.skills, record.trainLevel1, record.trainLevel2, record.trainLevel3);
    }
};

struct EquipData : Record<EquipData> {
    std::uint32_t id = 0;
    std::uint32_t configId = 0;
    std::uint32_t exp = 0;
    std::int32_t wearer = -1;
    std::int32_t slot = -1;
    std::vector<SkillData> skills;
    static bool fields(auto& io, auto& record) {
        return io(record.id, record.configId, record.exp, record.wearer, record.slot, record.skills);
    }
};

struct ItemData : Record<ItemData> {
    std::int32_t itemId = 0;
    std::int32_t count = 0;
    static bool fields(auto& io, auto& record) { return io(record.itemId, record.count); }
};
