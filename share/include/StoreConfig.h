// The packs of gems that the store sells, with their prices ("store.xml").
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct StoreStruct {
    std::uint32_t id = 0, num = 0, price = 0;
};

class StoreConfig : public Table<StoreConfig> {
public:
    bool loadStoreConfig(const std::string& path);
    // Both functions return zeros if the row doesn't exist.
    StoreStruct getStoreById(std::uint32_t id) const;
    StoreStruct getStoreByIdex(std::uint32_t index) const;

private:
    std::vector<StoreStruct> m_rows;
};

// Part of the fixed interface, though the game doesn't call them: `getStoreById`, `getStoreByIdex`.
