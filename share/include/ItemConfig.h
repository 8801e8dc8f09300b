// Kinds of items ("item.xml").
#pragma once

#include <string>
#include <unordered_map>

#include "share/include/TableSet.h"

struct S_ItemConfig {
    static constexpr int kPiece = 2, kAnyPiece = 40;

    int type = 0;
    int id = 0;
    int priceToken = 0;
    std::string icon, name, source, description;
    // True for a fragment of a certain hero, which is shown with his texts; false for all other items.
    bool isCardPiece() const { return type == kPiece && id != kAnyPiece; }
};

class CItemConfig : public Table<CItemConfig> {
public:
    // Adds the file's items to the table. A new item replaces an old item with the same id.
    bool LoadItemConfig(const std::string& path);
    const S_ItemConfig* FindItemConfigByID(int id) const;
    const std::unordered_map<int, S_ItemConfig>& GetAllItemConfig() const { return m_rows; }
    std::string GetItemIconByID(int id) const;
    std::string GetItemNameById(int id) const;
    std::string GetItemDescriptionStringByID(int id) const;
    std::string GetItemSourceStringByID(int id) const;

private:
    std::unordered_map<int, S_ItemConfig> m_rows;
};

// Part of the fixed interface, though the game doesn't call them: `GetItemDescriptionStringByID`,
// `GetItemSourceStringByID`.
