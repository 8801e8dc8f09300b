// Writes what a battle has changed into the player's state.
#include "Classes/core/BattleGains.h"

#include "Classes/core/CountDown.h"
#include "Classes/core/Rewards.h"
#include "share/include/ItemConfig.h"
#include "share/include/Numbers.h"

namespace {

// Turns a battle's result into a list of differences for the pages after the battle and into the
// player's new state. `takeBattle` saves the old state when a battle begins, then computes the
// differences, and only then overwrites the player's values, since old item counts are read from
// them. `takeDuel` runs it and adds the arena score.
constexpr int kArenaSword = 125, kManySwords = 4;

int change(int now, int before) {
    return toInt(static_cast<long long>(now) - before);
}

int heldOf(int item) {
    const ItemData* const held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(item));
    return held ? held->count : 0;
}

BattleGains::Thing gained(const ItemData& item, int before) {
    const int count = change(item.count, before);
    const S_ItemConfig* const config = CItemConfig::GetInstance()->FindItemConfigByID(item.itemId);
    // An unchanged count is listed as 1: 5 before and 5 now gives 1, while 5 before and 8 now
    // gives 3.
    return {.kind = config && config->isCardPiece() ? BattleGains::fragment : BattleGains::item,
            .id = item.itemId,
            .count = count == 0 ? 1 : count};
}

// A battle never lowers the experience. A lower value means that the record was cut off and lacks its last
// fields.
bool isCutOff(const BattleResult& result) {
    return result.attr_update.exp < g_my_player_info.exp;
}

void summarize(const BattleResult& result, BattleGains& gains) {
    gains.exp = change(result.attr_update.exp, gains.before.exp);
    gains.gold = change(result.attr_update.gold, gains.before.gold);
    gains.things.clear();
    gains.hasManySwords = false;
    for (const ItemData& item : result.item_update.items) {
        // `try_emplace` keeps the count stored when the item first appeared, so later waves are
        // still measured from it. With 3 held, a first wave that reports 5 gives 2, and a second
        // that reports 6 gives 3.
        const int before = gains.heldBefore.try_emplace(item.itemId, heldOf(item.itemId)).first->second;
        gains.things.push_back(gained(item, before));
        gains.hasManySwords = gains.hasManySwords || (item.itemId == kArenaSword && item.count > kManySwords);
    }
    for (const CardData& card : result.new_cards)
        gains.things.push_back({.kind = BattleGains::card,
                                .id = static_cast<int>(card.configId),
                                .count = 1,
                                .stars = static_cast<int>(card.star)});
    for (const EquipData& equip : result.new_equips)
        gains.things.push_back(
            {.kind = BattleGains::equipment, .id = static_cast<int>(equip.configId), .count = 1});
}

}  // namespace

void takeBattle(const BattleResult& result, bool begins) {
    if (begins) {
        // Replacing the whole struct also clears `heldBefore` and the flags, so a flag set before
        // this call is lost.
        battleGains() = {.before = g_my_player_info};
        battleGains().before.power = currentPower();
    }
    if (isCutOff(result))
        return;
    summarize(result, battleGains());
    g_my_player_info.friendPoints = result.attr_update.friendPoints;
    applyAttributes(result.attr_update);
    setItemCounts(result.item_update.items);
    gainCards(result.new_cards);
    gainEquips(result.new_equips);
}

void takeDuel(const BattleResult& result) {
    takeBattle(result);
    // A cut-off record has left the experience untouched, so the same test rejects it here too.
    if (isCutOff(result))
        return;
    battleGains().score = change(result.attr_update.pvpScore, g_my_player_info.pvpScore);
    g_my_player_info.pvpScore = result.attr_update.pvpScore;
}
