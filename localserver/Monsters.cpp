// The monsters of a stage and what they drop.
#include "localserver/Monsters.h"

#include <map>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "share/include/BattleDropsConfig.h"
#include "share/include/CardConfig.h"
#include "share/include/DropConfig.h"
#include "share/include/ItemConfig.h"

namespace {

constexpr std::uint32_t kFirstMonster = 900'000'000;
constexpr std::size_t kSlots = 9;
using enum CardDrop::Type;

// Leaves 100 ids for each wave, more than the nine slots need, so the waves don't overlap.
// Position 5 of wave 2 gets 900,000,204.
std::uint32_t idOf(std::uint32_t wave, const S_BattleCard& monster) {
    return kFirstMonster + 100 * wave + static_cast<std::uint32_t>(monster.position - 1);
}

struct DropTables {
    BattleDropsConfig byLevel;
    CDropConfig lists;
};

// Loads the tables of a folder at the first call.
const DropTables& dropTables(const std::string& folder) {
    // Elements of a map stay where they are when others are added, so the returned references
    // remain valid. A folder that failed to load is not tried again.
    static std::map<std::string, DropTables> all;
    const auto [place, isNew] = all.try_emplace(folder);
    if (isNew && !(place->second.byLevel.LoadBattleDropsConfig(folder + "battle_drops.xml") &&
                   place->second.lists.LoadDropConfig(folder + "drops.xml")))
        engine::logWarning("battle_drops.xml or drops.xml can't be loaded: monsters drop too little");
    return place->second;
}

// A rate of 10,000 always succeeds and 0 never does; 2,500 succeeds in about a quarter of the
// calls.
bool happens(int rate) {  // in ten-thousandths
    return engine::randomInteger(1, 10'000) <= rate;
}

std::vector<CardDrop> dropsOf(const S_BattleConfig& stage, const S_BattleCard& monster, int kind,
                              const DropTables& tables) {
    std::vector<CardDrop> drops;
    // Skips whatever has no count or no id, so the calls below can pass a failed draw as a count
    // of 0. Gold alone needs no id.
    const auto add = [&drops](CardDrop::Type type, int id, int count) {
        if (count > 0 && (id > 0 || type == gold))
            drops.push_back({.drop_type = type,
                             .drop_item = static_cast<std::uint32_t>(id),
                             .drop_count = static_cast<std::uint32_t>(count)});
    };
    if (const S_CardDrop* usual =
            tables.byLevel.FindCardDrop(static_cast<std::uint32_t>(stage.battle_type),
                                        static_cast<std::uint32_t>(monster.level), monster.boss != 0)) {
        add(gold, 0, happens(usual->gold_rate) ? usual->gold_count : 0);
        add(item, usual->GetDroppedItem(), usual->item_count);
        add(equip, usual->GetDroppedEquip(), 1);
        // The result of the draw serves as the count: 1 or 0.
        add(card, kind, happens(usual->card_rate));
        // The fragments of a card are the item with the card's own id; a kind without such an item
        // drops none.
        const bool hasFragments = CItemConfig::GetInstance()->FindItemConfigByID(kind);
        add(item, kind, hasFragments && happens(usual->patch_rate));
        constexpr int kSword = 125;
        add(item, kSword, happens(usual->sward_rate) ? usual->sward_count : 0);
    }
    std::vector<stDropData> special;
    for (const int list : monster.drop_ids)
        tables.lists.GetDropInfoByID(list, special);
    for (const stDropData& drop : special)
        add(static_cast<CardDrop::Type>(drop.type), drop.item, drop.count);
    return drops;
}

}  // namespace

// Positions count from 1 and slots from 0, so a monster at position 9 takes the last of the nine
// slots. The stage must have the wave, and each monster at least one id to draw from.
void addMonsters(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave) {
    setup.theirs.resize(kSlots);
    for (const S_BattleCard& monster : stage.waves[wave]) {
        // The id drawn here is kept in the card. `drawDrops` reads it from there, so that the
        // drops fit the monster that appears.
        const int kind =
            monster.ids[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(monster.ids) - 1))];
        Combatant& one = setup.theirs[static_cast<std::size_t>(monster.position - 1)];
        // The table gives thousandths: 1,500 means a strength of 1.5.
        one.strength = stage.difficult / 1000.0;
        one.card = {.id = idOf(wave, monster),
                    .configId = static_cast<std::uint32_t>(kind),
                    .quality = static_cast<std::uint32_t>(CardConfig::GetInstance()->getCardQuality(kind)),
                    .star = static_cast<std::uint32_t>(monster.star),
                    .level = static_cast<std::uint32_t>(monster.level)};
        if (monster.boss)
            setup.bosses.push_back({.card_id = one.card.id, .card_config_id = one.card.configId});
    }
}

// Call it after `addMonsters` for the same wave, which fills the slots read here. Adds an entry
// for each monster, even if nothing drops.
void drawDrops(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave,
               const std::string& config) {
    for (const S_BattleCard& monster : stage.waves[wave]) {
        const auto& one = setup.theirs[static_cast<std::size_t>(monster.position - 1)];
        setup.drops.push_back(
            {.drop_card_id = one.card.id,
             .card_drops = dropsOf(stage, monster, static_cast<int>(one.card.configId), dropTables(config))});
    }
}
