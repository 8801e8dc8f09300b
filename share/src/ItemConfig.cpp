// Kinds of items.
#include "share/include/ItemConfig.h"

#include "share/include/TableLoader.h"

// Keeps the kinds of items in a map by id and answers look-ups from it. A load works on a copy of
// the present rows, so another file adds to them and replaces those with the same id; if it fails
// or has no "item" element, nothing changes. The text getters share one look-up and give an empty
// text for an unknown id.
bool CItemConfig::LoadItemConfig(const std::string& path) {
    auto rows = m_rows;
    bool begun = false;  // elements before the first "item" are skipped
    const bool loaded = loadRows(path, [&](const XmlRow& row) {
        // Once the first "item" was seen, each later element is read as an item, whatever its
        // name.
        begun = begun || row.name() == "item";
        if (!begun)
            return;
        S_ItemConfig item;
        item.priceToken = row.integer("price_token", 0);
        item.type = row.integer("type");
        item.id = row.integer("id");
        // Asked only after type and id are set. For a card piece the four texts are not read and
        // stay empty.
        if (!item.isCardPiece()) {
            item.icon = row.text("icon");
            item.name = row.text("name");
            item.source = row.text("source");
            item.description = row.text("description");
        }
        rows[item.id] = std::move(item);
    });
    if (!loaded || !begun)
        return false;
    m_rows = std::move(rows);
    return true;
}

// The pointer is valid until the next successful load, which replaces the map.
const S_ItemConfig* CItemConfig::FindItemConfigByID(int id) const {
    const auto row = m_rows.find(id);
    return row == m_rows.end() ? nullptr : &row->second;
}

std::string CItemConfig::GetItemIconByID(int id) const {
    const S_ItemConfig* row = FindItemConfigByID(id);
    return row ? row->icon : "";
}

std::string CItemConfig::GetItemNameById(int id) const {
    const S_ItemConfig* row = FindItemConfigByID(id);
    return row ? row->name : "";
}

std::string CItemConfig::GetItemDescriptionStringByID(int id) const {
    const S_ItemConfig* row = FindItemConfigByID(id);
    return row ? row->description : "";
}

std::string CItemConfig::GetItemSourceStringByID(int id) const {
    const S_ItemConfig* row = FindItemConfigByID(id);
    return row ? row->source : "";
}
