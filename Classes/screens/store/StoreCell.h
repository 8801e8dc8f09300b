// The goods of the store's first three tabs, and the row that shows one of the goods as a banner.
#pragma once

#include <vector>

#include "Classes/ui/ListRow.h"

enum STORE_TYPE {
    STORE_TAVERN = 2,
    STORE_GEM_DRAW = 3,
    STORE_FRIEND_DRAW = 4,
    STORE_GEM_EQUIP_DRAW = 6,
    STORE_GOLD_DRAW = 7,
    STORE_CARD_BAG = 8,
    STORE_POWER = 9,
    STORE_EQUIP_BAG = 11
};
// Returns a tab's goods in order, without those that the player can't buy any more.
std::vector<STORE_TYPE> goodsOfTab(int tab);

class StoreCell : public ListRow {
public:
    StoreCell() : ListRow("shop_tab_item_ccbi", {{"clickCallback", {}}, {"headCallback", {}}}) {}
    void show(STORE_TYPE type);
    void updateTime();  // shows the time until the next free draw, or the free draws left

private:
    void showFree(int seconds, const std::string& text);

    STORE_TYPE m_type = STORE_TAVERN;
    std::string m_price;
};
