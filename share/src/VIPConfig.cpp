// VIP levels and what they bring.
#include "share/include/VIPConfig.h"

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

bool VIPConfig::LoadVIPConfig(const std::string& path) {
    // Everything is read into a fresh object, so a failed load leaves the present tables as they
    // were.
    VIPConfig fresh;
    // Sections are known by their position: the first holds levels and privileges, the second the
    // descriptions. Only the gifts are found by name, in any section after the first.
    int section = 0;
    bool hasGifts = false;
    const auto readLevelOrPrivilege = [&fresh](const XmlRow& row) {
        const std::string key = row.text("key", "");
        // A row that lacks one of these attributes is passed over and doesn't fail the table.
        if (key == "vip_level_info" && row.has("vip_level") && row.has("vip_needexp") &&
            row.has("vip_privilege_id")) {
            const std::vector<int> ids = row.integers("vip_privilege_id");
            fresh.m_levels[row.integer("vip_level")] = {row.integer("vip_needexp"), {ids.begin(), ids.end()}};
        } else if (key == "vip_privilege" && row.has("id") && row.has("vip_level") && row.has("param")) {
            fresh.m_params[row.integer("id")][row.integer("vip_level")] = row.integer("param");
        }
    };
    const auto readGift = [&fresh](const XmlRow& row) {
        S_VipGift gift{row.integer("need_level"), row.integer("need_token"), row.integer("give_gold"),
                       row.text("give_item"),     row.text("give_equip"),    row.text("give_card")};
        fresh.m_gifts[gift.need_level] = std::move(gift);
    };
    const bool loaded = loadRows(path, [&](const XmlRow& row) {
        ++section;
        if (section == 1) {
            row.children(readLevelOrPrivilege);
        } else if (row.name() == "vip_gift") {
            hasGifts = true;
            row.children("gift", readGift);
        }
        if (section == 2)
            row.children([&](const XmlRow& level) {
                // Descriptions carry no level number, so they are numbered from 1 in file order;
                // the first finds an empty map and gets key 1.
                auto& lines = fresh.m_descriptions[static_cast<int>(fresh.m_descriptions.size()) + 1];
                level.children([&lines](const XmlRow& line) { lines.push_back(line.text("key", "")); });
            });
    });
    if (!loaded || section < 2 || fresh.m_levels.empty())
        return false;
    if (!hasGifts)
        engine::logInfo("vip_gift is not configured! ignoring...");
    *this = std::move(fresh);
    return true;
}

// Stops at the first level that costs too much, so the needed experience must rise with the level.
// If levels 1, 2 and 3 need 10, 100 and 300, then 150 gives level 2 and 5 gives 0.
int VIPConfig::GetLevel(int vipExp) const {
    int reached = 0;
    for (const auto& [level, info] : m_levels) {
        if (info.neededExp > vipExp)
            break;
        reached = level;
    }
    return reached;
}

const VIPLevelInfo* VIPConfig::GetLevelInfo(int level) const {
    const auto found = m_levels.find(level);
    return found == m_levels.end() ? nullptr : &found->second;
}

int VIPConfig::GetExpNeed(int level) const {
    const VIPLevelInfo* info = GetLevelInfo(level);
    return info ? info->neededExp : 0;
}

// Looks only at the reached level's own list. Privileges aren't inherited, so each level has to
// list all that it grants.
bool VIPConfig::HasPrivilege(int vipExp, int privilege) const {
    const VIPLevelInfo* info = GetLevelInfo(GetLevel(vipExp));
    return info && info->privileges.contains(privilege);
}

int VIPConfig::GetPrivilegeParam(int privilege, int level) const {
    const auto levels = m_params.find(privilege);
    if (level > 100 || levels == m_params.end())
        return -1;
    // A level without its own value uses the nearest one below. With 5 at level 3 and 10 at level
    // 6, level 4 gives 5 and level 2 gives -1.
    const auto above = levels->second.upper_bound(level);
    return above == levels->second.begin() ? -1 : std::prev(above)->second;
}

const std::vector<std::string>& VIPConfig::GetPrivilegeDescript(int level) const {
    static const std::vector<std::string> none;
    const auto lines = m_descriptions.find(level);
    return lines == m_descriptions.end() ? none : lines->second;
}

// Finds the first level above 0 that lists the privilege. 0 means that no such level does.
int VIPConfig::GetPrivilegeNeedVipLevel(int privilege) const {
    for (const auto& [level, info] : m_levels)
        if (level > 0 && info.privileges.contains(privilege))
            return level;
    return 0;
}

const S_VipGift* VIPConfig::GetVipGift(int level) const {
    const auto gift = m_gifts.find(level);
    return gift == m_gifts.end() ? nullptr : &gift->second;
}

// The privilege itself is tested first, so a stored value counts only if the reached level lists
// the privilege. If it does but no value applies, the result is -1 and not `otherwise`.
int VIPConfig::param(int vipExp, int privilege, int otherwise) const {
    return HasPrivilege(vipExp, privilege) ? GetPrivilegeParam(privilege, GetLevel(vipExp)) : otherwise;
}

int VIPConfig::GetExtraBattles(int vipExp, int battleType) const {
    switch (battleType) {
        case 0:
            return GetVipAddNormalBattleCountLimit(vipExp);
        case 1:
            return GetVipAddEliteBattleCountLimit(vipExp);
        case 2:
            return GetVipActivityFieldExtraTimes(vipExp);
        default:
            return 0;
    }
}

// -1 stands both for an unknown battle type and for a player without the privilege, which keeps
// them apart from a real count of 0.
int VIPConfig::GetFieldResetCount(int vipExp, int battleType) const {
    switch (battleType) {
        case 0:
            return param(vipExp, kVipNormalResets, -1);
        case 1:
            return param(vipExp, kVipEliteResets, -1);
        case 2:
            return param(vipExp, kVipActivityResets, -1);
        default:
            return -1;
    }
}
