// The stages against the computer ("battle.xml"): maps hold fields, fields hold battles, battles come in
// waves.
#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/TableSet.h"

struct BattleBoss {
    int id = 0, star = 0, level = 0;
};

struct BattleConfigStruct {
    int id = 0;
    std::string name, iconName;
    int need_power = 0, give_exp = 0, challengeLimit = 0, battle_type = 0, need_level = 0;
    std::string ground_repeat, ground_boss;  // pictures of the ground
    std::vector<int> announcerIds;           // for each wave, the animation at its start
    std::vector<int> previousBattles;        // this battle opens when all of these are won
    std::vector<BattleBoss> bosses;          // in the order of their waves
    int mapId = 0, fieldId = 0;
    int waveCount = 0;
};

struct FieldConfig {
    int id = 0;
    std::string name;
    int beginTime = 0, endTime = 0;
    int type_0_award = 0, type_1_award = 0;
    std::vector<int> date;
    std::unordered_map<int, BattleConfigStruct> battles;
};

struct MapConfig {
    int id = 0;
    std::string ccbiName, name;
    int map_type = 0;  // 0 ordinary, 1 activities
    std::map<int, FieldConfig> fields;
};

class BattleConfigClient : public Table<BattleConfigClient> {
public:
    bool LoadBattleConfig(const std::string& path);

    // --- null when absent
    const MapConfig* getMapConfig(int mapId) const;
    const FieldConfig* findField(int mapId, int fieldId) const;
    const BattleConfigStruct* FindBattle(int battleId) const;

    std::vector<int> getMapIdList() const;
    std::vector<int> getOrdinaryMapIdList() const { return mapsOfType(0); }
    std::vector<int> getActivityMapIdList() const { return mapsOfType(1); }
    int getMapNumbers() const { return static_cast<int>(m_maps.size()); }
    std::string getCcbName(int mapId) const;
    std::string getMapName(int mapId) const;

private:
    std::vector<int> mapsOfType(int type) const;
    std::map<int, MapConfig> m_maps;
};

// Part of the fixed interface, though the game doesn't call them: `getMapNumbers`, `getCcbName`.
