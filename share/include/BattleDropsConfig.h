// What a beaten card drops, by kind of field, level, and boss or not. Only the game server uses this table.
#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

// Rates are in ten-thousandths.
struct S_CardItemDrop {
    int id = 0, rate = 0;
};

struct S_CardDrop {
    std::vector<S_CardItemDrop> items;
    int item_count = 0;
    std::vector<S_CardItemDrop> equips;
    int card_rate = 0, patch_rate = 0, gold_rate = 0, gold_count = 0, sward_rate = 0, sward_count = 0;

    // Draws an id from the list; 0: nothing is dropped.
    static int GetDropped(const std::vector<S_CardItemDrop>& list);
    int GetDroppedItem() const { return GetDropped(items); }
    int GetDroppedEquip() const { return GetDropped(equips); }
};

inline std::uint64_t ToCardDropKey(std::uint32_t fieldType, std::uint32_t level, bool isBoss) {
    return (std::uint64_t{fieldType} << 32) | level | (isBoss ? 0x80000000u : 0u);
}

class BattleDropsConfig {
public:
    bool LoadBattleDropsConfig(const std::string& path);
    // Returns null if there is no row.
    const S_CardDrop* FindCardDrop(std::uint32_t fieldType, std::uint32_t level, bool isBoss) const;

private:
    std::unordered_map<std::uint64_t, S_CardDrop> m_drops;
};
