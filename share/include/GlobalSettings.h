// Groups of settings, which the global table ("global.xml") fills from its keys when it loads.
#pragma once

#include <algorithm>
#include <array>
#include <set>
#include <vector>

// The highest level in the global table's arrays that are indexed by level.
inline constexpr int kHighestTableLevel = 120;

// The price of the next purchase after `purchases` earlier ones. After the end of the list, each purchase
// costs the last price. Returns 0 for an empty list.
inline int priceAfter(const std::vector<int>& prices, int purchases) {
    if (prices.empty())
        return 0;
    return prices[std::min(static_cast<std::size_t>(std::max(0, purchases)), prices.size() - 1)];
}

// How players enlarge their card bag.
struct S_VIPBagConfig {
    int addSize = 0;             // places that one expansion adds
    std::vector<int> expendRmb;  // gems for the next expansion, by the number of earlier ones
    int maxSize = 0;
};

// How power is bought, and how it recovers.
struct S_PowerConfig {
    int maxBuyCount = 0;
    int addTime = 0;  // seconds until one point has recovered
    int add = 0;
    int max = 0;
    std::vector<int> expendRmb;  // gems for the next purchase, by the number of earlier ones
};

struct S_RewardToken {
    bool open = false;
    int give = 0;
    int maxCount = 0;
    int days = 0;
};

struct S_BattleGlobalConfig {
    double bossAttackScale = 1.5;
    double bossLifeScale = 3.0;
    std::set<unsigned> preReleaseBuffs;
};

struct S_ABCFormula {
    double a = 0;
    double b = 0;
    double c = 0;
};

// What one point of strength, agile or wisdom is worth in battle.
struct PowAgiWisFormula {
    double powerToAttack = 0;
    double powerToLifeRecover = 0;
    double powerToLife = 0;
    double agileToAttack = 0;
    double agileToDefend = 0;
    double agileToAttackSpeed = 0;
    double wisdomToAttack = 0;
    double wisdomToMagicAttack = 0;
    double wisdomToMagicDefend = 0;
};

struct S_BaseAndLevel {
    double base = 0;
    double level = 0;
};

// What skills, gear (`item`) and attributes add to the fighting power. Skills and gear: by quality, 1 to 6.
struct S_BattlePowerConfig {
    std::array<S_BaseAndLevel, 7> skill;
    std::array<S_BaseAndLevel, 7> item;
    double strength = 0;
    double agile = 0;
    double wisdom = 0;
};

struct S_MyPoolChangeNeed {
    int first = 0;
    int second = 0;
    bool operator==(const S_MyPoolChangeNeed&) const = default;
};

// Settings of the lottery, training, gifts and the arena.
struct S_LotteryLevel {
    int friendLevel = 0;
    int friendTenLevel = 0;
    int rmbLevel = 0;
    int rmbTenLevel = 0;
    int equipLevel = 0;
    int equipTenLevel = 0;
    int equipPurpleLevel = 0;
    int defaultPoolId = 0;
    int needToken = 0;
    int trainLifeItem = 0;
    int trainAttackItem = 0;
    int trainMagicAttackItem = 0;
    int minTrainLevel = 0;
    int receiveGiftTimes = 0;
    int giveGiftTimes = 0;
    double pvpLifeScale = 1.0;
    double pvpHurtScale = 1.0;
    int pvpTeamOpenLevel = 40;
    std::set<int> notLotteryCard;
    std::vector<S_MyPoolChangeNeed> changeNeeds;

    // Returns the last entry for an index beyond the list, and zeros if the list is empty.
    S_MyPoolChangeNeed get_change_lottery_need(unsigned index) const;
};

struct S_FriendConfigs {
    int maxGivePowerTimes = 0;
    int maxReceivePowerTimes = 0;
    int givePowerCount = 0;
    int givePowerAwardToken = 0;
    int givePowerAwardFriendPoint = 0;
};

struct S_PoolLevelConfig {
    int minLevel = 0;
    int maxLevel = 0;
};

// Settings of the helpers in battle: pools of strangers by level, and the friend points for their help.
struct S_FriendPushConfig {
    std::vector<S_PoolLevelConfig> pools;
    std::array<int, kHighestTableLevel + 1> levelToPool{};
    std::array<int, kHighestTableLevel + 1> belongsToPool{};  // players' pool ids by level; 0: none
    int poolMaxLoginTime = 0;
    int poolRefreshTime = 0;
    int pushNum = 0;
    int cachePlayerHours = 0;
    int friendPointAwardWithRandomFriend = 0;
    int friendPointAwardWhenAssist = 0;
    int friendPointMultiplyWithFriend = 0;
    int friendPointMultiplyTimesOneDay = 0;
    int friendUsingCdInHour = 0;

    static int PoolIndexToId(int index) { return index + 1; }
    void BuildPlayerBelongToPool();
};

struct S_OfflineReward {
    int maxPowerBuyTimes = 0;
    int giveTimesPerDay = 0;
    int perBuyToken = 999;
};
