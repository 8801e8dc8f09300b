// What it takes to make a piece of equipment.
#include "share/include/EquipComposeConfig.h"

#include "engine/base/text_format.h"
#include "share/include/TableLoader.h"

// Loads the recipes for composing equipment, up to six materials each, and answers which materials
// a recipe needs. Ids below 10000 are also listed as composable and the others as blueprints. The
// material getters filter a recipe by kind through materials(), which gives an empty list unless
// EquipType returns 2 for the id, while GetComposeByID and GetMatiralsNum work for any loaded
// recipe. A failed load leaves the old recipes.
bool EquipComposeConfig::LoadConfig(const std::string& path) {
    EquipComposeConfig fresh;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        const int composeId = row.integer("compose_id");
        S_ComposeEquipOne recipe;
        for (int slot = 1; slot <= 6; ++slot) {
            // Builds the attribute name for a slot, such as component3_amount for slot 3.
            const auto attribute = [slot](std::string_view name) {
                return engine::formatText("component%d_%s", slot, name);
            };
            const int amount = row.integer(attribute("amount").c_str());
            // A slot with an amount below 1 counts as unused, and its id and type aren't read.
            if (amount >= 1)
                recipe.units.push_back(
                    {row.integer(attribute("id").c_str()), row.integer(attribute("type").c_str()), amount});
        }
        // Tested before the recipe is stored, so an id that occurs twice is listed once, while the
        // later recipe replaces the earlier one.
        if (!fresh.m_recipes.contains(composeId))
            (composeId < 10000 ? fresh.m_composableIds : fresh.m_bluePrintIds).push_back(composeId);
        fresh.m_recipes[composeId] = std::move(recipe);
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

const S_ComposeEquipOne* EquipComposeConfig::GetComposeByID(int composeId) const {
    const auto recipe = m_recipes.find(composeId);
    return recipe == m_recipes.end() ? nullptr : &recipe->second;
}

// Adds up the amounts, not the slots: 2 of one material and 3 of another give 5. An unknown id
// gives 0.
int EquipComposeConfig::GetMatiralsNum(int composeId) const {
    int count = 0;
    if (const S_ComposeEquipOne* recipe = GetComposeByID(composeId))
        for (const S_ComposeEquipUnit& unit : recipe->units)
            count += unit.count;
    return count;
}

std::vector<S_ComposeEquipUnit> EquipComposeConfig::materials(int composeId, int type) const {
    std::vector<S_ComposeEquipUnit> found;
    const S_ComposeEquipOne* recipe = EquipType(composeId) == 2 ? GetComposeByID(composeId) : nullptr;
    if (recipe)
        for (const S_ComposeEquipUnit& unit : recipe->units)
            if (unit.type == type)
                found.push_back(unit);
    return found;
}

// Slot order decides if a recipe has several blueprints: the first one is returned, and a default
// unit if there is none.
S_ComposeEquipUnit EquipComposeConfig::GetMatiralBluePrint(int composeId) const {
    const auto found = materials(composeId, S_ComposeEquipUnit::kBluePrint);
    return found.empty() ? S_ComposeEquipUnit() : found.front();
}

S_ComposeEquipUnit EquipComposeConfig::GetMatiralItemID(int composeId) const {
    const auto found = materials(composeId, S_ComposeEquipUnit::kItem);
    return found.empty() ? S_ComposeEquipUnit() : found.front();
}

std::vector<S_ComposeEquipUnit> EquipComposeConfig::GetMatiralEquip(int composeId) const {
    return materials(composeId, S_ComposeEquipUnit::kEquip);
}
