// VIP levels, their privileges, descriptions and gifts ("vip.xml"). Everything follows from the player's VIP
// experience.
#pragma once

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

enum EVIPPrevilege {
    kVipExpFactor = 1,
    kVipEliteBattles = 2,
    kVipNormalBattles = 3,
    kVipBuyPower = 4,
    kVipAutoBattle = 5,
    kVipBattleSpeed = 6,
    kVipActivityResets = 7,
    kVipNormalResets = 8,
    kVipEliteResets = 9,
    kVipActivityTimes = 12,
};

struct VIPLevelInfo {
    int neededExp = 0;
    std::set<int> privileges;
};

struct S_VipGift {
    int need_level = 0, need_token = 0, give_gold = 0;
    std::string give_item, give_equip, give_card;
};

class VIPConfig : public Table<VIPConfig> {
public:
    bool LoadVIPConfig(const std::string& path);

    int GetLevel(int vipExp) const;
    int GetExpNeed(int level) const;
    const VIPLevelInfo* GetLevelInfo(int level) const;  // null if there is no such level
    bool HasPrivilege(int vipExp, int privilege) const;
    // The privilege's value at `level`: that of the next lower level with a row, if `level` has none. -1 if
    // there is no such row, or above level 100.
    int GetPrivilegeParam(int privilege, int level) const;
    const std::vector<std::string>& GetPrivilegeDescript(int level) const;
    int GetMaxVipLevel() const { return m_levels.empty() ? 0 : m_levels.rbegin()->first; }
    int GetPrivilegeNeedVipLevel(int privilege) const;  // 0 if no level above 0 has the privilege
    const S_VipGift* GetVipGift(int level) const;

    // Extra purchases of power a day, and extra battles a day at each stage; 0 without the privilege.
    int GetVipAddBuyPowerCount(int vipExp) const { return param(vipExp, kVipBuyPower, 0); }
    int GetVipAddNormalBattleCountLimit(int vipExp) const { return param(vipExp, kVipNormalBattles, 0); }
    int GetVipAddEliteBattleCountLimit(int vipExp) const { return param(vipExp, kVipEliteBattles, 0); }
    int GetVipActivityFieldExtraTimes(int vipExp) const { return param(vipExp, kVipActivityTimes, 0); }
    // Extra battles a day at each stage, by battle type (0 normal, 1 elite, 2 activity).
    int GetExtraBattles(int vipExp, int battleType) const;
    float GetVipGiveExpTime(int vipExp) const {
        return static_cast<float>(param(vipExp, kVipExpFactor, 100)) / 100;
    }
    // What feeding gives a hero: `experience` times the VIP level's factor, but at least `experience`.
    int RaiseExperience(int vipExp, int experience) const {
        const double factor = std::max(1.0f, GetVipGiveExpTime(vipExp));
        return static_cast<int>(std::lround(experience * factor));
    }
    // How often a day a stage's fights can be reset, by battle type as in `GetExtraBattles`; -1: never.
    int GetFieldResetCount(int vipExp, int battleType) const;

private:
    int param(int vipExp, int privilege, int otherwise) const;

    std::map<int, VIPLevelInfo> m_levels;
    std::map<int, std::map<int, int>> m_params;  // values by privilege and level
    std::map<int, std::vector<std::string>> m_descriptions;
    std::map<int, S_VipGift> m_gifts;
};
