// Activities that come and go ("Activity.xml"): free power at noon and in the evening, rewards for a single
// recharge and for all gems spent. Also the date at which the event for the first recharge began.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/TableSet.h"

// Free power: the first and the last hour of each of the two daily windows, and the amount.
struct S_ActPower {
    int fir_time_min = 0, fir_time_max = 0, sec_time_min = 0, sec_time_max = 0;
    int add_power_max = 30;
};

// A date as the file has it (2014.03.02 09:05), and in seconds since 1970; 0: the text is no date.
struct ActivityTime {
    std::string text;
    std::int64_t seconds = 0;
};

struct S_DoubleRecharge {
    ActivityTime begin_time;
};

struct ActivityReward {
    int gold = 0, token = 0;
    std::string desc;
    std::map<int, int> cards, equips;  // id: count
    std::vector<ItemData> items;
};

struct S_SingleRecharge : ActivityReward {
    int price = 0, count = 0;
};

struct S_ConsumeToken : ActivityReward {
    int total = 0;
};

struct S_SingleRechargeInfo {
    ActivityTime begin_time, end_time;
    std::map<int, S_SingleRecharge> tiers;  // by price
};

struct S_ConsumeTokenInfo {
    ActivityTime begin_time, end_time;
    std::map<int, S_ConsumeToken> tiers;  // by total
};

class CActivity : public Table<CActivity> {
public:
    bool LoadActivity(const std::string& path);

    const S_ActPower& GetHotSpringConfig() const { return m_hotSpring; }
    const S_DoubleRecharge& GetDoubleRecharge() const { return m_doubleRecharge; }
    std::int64_t GetDoubleRechargeBeginTime() const { return m_doubleRecharge.begin_time.seconds; }
    const S_SingleRechargeInfo& GetSingleRechargeInfo() const { return m_singleRecharge; }
    const S_ConsumeTokenInfo& GetConsumeTokenInfo() const { return m_consumeToken; }

    const S_ConsumeToken* GetConsumeToken(int total) const;             // null without a tier for this total
    const S_SingleRecharge* GetSingleRechargeByPrice(int price) const;  // highest tier up to `price`, or null
    bool IsSingleRechargeActivity(std::int64_t time) const;
    // Seconds until the next window of free power; 0 within a window.
    int GetNextHotSpringTime(std::int64_t now) const;

private:
    S_ActPower m_hotSpring;
    S_DoubleRecharge m_doubleRecharge;
    S_SingleRechargeInfo m_singleRecharge;
    S_ConsumeTokenInfo m_consumeToken;
};

// Part of the fixed interface, though the game doesn't call them: `GetDoubleRecharge`,
// `GetDoubleRechargeBeginTime`, `IsSingleRechargeActivity`.
