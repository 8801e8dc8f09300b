// The battles against the computer as the server knows them ("battle.xml"): which cards stand where in each
// wave, and what a battle gives. The client reads the same file into `BattleConfigClient`.
#pragma once

#include <compare>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/TableSet.h"

struct S_BattleCard {
    std::vector<int> ids;  // card ids, of which one appears
    int position = 0;      // 1 to 9
    int level = 0;
    int boss = 0;
    int star = 0;
    std::vector<int> drop_ids;
};
using S_BattleWave = std::vector<S_BattleCard>;

struct S_BattleConfig {
    int id = 0;
    std::string name, iconName;
    int need_power = 0, give_exp = 0;
    int beginTime = 0, endTime = 0;
    std::vector<int> dates;
    int challengeLimit = 0;
    int battle_type = 0;  // 3: a floor of the tower
    int difficult = 0, need_level = 0;
    std::vector<int> prev_battles;
    std::vector<S_BattleWave> waves;
    std::vector<int> give_items, give_cards;
};

// The key of the battles of one type in a field.
struct stBattleConfigKey {
    int mapId = 0, fieldId = 0, type = 0;
    auto operator<=>(const stBattleConfigKey&) const = default;
};
struct S_FieldConfig {
    std::vector<int> battles;
    int award = 0;
};

class BattleConfig : public Table<BattleConfig> {
public:
    // Adds the file's battles to those already loaded, and replaces those with the same id.
    bool LoadBattleConfig(const std::string& path);

    const S_BattleConfig* FindBattle(int id) const;
    const S_FieldConfig* FindFieldConfig(int mapId, int fieldId, int type) const;
    const std::vector<int>& GetTowerBattles() const { return m_towerBattles; }
    int GetFirstTowerBattleID() const { return m_towerBattles.empty() ? 0 : m_towerBattles.front(); }
    int GetLayerByTowerBattleID(int id) const;  // 0 for an id below the first floor's

private:
    std::unordered_map<int, S_BattleConfig> m_battles;
    std::map<stBattleConfigKey, S_FieldConfig> m_fields;
    std::vector<int> m_towerBattles;
};

// Part of the fixed interface, though the game doesn't call them: `FindFieldConfig`,
// `GetLayerByTowerBattleID`.
