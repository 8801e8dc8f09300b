// The largest stake on a league battle, by level and round ("betData.xml").
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_BetDataConfig {
    int level = 0, round = 0, token = 0;
};

class CBetDataConfig : public Table<CBetDataConfig> {
public:
    bool LoadBetDataConfig(const std::string& path);
    int GetMaxBetToken(int level, int round) const;  // 0 when there is no row

private:
    std::vector<S_BetDataConfig> m_rows;
};
