// Weighted drops.
#include "share/include/DropConfig.h"

#include <cstdint>

#include "engine/base/log.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Groups the rows of the drop table by drop id and picks at most one drop from a group by weighted
// chance. Rates are parts of 10,000, and whatever a group's rates leave over is the chance of
// getting nothing. A group whose rates add up to more is logged but still loaded.
constexpr int kWhole = 10'000;

}  // namespace

bool CDropConfig::LoadDropConfig(const std::string& path) {
    std::unordered_map<int, std::vector<stDropConfig>> lists;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        const stDropConfig drop{row.integer("drop_id"), row.integer("drop_type"), row.integer("drop_item"),
                                row.integer("drop_num"), row.integer("drop_rate")};
        lists[drop.drop_id].push_back(drop);
    });
    if (!good)
        return false;
    for (const auto& [id, list] : lists) {
        std::int64_t sum = 0;
        for (const stDropConfig& drop : list)
            if ((sum += drop.drop_rate) > kWhole)
                engine::logWarning("DropConfig error,rate is out of %d, Dropid = %d", kWhole, id);
    }
    m_lists = std::move(lists);
    return true;
}

void CDropConfig::GetDropInfoByID(int dropId, std::vector<stDropData>& drops) const {
    const auto list = m_lists.find(dropId);
    if (list == m_lists.end())
        return;
    // With rates 3000 and 5000, a draw of 4000 passes the first drop, becomes 1000 and takes the
    // second. A draw of 9000 ends at 1000 after both, so nothing is added.
    std::int64_t drawn = RandValueBetween(0, kWhole);
    for (const stDropConfig& drop : list->second) {
        if (drop.drop_rate >= drawn) {
            drops.push_back({drop.drop_item, drop.drop_type, drop.drop_num});
            return;
        }
        drawn -= drop.drop_rate;
    }
}
