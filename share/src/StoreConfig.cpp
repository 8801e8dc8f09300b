// The store's prices.
#include "share/include/StoreConfig.h"

#include <algorithm>
#include <charconv>

#include "share/include/TableLoader.h"

bool StoreConfig::loadStoreConfig(const std::string& path) {
    std::vector<StoreStruct> rows;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        const auto number = [&row](const char* name) {
            const std::string text = row.text(name, "");
            // Stays 0 if the text is missing, negative, too large or not a number; that brings a
            // warning, but the row is kept. Text after the digits is ignored, so "12x" gives 12.
            std::uint32_t value = 0;
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
            row.check(error == std::errc(), "id, num and price are numbers");
            return value;
        };
        // Skips the rows before the first <store>. From then on, rows of any name are taken.
        if (!rows.empty() || row.name() == "store")
            rows.push_back({number("id"), number("num"), number("price")});
    });
    if (good)
        m_rows = std::move(rows);
    return good;
}

StoreStruct StoreConfig::getStoreById(std::uint32_t id) const {
    const auto row = std::ranges::find(m_rows, id, &StoreStruct::id);
    return row == m_rows.end() ? StoreStruct{} : *row;
}

// Counts from 0 in file order. An index past the end gives a default record, as an unknown id does
// in getStoreById.
StoreStruct StoreConfig::getStoreByIdex(std::uint32_t index) const {
    return index < m_rows.size() ? m_rows[index] : StoreStruct{};
}
