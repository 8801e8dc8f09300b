// Adds the rewards in replies to the player's possessions.
#include "Classes/core/Rewards.h"

#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/Payment.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/TaskMessages.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/TaskConfig.h"

namespace {

// Applies what replies bring to the globals of `PlayerState.h`. The Begin functions only send a
// request; the End functions change nothing unless the reply reports success. Cards pass through
// `gainCards`, which also notes their kind in this list, and the kind stays there when the card is
// used up. Item counts are replaced by totals, whereas gold, gems and power from a task are added
// to what the player has.
std::vector<std::uint32_t> ownedKinds;

}  // namespace

void gainCards(const std::vector<CardData>& cards) {
    for (const CardData& card : cards) {
        if (card.id == 0)  // an empty record
            continue;
        my_card_data_manager.AddByID(card.id, card);
        ActiveCard(static_cast<int>(card.configId));
    }
}

void gainEquips(const std::vector<EquipData>& equips) {
    for (const EquipData& equip : equips)
        my_equip_data_manager.AddByID(equip.id, equip);
}

// A skill that isn't in the list is ignored, not added.
void raiseSkill(std::vector<SkillData>& skills, std::uint32_t skillId, std::uint32_t level) {
    const auto skill = std::ranges::find(skills, skillId, &SkillData::skillId);
    if (skill != skills.end())
        skill->skillLevel = level;
}

void applyAttributes(const PlayerBasicAttributesUpdate& update) {
    MyPlayerInfo& player = g_my_player_info;
    player.exp = update.exp;
    // The level is looked up from the total experience, so the two can't contradict each other.
    player.level = PlayerLevelConfig::GetInstance()->GetPlayerLevel(update.exp);
    player.gold = update.gold;
    player.cardBagSize = update.cardBagSize;
    player.extra = update.extra;
    applyPower(update);
}

void applyPower(const PlayerBasicAttributesUpdate& update) {
    g_my_player_info.power = update.power;
    // The countdown gets the power together with the times that belong to it, so that it counts on
    // from the same state.
    CountDown::GetInstance()->up_server_time(update.powerTimeBase, update.serverTime, update.power);
}

std::string gainedPowerText(int gained) {
    return gained > 0 ? engine::formatText(LocalizedText("power_gained"), gained) : "";
}

bool IsActiveCard(int cardConfigId) {
    return std::ranges::find(ownedKinds, static_cast<std::uint32_t>(cardConfigId)) != ownedKinds.end();
}

void ActiveCard(int cardConfigId) {
    // Keeps each kind in the list once, since `getActiveCardSize` simply returns the length.
    // `ResetActiveCards` takes its list as it is, so that one must come without duplicates.
    if (!IsActiveCard(cardConfigId))
        ownedKinds.push_back(static_cast<std::uint32_t>(cardConfigId));
}

void ResetActiveCards(std::vector<std::uint32_t> cardConfigIds) {
    ownedKinds = std::move(cardConfigIds);
}

int getActiveCardSize() {
    return static_cast<int>(ownedKinds.size());
}

void BeginAcceptAward(int taskId) {
    send(e_command::claimTaskReward, ReqGetTaskReward{.taskId = static_cast<std::uint32_t>(taskId)});
}

void EndAcceptAward(const ResultTaskReward& reply) {
    if (!reply.success)
        return;
    const int value = toInt(reply.rewardValue);
    // Adds in 64 bits, so that the sum can't overflow before `toInt` narrows it.
    const auto with = [value](int held) { return toInt(std::int64_t{held} + value); };
    switch (reply.rewardKind) {
        case S_TaskConfig::givesGold:
            g_my_player_info.gold = with(g_my_player_info.gold);
            break;
        case S_TaskConfig::givesItem: {
            const ItemData* held = my_item_data_manager.GetByID(reply.rewardValue);
            // Here `rewardValue` is the item's id, not an amount, and the reward is a single
            // piece: 4 held become 5, and an item not held yet starts at 1. `1LL` widens the sum
            // as above.
            setItemCounts(
                std::vector{ItemData{.itemId = value, .count = held ? toInt(held->count + 1LL) : 1}});
            break;
        }
        case S_TaskConfig::givesGems:
            g_my_player_info.gems = with(g_my_player_info.gems);
            break;
        case S_TaskConfig::givesPower:
            // Adds to `currentPower()` instead of the stored field, then hands the sum to the
            // countdown, so that both go on from the same figure.
            g_my_player_info.power = with(currentPower());
            CountDown::GetInstance()->up_server_time(static_cast<int>(reply.powerTimeBase),
                                                     static_cast<int>(reply.serverTime),
                                                     g_my_player_info.power);
            break;
        case S_TaskConfig::givesCard:
            gainCards({reply.card});
            break;
        case S_TaskConfig::givesEquip:
            gainEquips({reply.equip});
            break;
        case S_TaskConfig::givesVipPoints:  // the server sends the new total unasked
            gainUnpaidPoints(value);
            break;
        default:
            break;
    }
    // Runs for every kind of reward, even one that the switch doesn't know. A task that isn't in
    // the list is passed over.
    if (const auto done = std::ranges::find(g_taskList, reply.taskId, &TaskData::taskId);
        done != g_taskList.end())
        g_taskList.erase(done);
    // Task id 0 means that no task follows.
    if (reply.nextTask.taskId != 0)
        g_taskList.push_back(reply.nextTask);
}

void BeginDecompose(int cardId) {
    send(e_command::decomposeCard, CardDecompose{.cardId = static_cast<std::uint32_t>(cardId)});
}

void EndDecompose(const CardDecomposeResult& reply) {
    if (!reply.success)
        return;
    my_card_data_manager.RemoveById(reply.cardId);
    // The counts are new totals, not gains: a 7 in the reply means 7 held, whatever the count was
    // before.
    setItemCounts(reply.gained.items);
}

void BeginCompose(int cardConfigId) {
    send(e_command::composeCard, CardCompose{.cardConfigId = static_cast<std::uint32_t>(cardConfigId)});
}

void EndCompose(const CardComposeResult& reply) {
    if (!reply.success)
        return;
    gainCards({reply.card});
    // Nothing is subtracted here for the composition; the reply's counts already are the totals to
    // keep.
    setItemCounts(reply.itemCounts.items);
}
