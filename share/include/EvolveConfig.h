// What a card has to consume to evolve, by its quality and star; read from the global table's
// "evolve_need_Q%dS%d" keys.
#pragma once

#include <map>
#include <utility>
#include <vector>

#include "share/include/TableSet.h"

// Cards to consume. `GetEvolveCardConfigID` derives `config_id` from the evolving hero. Star or level 0: any.
struct CardLimited {
    int config_id = 0;
    int quality = 0;
    int star = 0;
    int level = 0;  // the lowest level accepted
    int count = 0;
    bool operator==(const CardLimited&) const = default;
};

struct ItemLimited {
    int config_id = 0;
    int count = 0;
    bool operator==(const ItemLimited&) const = default;
};

class EvolveConfig : public Table<EvolveConfig> {
public:
    // Reads the global table, which must be loaded already.
    bool LoadConfig();
    const std::vector<CardLimited>& FindCardLimitedFor(int quality, int star) const;
    const std::vector<ItemLimited>& FindItemLimitedFor(int quality, int star) const;

private:
    struct Needs {
        std::vector<CardLimited> cards;
        std::vector<ItemLimited> items;
    };
    const Needs& find(int quality, int star) const;

    std::map<std::pair<int, int>, Needs> m_needs;  // by quality and star
};
