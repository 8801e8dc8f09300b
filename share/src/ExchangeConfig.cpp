// Recipes that turn a set of cards into one card.
#include "share/include/ExchangeConfig.h"

#include <algorithm>

#include "share/include/TableLoader.h"

// Loads the exchange recipes, each with a result card and a list of material cards, and looks them
// up by id. The rows are collected in a local list that replaces m_recipes once the load has
// succeeded, so a failure keeps the old recipes.
bool ExchangeConfig::LoadExchangeConfig(const std::string& path) {
    std::vector<S_ExchangeConfig> recipes;
    const bool loaded = loadRows(path, [&recipes](const XmlRow& row) {
        S_ExchangeConfig recipe;
        recipe.exId = row.integer("ex_id");
        row.children([&recipe](const XmlRow& card) {
            const int type = card.integer("type"), id = card.integer("configid"), count = card.integer("num");
            // Type 1 marks the card received and type 2 a card given up; other types are ignored.
            // A second card of type 1 replaces the first.
            if (type == 1)
                recipe.result = {id, count};
            else if (type == 2)
                recipe.materials.push_back({id, count});
        });
        recipes.push_back(std::move(recipe));
    });
    if (loaded)
        m_recipes = std::move(recipes);
    return loaded;
}

S_ExchangeConfig ExchangeConfig::GetExchangeById(int exId) const {
    // Searching from the back makes the last row win when an id is repeated.
    const auto recipe = std::find_if(m_recipes.rbegin(), m_recipes.rend(),
                                     [exId](const S_ExchangeConfig& one) { return one.exId == exId; });
    return recipe == m_recipes.rend() ? S_ExchangeConfig() : *recipe;
}

// Counts the kinds of material, not the cards: one entry with a num of 5 counts as 1. An unknown
// id gives -1.
int ExchangeConfig::GetMatiralsNum(int exId) const {
    const auto recipe = std::find_if(m_recipes.begin(), m_recipes.end(),
                                     [exId](const S_ExchangeConfig& one) { return one.exId == exId; });
    return recipe == m_recipes.end() ? -1 : static_cast<int>(recipe->materials.size());
}
