// Recipes that turn a set of cards into one card ("exchange.xml").
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_ExchangeResult {
    int configId = 0, num = 0;
};

struct S_ExchangeMatiral {
    int configId = 0, num = 0;
};

struct S_ExchangeConfig {
    int exId = 0;
    S_ExchangeResult result;
    std::vector<S_ExchangeMatiral> materials;
};

class ExchangeConfig : public Table<ExchangeConfig> {
public:
    bool LoadExchangeConfig(const std::string& path);

    // Returns the file's last recipe with that id, or a recipe with id 0 if there is none.
    S_ExchangeConfig GetExchangeById(int exId) const;
    int GetMatiralsNum(int exId) const;  // -1 for an unknown id
    S_ExchangeResult GetResultCardConfId(int exId) const { return GetExchangeById(exId).result; }

private:
    std::vector<S_ExchangeConfig> m_recipes;
};

// Part of the fixed interface, though the game doesn't call it: `GetResultCardConfId`.
