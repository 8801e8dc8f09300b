// What the server draws from, and the draw.
#include "share/include/LotteryConfig.h"

#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Reads lotteries and item pools from tables and draws from them in two steps.
// GetCardOrItemByLottery first picks a pool by the lottery's rates, falling back on its default
// pool, and LotteryFromPool then picks an entry by the pool's rates. Both tables must be loaded
// before a draw, and a missing key comes back as null or -1 and not as an error.
template <class Rows>
auto findIn(const Rows& rows, int key) {
    const auto row = rows.find(key);
    return row == rows.end() ? nullptr : &row->second;
}

// The addition is done in long long, so a large rate can't overflow int before toInt narrows the
// result.
int sum(long long total, int rate) {
    return toInt(total + rate);
}

}  // namespace

bool CLotteryConfig::LoadLotteryConfig(const std::string& datePath, const std::string& poolsPath) {
    return LoadLotteryDate(datePath) && LoadLotteryPools(poolsPath);
}

bool CLotteryConfig::LoadLotteryDate(const std::string& path) {
    std::map<int, S_LotteryData> lotteries;
    const bool loaded = loadRows(path, [&lotteries](const XmlRow& row) {
        // The first row of a type creates its lottery, and later rows of that type add their pools
        // and rates to it.
        S_LotteryData& lottery = lotteries[row.integer("lottery_type")];
        const int rate = row.integer("rate");
        lottery.total = sum(lottery.total, rate);
        lottery.poolRates[row.integer("lottery_pool_id")] = rate;
    });
    if (loaded)
        m_lotteries = std::move(lotteries);
    return loaded;
}

bool CLotteryConfig::LoadLotteryPools(const std::string& path) {
    std::map<int, S_LotteryPools> pools;
    const bool loaded = loadRows(path, [&pools](const XmlRow& row) {
        const int id = row.integer("pools_id"), rate = row.integer("rate");
        S_LotteryPools& pool = pools[id];
        pool.id = id;
        pool.total = sum(pool.total, rate);
        pool.entries.push_back({row.integer("itemtype"), row.integer("itemid"), rate});
    });
    if (loaded)
        m_pools = std::move(pools);
    return loaded;
}

const S_LotteryData* CLotteryConfig::FindLotteryByType(int type) const {
    return findIn(m_lotteries, type);
}

const S_LotteryPools* CLotteryConfig::FindLotteryPoolByID(int id) const {
    return findIn(m_pools, id);
}

const S_LotteryPools* CLotteryConfig::GetDefaultLotteryByType(int type) const {
    if (const S_LotteryData* lottery = FindLotteryByType(type))
        for (const auto& [pool, rate] : lottery->poolRates)
            if (rate == S_LotteryData::kDefaultPool)
                return FindLotteryPoolByID(pool);
    return nullptr;
}

// Takes each rate off the drawn number until it falls below 1. With rates 30 and 70, a draw of 30
// becomes 0 and picks the first pool, while 31 leaves 1 and goes on to the second. The result -1
// sends the caller to the default pool.
int CLotteryConfig::RandomPool(const S_LotteryData& lottery) {
    long long left = RandValueBetween(1, lottery.total);
    for (const auto& [pool, rate] : lottery.poolRates) {
        if (rate == S_LotteryData::kDefaultPool)
            continue;
        left -= rate;
        if (left < 1)
            return pool;
    }
    return -1;
}

// Sets id only when an entry is drawn, so a caller must look at the result first: -1 means a null
// pool, a total of 0 or less, or no entry reached.
int LotteryFromPool(const S_LotteryPools* pool, int& id) {
    if (!pool || pool->total <= 0)
        return -1;
    long long left = RandValueBetween(1, pool->total);
    for (const S_LotteryItem& entry : pool->entries) {
        if (left <= entry.rate) {
            id = entry.itemid;
            return entry.itemtype;
        }
        left -= entry.rate;
    }
    return -1;
}

int CLotteryConfig::GetCardOrItemByLottery(int type, int& id) const {
    const S_LotteryData* lottery = FindLotteryByType(type);
    if (!lottery)
        return -1;
    const int pool = RandomPool(*lottery);
    return LotteryFromPool(pool == -1 ? GetDefaultLotteryByType(type) : FindLotteryPoolByID(pool), id);
}

int S_LotteryPools::firstOf(int itemtype) const {
    for (const S_LotteryItem& entry : entries)
        if (entry.itemtype == itemtype)
            return entry.itemid;
    return 0;
}

// An id of 0 or less counts as not found, so the search goes on to the next pool.
int CLotteryConfig::firstOf(const S_LotteryData& lottery, int itemtype) const {
    for (const auto& [pool, rate] : lottery.poolRates) {
        const S_LotteryPools* found = FindLotteryPoolByID(pool);
        const int id = found ? found->firstOf(itemtype) : 0;
        if (id > 0)
            return id;
    }
    return 0;
}
