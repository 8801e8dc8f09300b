// What the server draws from: each lottery has pools with weights, each pool has cards, equipment and items
// with weights.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/SingleInstance.h"

struct S_LotteryItem {
    static constexpr int kCard = 0, kEquip = 3;

    int itemtype = 0, itemid = 0, rate = 1;
};

struct S_LotteryPools {
    int GetFirstCardId() const { return firstOf(S_LotteryItem::kCard); }
    int GetFirstEquipId() const { return firstOf(S_LotteryItem::kEquip); }
    int firstOf(int itemtype) const;  // 0 if the pool has no such entry

    int id = 0, total = 0;
    std::vector<S_LotteryItem> entries;
};

struct S_LotteryData {
    static constexpr int kDefaultPool = -1;  // a pool with this "rate" is used if no other was drawn

    int total = 0;
    std::map<int, int> poolRates;
};

// Draws one entry by weight. Returns its `itemtype` and sets `id`; returns -1 if there is nothing to draw.
int LotteryFromPool(const S_LotteryPools* pool, int& id);

class CLotteryConfig : public SingleInstance<CLotteryConfig> {
public:
    bool LoadLotteryConfig(const std::string& datePath, const std::string& poolsPath);
    bool LoadLotteryDate(const std::string& path);
    bool LoadLotteryPools(const std::string& path);

    const S_LotteryData* FindLotteryByType(int type) const;
    const S_LotteryPools* FindLotteryPoolByID(int id) const;
    const S_LotteryPools* GetDefaultLotteryByType(int type) const;
    static int RandomPool(const S_LotteryData& lottery);  // draws a pool's id by weight; -1: none was drawn

    // Draws a pool of the lottery, then an entry of that pool; results as in `LotteryFromPool`.
    int GetCardOrItemByLottery(int type, int& id) const;

    int GetFirstCardId(const S_LotteryData& lottery) const { return firstOf(lottery, S_LotteryItem::kCard); }
    int GetFirstEquipId(const S_LotteryData& lottery) const {
        return firstOf(lottery, S_LotteryItem::kEquip);
    }

private:
    int firstOf(const S_LotteryData& lottery, int itemtype) const;

    std::map<int, S_LotteryData> m_lotteries;
    std::map<int, S_LotteryPools> m_pools;
};

// Part of the fixed interface, though the game doesn't call them: `GetFirstCardId`, `GetFirstEquipId`.
