// What a league season pays, and when its rounds are played.
#include "share/include/LeagureRewardConfig.h"

#include "share/include/Numbers.h"
#include "share/include/RewardList.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Keeps the rewards of a league by round, and the hour of each round. Both loaders fill a copy of
// the present map and put it in place only on success, so several files add up, and a later row
// replaces an earlier one for the same round. All gear rewards go through one reader, which builds
// its attribute names from a prefix: "equip_blue" holds the ids and "equip_blue_count" the count.
// Ids of 0 or less are dropped, so the list may be empty although the count is not 0.
LeagueEquipReward readEquip(const XmlRow& row, const std::string& colour) {
    LeagueEquipReward equip;
    equip.count = row.integer((colour + "_count").c_str());
    equip.ids = another_parse_ints(row.text(colour.c_str()));
    std::erase_if(equip.ids, [](int id) { return id <= 0; });
    return equip;
}

}  // namespace

bool CLeagureRewardConfig::LoadLeagureReward(const std::string& path) {
    std::map<int, S_LeagureReward> rewards = m_rewards;
    const bool loaded = loadRows(path, [&rewards](const XmlRow& row) {
        S_LeagureReward reward;
        reward.round = row.integer("round");
        reward.gold = row.integer("gold");
        reward.token = row.integer("token");
        reward.blue = readEquip(row, "equip_blue");
        reward.purple = readEquip(row, "equip_purple");
        reward.orange = readEquip(row, "equip_orange");
        reward.purplePath = readEquip(row, "equip_purple_path");
        reward.orangePath = readEquip(row, "equip_orange_path");
        bool allPairs = true;
        // The flag comes back false if part of the text couldn't be read as pairs; the list alone
        // wouldn't show that.
        reward.items = parseRewards(row.text("item"), &allPairs);
        if (!allPairs)
            row.reject("\"item\" holds something else than pairs of id and count");
        rewards[reward.round] = std::move(reward);
    });
    if (loaded)
        m_rewards = std::move(rewards);
    return loaded;
}

// A round without a row gives null, not an empty reward, so the caller has to check.
const S_LeagureReward* CLeagureRewardConfig::GetLeagureReward(int round) const {
    const auto reward = m_rewards.find(round);
    return reward == m_rewards.end() ? nullptr : &reward->second;
}

bool CLeagureRewardConfig::LoadLeagureTime(const std::string& path) {
    std::map<int, int> hours = m_hours;
    const bool loaded = loadRows(path, [&hours](const XmlRow& row) {
        const int round = row.integer("round");
        if (round < 0 || round > 6)
            row.reject("\"round\" is not from 0 to 6");
        hours[round] = row.integer("hour");
    });
    if (loaded)
        m_hours = std::move(hours);
    return loaded;
}

// Converts the hour to seconds: 20 gives 20 * 3600 = 72000. A round that is not in the table gives
// 0, just as the hour 0 does. The product is formed with 64 bits before toInt converts it.
int CLeagureRewardConfig::GetLeagureTimeByRound(int round) const {
    const auto hour = m_hours.find(round);
    return hour == m_hours.end() ? 0 : toInt(hour->second * 3600LL);
}
