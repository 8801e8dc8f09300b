// Events that run for a limited time.
#include "share/include/Activity.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "share/include/RewardList.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Reads the events that run for a limited time and answers questions about them. LoadActivity
// fills a copy and replaces the live object only when loading succeeds, so a failed load leaves
// the earlier data in place. Because the copy starts from the current state, a section that the
// file lacks keeps its old values, and old tiers stay unless a new one has the same key. The tiers
// are keyed by price or by total: one look-up wants the exact key, the other takes the nearest
// tier at or below it.
ActivityTime readTime(const XmlRow& row, const char* attribute) {
    ActivityTime time{row.text(attribute)};
    time.seconds = std::max<std::int64_t>(FormatTime(time.text), 0);
    row.check(time.seconds > 0, "an activity's times are written as 2014.03.02 09:05");
    return time;
}

// Counts are not added up: if an id occurs twice, the later reward's count replaces the earlier
// one.
std::map<int, int> byId(const std::vector<ItemData>& rewards) {
    std::map<int, int> counts;
    for (const ItemData& reward : rewards)
        counts[reward.itemId] = reward.count;
    return counts;
}

ActivityReward readReward(const XmlRow& row) {
    return {row.integer("gold"),
            row.integer("token"),
            row.text("desc"),
            byId(parseRewards(row.text("card"))),
            byId(parseRewards(row.text("equip"))),
            parseRewards(row.text("item"))};
}

// Visits a section's rows, beginning with the first row that is named `first`.
void visitTiers(const XmlRow& section, std::string_view first,
                const std::function<void(const XmlRow&)>& visit) {
    // Rows before the first one with the wanted name are skipped. After it every row counts as a
    // tier, whatever its name.
    bool begun = false;
    section.children([&](const XmlRow& row) {
        begun = begun || row.name() == first;
        if (begun)
            visit(row);
    });
}

}  // namespace

bool CActivity::LoadActivity(const std::string& path) {
    CActivity fresh = *this;
    const bool loaded = loadRoot(path, [&fresh](const XmlRow& root) {
        root.child("power", [&](const XmlRow& power) {
            power.child("act_power", [&](const XmlRow& row) {
                fresh.m_hotSpring = {row.integer("fir_time_min"), row.integer("fir_time_max"),
                                     row.integer("sec_time_min"), row.integer("sec_time_max"),
                                     row.integer("add_power_max")};
            });
        });
        root.child("first_recharge", [&](const XmlRow& section) {
            section.child("frecharge", [&](const XmlRow& row) {
                fresh.m_doubleRecharge.begin_time = readTime(row, "begin_time");
            });
        });
        root.child("recharge_single", [&](const XmlRow& section) {
            S_SingleRechargeInfo& info = fresh.m_singleRecharge;
            info.begin_time = readTime(section, "begin_time");
            info.end_time = readTime(section, "end_time");
            visitTiers(section, "sinrecharge", [&info](const XmlRow& row) {
                const int price = row.integer("price");
                info.tiers[price] = {readReward(row), price, row.integer("count")};
            });
        });
        root.child("act_consume", [&](const XmlRow& section) {
            S_ConsumeTokenInfo& info = fresh.m_consumeToken;
            info.begin_time = readTime(section, "begin_time");
            info.end_time = readTime(section, "end_time");
            visitTiers(section, "consume", [&info](const XmlRow& row) {
                const int total = row.integer("total");
                info.tiers[total] = {readReward(row), total};
            });
        });
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

const S_ConsumeToken* CActivity::GetConsumeToken(int total) const {
    const auto tier = m_consumeToken.tiers.find(total);
    return tier == m_consumeToken.tiers.end() ? nullptr : &tier->second;
}

const S_SingleRecharge* CActivity::GetSingleRechargeByPrice(int price) const {
    // upper_bound finds the first tier dearer than the price, so the one before it is the highest
    // tier that the price reaches. With tiers 6, 30 and 98, a price of 50 gives tier 30, and a
    // price of 5 gives null, as does an empty table.
    const auto above = m_singleRecharge.tiers.upper_bound(price);
    return above == m_singleRecharge.tiers.begin() ? nullptr : &std::prev(above)->second;
}

bool CActivity::IsSingleRechargeActivity(std::int64_t time) const {
    return m_singleRecharge.begin_time.seconds <= time && time <= m_singleRecharge.end_time.seconds;
}

int CActivity::GetNextHotSpringTime(std::int64_t now) const {
    const S_ActPower& open = m_hotSpring;
    const int hour = engine::localTime(now).tm_hour;
    const auto secondsUntil = [now](int opening, int daysLater = 0) {
        return static_cast<int>(engine::atHour(now, opening, daysLater) - now);
    };
    // Only whole hours are compared, and the closing hour is included: a period from 12 to 14
    // lasts until 14:59.
    if ((hour >= open.fir_time_min && hour <= open.fir_time_max) ||
        (hour >= open.sec_time_min && hour <= open.sec_time_max))
        return 0;
    // From here on the hour lies outside both periods, and the tests rely on the first period
    // coming before the second. With periods 12 to 14 and 18 to 20, 16:30 gives 5400 seconds until
    // 18:00, while 21:00 passes both tests and waits for 12:00 on the next day.
    if (hour < open.fir_time_min)
        return secondsUntil(open.fir_time_min);
    if (hour < open.sec_time_min)
        return secondsUntil(open.sec_time_min);
    return secondsUntil(open.fir_time_min, 1);
}
