// Reads the battles against the computer.
#include "share/include/BattleConfig.h"

#include <algorithm>

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Reads maps, their fields and the battles in them, with waves of enemy cards and rewards. Battles
// are stored once by id, while each field keeps, per battle type, an award and the ids of its
// battles. Loading starts from a copy of the current data and puts it in place only on success, so
// several files can add to each other and a battle read again replaces the one with its id.
constexpr int kTowerBattle = 3, kPositions = 9, kAwardTypes = 10;

std::vector<int> without(std::vector<int> numbers, auto unwanted) {
    std::erase_if(numbers, unwanted);
    return numbers;
}

// Reading a file again must not list an id twice.
void addOnce(std::vector<int>& ids, int id) {
    if (std::ranges::find(ids, id) == ids.end())
        ids.push_back(id);
}

S_BattleWave readWave(const XmlRow& row) {
    S_BattleWave wave;
    row.children("card", [&wave](const XmlRow& child) {
        S_BattleCard card{.ids =
                              without(parse_ints(child.text("id", ""), 200), [](int id) { return id == 0; })};
        // A card whose ids are all 0 or unreadable is left out before its other attributes are
        // read.
        if (card.ids.empty())
            return;
        card.position = child.integer("position");
        card.level = child.integer("level");
        card.boss = child.integer("boss");
        card.star = child.integer("star");
        card.drop_ids = without(parse_ints(child.text("drop_id"), 32), [](int id) { return id <= 0; });
        // Each position from 1 to 9 holds one card, and the first card to claim it stays. A second
        // card at position 5, or a card at position 10, is dropped without a message.
        const bool isTaken = std::ranges::find(wave, card.position, &S_BattleCard::position) != wave.end();
        if (card.position >= 1 && card.position <= kPositions && !isTaken)
            wave.push_back(std::move(card));
    });
    return wave;
}

S_BattleConfig readBattle(const XmlRow& field, const XmlRow& row) {
    S_BattleConfig battle;
    battle.id = row.integer("id");
    battle.name = row.text("name");
    battle.iconName = row.text("iconName");
    battle.need_power = row.integer("need_power");
    battle.give_exp = row.integer("give_exp");
    battle.beginTime = field.integer("beginTime");
    battle.endTime = field.integer("endTime");
    // The battle's own level requirement takes precedence; the field's applies to battles that
    // give none.
    battle.need_level = row.integer("need_level", field.integer("need_level"));
    battle.challengeLimit = row.integer("challengeLimit");
    battle.battle_type = row.integer("battle_type");
    battle.difficult = row.integer("difficult");
    battle.dates = field.integers("date");
    // Unreadable pieces are parsed as 0, so this also removes them and leaves only real battle
    // ids.
    battle.prev_battles = without(parse_ints(row.text("prev_battles"), 20), [](int id) { return id == 0; });
    row.children("wave", [&](const XmlRow& child) { battle.waves.push_back(readWave(child)); });
    row.children("give_item", [&](const XmlRow& child) { battle.give_items.push_back(child.integer("id")); });
    row.children("give_card", [&](const XmlRow& child) { battle.give_cards.push_back(child.integer("id")); });
    return battle;
}

}  // namespace

bool BattleConfig::LoadBattleConfig(const std::string& path) {
    BattleConfig read = *this;
    const bool loaded = loadRows(path, [&read](const XmlRow& map) {
        if (map.name() != "map")
            return;
        const int mapId = map.integer("id");
        map.children("field", [&](const XmlRow& field) {
            const int fieldId = field.integer("id");
            for (int type = 0; type < kAwardTypes; ++type) {
                // Looks for type_0_award to type_9_award. An award creates the field's record for
                // that type even if no battle of the type follows, so a record found later may
                // have an empty list of battles.
                const std::string award = str_n("type_%d_award", type);
                if (field.has(award.c_str()))
                    read.m_fields[{mapId, fieldId, type}].award = field.integer(award.c_str());
            }
            field.children("battle", [&](const XmlRow& row) {
                S_BattleConfig battle = readBattle(field, row);
                // Copied first because the battle is moved into the map on the next line and must
                // not be read afterwards.
                const int id = battle.id, type = battle.battle_type;
                read.m_battles.insert_or_assign(id, std::move(battle));
                addOnce(read.m_fields[{mapId, fieldId, type}].battles, id);
                if (type == kTowerBattle)
                    addOnce(read.m_towerBattles, id);
            });
        });
    });
    if (loaded)
        *this = std::move(read);
    return loaded;
}

const S_BattleConfig* BattleConfig::FindBattle(int id) const {
    const auto found = m_battles.find(id);
    return found == m_battles.end() ? nullptr : &found->second;
}

const S_FieldConfig* BattleConfig::FindFieldConfig(int mapId, int fieldId, int type) const {
    const auto found = m_fields.find({mapId, fieldId, type});
    return found == m_fields.end() ? nullptr : &found->second;
}

int BattleConfig::GetLayerByTowerBattleID(int id) const {
    // Layers count from 1 and rely on tower battles having consecutive ids: if the first is 3001,
    // battle 3003 is on layer 3. Ids below the first give 0.
    return std::max(0, id - GetFirstTowerBattleID() + 1);
}
