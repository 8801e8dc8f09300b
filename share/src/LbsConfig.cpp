// The battles against the computer that the page of explorers nearby may offer.
#include "share/include/LbsConfig.h"

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

// Keeps a pool of battle ids and draws up to two of them at random. The pool is replaced only if
// the file was read and had at least one row; rows of another kind count for this too, so a load
// can succeed and leave the pool empty.
bool LbsConfig::LoadLbsConfig(const std::string& path) {
    std::vector<int> pool;
    bool hasRows = false;
    const bool loaded = loadRows(path, [&](const XmlRow& row) {
        hasRows = true;
        if (row.text("key", "") == "PVEBattle" && row.has("battle_id"))
            pool.push_back(row.integer("battle_id"));
    });
    if (loaded && hasRows)
        m_pool = std::move(pool);
    return loaded && hasRows;
}

std::vector<int> LbsConfig::GetRandomLBSBID() const {
    std::vector<int> left = m_pool, drawn;
    while (drawn.size() < 2 && !left.empty()) {
        // Each drawn entry is erased from the copy, so no entry is drawn twice and m_pool stays
        // whole. A pool of one gives one battle.
        const auto one = left.begin() + RandValueBetween(0, static_cast<int>(left.size()) - 1);
        drawn.push_back(*one);
        left.erase(one);
    }
    return drawn;
}
