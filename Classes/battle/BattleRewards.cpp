// The rewards of a battle.
#include "Classes/battle/BattleRewards.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/ItemConfig.h"
#include "share/include/Numbers.h"

namespace {

constexpr int kArenaSword = 125, kManySwords = 4;

int change(int now, int before) {
    return toInt(static_cast<long long>(now) - before);
}

// The stage counts as done, with its stars and one more try.
void bookStage(const BattleResult& result) {
    if (static_cast<int>(result.winner_id) != g_my_player_info.playerId)
        return;
    PveState& map = pveState();
    const int battle = static_cast<int>(result.finish_battle_id);
    map.finishedBattles.insert(battle);
    int& best = map.stars[battle];
    best = std::max(best, starsOf(result));
    const BattleConfigStruct* const row = BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (row && row->challengeLimit > 0) {
        ++map.battleCounts[g_selected_battle_id];
        map.resetCounts.try_emplace(g_selected_battle_id, 0);
    }
}

RewardSummary::Slot itemSlot(const ItemData& item) {
    const ItemData* const before = my_item_data_manager.GetByID(static_cast<std::uint32_t>(item.itemId));
    const int gained = before ? change(item.count, before->count) : item.count;
    const S_ItemConfig* const config = CItemConfig::GetInstance()->FindItemConfigByID(item.itemId);
    const bool isFragment = config && config->isCardPiece();
    return {.kind = isFragment ? RewardSummary::fragment : RewardSummary::item,
            .id = item.itemId,
            .count = gained == 0 ? 1 : gained};
}

void summarize(const BattleResult& result, RewardSummary& shown) {
    const GoldSplit gold = splitGold(change(result.attr_update.gold, g_my_player_info.gold), starsOf(result));
    shown.exp = change(result.attr_update.exp, g_before_battle_exp);
    shown.goldBase = gold.base;
    shown.goldBonus = gold.bonus;
    for (const ItemData& item : result.item_update.items) {
        shown.slots.push_back(itemSlot(item));
        shown.hasManySwords = shown.hasManySwords || (item.itemId == kArenaSword && item.count > kManySwords);
    }
    for (const CardData& card : result.new_cards)
        shown.slots.push_back({.kind = RewardSummary::card,
                               .id = static_cast<int>(card.configId),
                               .count = 1,
                               .stars = static_cast<int>(card.star)});
    for (const EquipData& equip : result.new_equips)
        shown.slots.push_back(
            {.kind = RewardSummary::equipment, .id = static_cast<int>(equip.configId), .count = 1});
}

}  // namespace

int starsOf(const BattleResult& result) {
    return std::min<int>(result.battle_star, 3);
}

int mostKills(const BattleProgress& record) {
    int most = 0;
    for (const KillRecord& kill : record.kill_record)
        most = std::max<int>(most, kill.killer_record);
    return most;
}

std::string starBonusText(int stars) {
    constexpr const char* kBonus[] = {"0", "100%", "150%", "200%"};
    return kBonus[std::clamp(stars, 0, 3)];
}

GoldSplit splitGold(int gain, int stars) {
    const float factor = (static_cast<float>(stars) - 1) * 0.5f + 1;
    const int base = toInt(static_cast<float>(gain) / factor);
    return {base, gain - base};
}

void bookBattleRewards() {
    RewardSummary& shown = battleState().rewards;
    if (std::exchange(shown.isBooked, true))
        return;
    const BattleResult& result = g_battle_info.result;
    summarize(result, shown);
    bookStage(result);
    takeGains(result);
}

void bookPlayerBattle() {
    RewardSummary& shown = battleState().rewards;
    if (std::exchange(shown.isBooked, true))
        return;
    const BattleResult& result = g_battle_info.result;
    summarize(result, shown);
    MyPlayerInfo& player = g_my_player_info;
    shown.scoreBefore = player.pvpScore;
    shown.scoreChange = change(result.attr_update.pvpScore, player.pvpScore);
    player.pvpScore = result.attr_update.pvpScore;
    player.friendPoints = result.attr_update.friendPoints;
    takeGains(result);
}

void takeGains(const BattleResult& result) {
    applyAttributes(result.attr_update);
    setItemCounts(result.item_update.items);
    gainCards(result.new_cards);
    gainEquips(result.new_equips);
}
