// What it takes to make equipment and its blueprints ("compose.xml"). Recipes with ids below 10000 make
// equipment, the others blueprints.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_ComposeEquipUnit {
    enum Type { kBluePrint = 1, kEquip = 2, kItem = 3 };

    int id = 0;  // of a kind of equipment; for `kItem`, of an item
    int type = 0;
    int count = 0;
};

struct S_ComposeEquipOne {
    std::vector<S_ComposeEquipUnit> units;
};

class EquipComposeConfig : public Table<EquipComposeConfig> {
public:
    bool LoadConfig(const std::string& path);

    static int EquipType(int composeId) { return composeId >= 1 && composeId <= 9999 ? 2 : 1; }
    const S_ComposeEquipOne* GetComposeByID(int composeId) const;  // null when absent
    int GetMatiralsNum(int composeId) const;                       // the number of all components

    // Ids in file order, each once.
    const std::vector<int>& getComposableAllId() const { return m_composableIds; }
    const std::vector<int>& getBluePrintAllId() const { return m_bluePrintIds; }

    // For a server. Empty for recipes that make blueprints.
    S_ComposeEquipUnit GetMatiralBluePrint(int composeId) const;
    S_ComposeEquipUnit GetMatiralItemID(int composeId) const;
    std::vector<S_ComposeEquipUnit> GetMatiralEquip(int composeId) const;

private:
    std::vector<S_ComposeEquipUnit> materials(int composeId, int type) const;

    std::map<int, S_ComposeEquipOne> m_recipes;
    std::vector<int> m_composableIds, m_bluePrintIds;
};

// Part of the fixed interface, though the game doesn't call them: `GetMatiralBluePrint`, `GetMatiralItemID`,
// `GetMatiralEquip`.
