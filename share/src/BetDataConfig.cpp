// The bet table.
#include "share/include/BetDataConfig.h"

#include <algorithm>

#include "share/include/TableLoader.h"

bool CBetDataConfig::LoadBetDataConfig(const std::string& path) {
    std::vector<S_BetDataConfig> rows;
    if (!loadRows(path, [&](const XmlRow& row) {
            rows.push_back({row.integer("level"), row.integer("round"), row.integer("token")});
        }))
        return false;
    m_rows = std::move(rows);
    return true;
}

int CBetDataConfig::GetMaxBetToken(int level, int round) const {
    const auto row = std::ranges::find_if(
        m_rows, [&](const S_BetDataConfig& one) { return one.level == level && one.round == round; });
    return row == m_rows.end() ? 0 : row->token;
}
