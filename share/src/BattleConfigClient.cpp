// The tree of stages.
#include "share/include/BattleConfigClient.h"

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

constexpr int kBossPosition = 8;
constexpr std::size_t kMostPreviousBattles = 20;

BattleConfigStruct readBattle(const XmlRow& row, int mapId, int fieldId) {
    BattleConfigStruct battle;
    battle.id = row.integer("id");
    battle.name = row.text("name");
    battle.iconName = row.text("iconName");
    battle.need_power = row.integer("need_power");
    battle.give_exp = row.integer("give_exp");
    battle.challengeLimit = row.integer("challengeLimit");
    battle.battle_type = row.integer("battle_type");
    battle.need_level = row.integer("need_level");
    battle.ground_repeat = row.text("ground_repeat");
    battle.ground_boss = row.text("ground_boss");
    battle.announcerIds = row.integers("announcer_ani_ids", {});
    battle.previousBattles = parse_ints(row.text("prev_battles"), kMostPreviousBattles);
    std::erase(battle.previousBattles, 0);
    battle.mapId = mapId;
    battle.fieldId = fieldId;
    row.children("wave", [&](const XmlRow& wave) {
        ++battle.waveCount;
        wave.children("card", [&](const XmlRow& card) {
            if (card.integer("position") == kBossPosition)
                battle.bosses.push_back({card.integer("id"), card.integer("star"), card.integer("level")});
        });
    });
    return battle;
}

FieldConfig readField(const XmlRow& row) {
    FieldConfig field;
    field.id = row.integer("id");
    field.name = row.text("name");
    field.beginTime = row.integer("beginTime");
    field.endTime = row.integer("endTime");
    field.type_0_award = row.integer("type_0_award");
    field.type_1_award = row.integer("type_1_award");
    field.date = row.integers("date");
    return field;
}

MapConfig readMap(const XmlRow& row) {
    return {row.integer("id"), row.text("ccbiName"), row.text("name"), row.integer("map_type"), {}};
}

// Adds the entry unless `entries` has its id already; returns the entry stored under that id. So if several
// rows describe one map or field, the attributes of the first row count, and the children of all rows.
auto& keep(auto& entries, auto entry) {
    const int id = entry.id;
    return entries.try_emplace(id, std::move(entry)).first->second;
}

}  // namespace

bool BattleConfigClient::LoadBattleConfig(const std::string& path) {
    std::map<int, MapConfig> maps;
    const bool good = loadRows(path, [&](const XmlRow& mapRow) {
        if (mapRow.name() != "map")
            return;
        MapConfig& map = keep(maps, readMap(mapRow));
        mapRow.children("field", [&](const XmlRow& fieldRow) {
            FieldConfig& field = keep(map.fields, readField(fieldRow));
            fieldRow.children(
                "battle", [&](const XmlRow& row) { keep(field.battles, readBattle(row, map.id, field.id)); });
        });
    });
    if (good)
        m_maps = std::move(maps);
    return good;
}

const MapConfig* BattleConfigClient::getMapConfig(int mapId) const {
    const auto map = m_maps.find(mapId);
    return map == m_maps.end() ? nullptr : &map->second;
}

const FieldConfig* BattleConfigClient::findField(int mapId, int fieldId) const {
    const MapConfig* const map = getMapConfig(mapId);
    const auto field = map ? map->fields.find(fieldId) : decltype(map->fields.begin())();
    return map && field != map->fields.end() ? &field->second : nullptr;
}

const BattleConfigStruct* BattleConfigClient::FindBattle(int battleId) const {
    for (const auto& [mapId, map] : m_maps)
        for (const auto& [fieldId, field] : map.fields)
            if (const auto battle = field.battles.find(battleId); battle != field.battles.end())
                return &battle->second;
    return nullptr;
}

std::vector<int> BattleConfigClient::getMapIdList() const {
    std::vector<int> ids;
    for (const auto& [id, map] : m_maps)
        ids.push_back(id);
    return ids;
}

std::vector<int> BattleConfigClient::mapsOfType(int type) const {
    std::vector<int> ids;
    for (const auto& [id, map] : m_maps)
        if (map.map_type == type)
            ids.push_back(id);
    return ids;
}

std::string BattleConfigClient::getCcbName(int mapId) const {
    const MapConfig* const map = getMapConfig(mapId);
    return map ? map->ccbiName : "";
}

std::string BattleConfigClient::getMapName(int mapId) const {
    const MapConfig* const map = getMapConfig(mapId);
    return map ? map->name : "";
}
