// Attributes of battle cards.
#include "share/include/BattleCardConfig.h"

#include "share/include/TableLoader.h"

// Keeps the attributes of battle cards under a key built from type and level; loading fills a
// copy, so a failed file changes nothing and a good one overwrites only the cards it lists.
bool BattleCardConfig::LoadBattleCardConfig(const std::string& path) {
    auto cards = m_cards;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        cards[BuildKey(row.integer("type"), row.integer("level"))] = readCardAttribute(row);
    });
    if (good)
        m_cards = std::move(cards);
    return good;
}

const S_CardAttribute* BattleCardConfig::FindBattleCardConfig(int type, int level) const {
    const auto card = m_cards.find(BuildKey(type, level));
    return card == m_cards.end() ? nullptr : &card->second;
}
