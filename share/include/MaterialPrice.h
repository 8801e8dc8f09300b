// What a skill material costs in gems when the player buys what he lacks ("material_price.xml").
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

class CMaterialPrice : public Table<CMaterialPrice> {
public:
    bool LoadMaterialPriceConfig(const std::string& path);
    int GetMaterialPrice(int item) const;  // 0 if the table has no price for the item

private:
    std::map<int, int> m_prices;
};
