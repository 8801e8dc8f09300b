// What a skill material costs.
#include "share/include/MaterialPrice.h"

#include "share/include/TableLoader.h"

// Keeps material prices by item. Loading works on a copy of the current table, so a further file
// adds or replaces prices and a failed one changes nothing; an unknown item costs 0.
bool CMaterialPrice::LoadMaterialPriceConfig(const std::string& path) {
    std::map<int, int> prices = m_prices;
    const bool loaded =
        loadRows(path, [&prices](const XmlRow& row) { prices[row.integer("item")] = row.integer("price"); });
    if (loaded)
        m_prices = std::move(prices);
    return loaded;
}

int CMaterialPrice::GetMaterialPrice(int item) const {
    const auto price = m_prices.find(item);
    return price == m_prices.end() ? 0 : price->second;
}
