// Adds the rewards in replies to the player's possessions, in the same way for all replies.
#pragma once

#include <string>
#include <vector>

#include "Classes/core/PlayerState.h"

struct ResultTaskReward;
struct CardDecomposeResult;
struct CardComposeResult;

// --- possessions
void gainCards(const std::vector<CardData>& cards);  // adds new kinds to the album's record too
void gainEquips(const std::vector<EquipData>& equips);
void raiseSkill(std::vector<SkillData>& skills, std::uint32_t skillId, std::uint32_t level);
// Replaces the player's counts of these items by the server's.
template <class Item>
void setItemCounts(const std::vector<Item>& items) {
    for (const Item& item : items)
        my_item_data_manager.AddByID(static_cast<std::uint32_t>(item.itemId),
                                     ItemData{.itemId = item.itemId, .count = item.count});
}

// Takes over each balance and possession that the reply has under one of the names below.
template <class R>
void applyReward(const R& reply) {
    if constexpr (requires { reply.gold; })
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
    if constexpr (requires { reply.gems; })
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
    if constexpr (requires { reply.honor; })
        g_my_player_info.honor = static_cast<std::int32_t>(reply.honor);
    if constexpr (requires { gainCards(reply.cards); })
        gainCards(reply.cards);
    if constexpr (requires { gainEquips(reply.equips); })
        gainEquips(reply.equips);
    if constexpr (requires { setItemCounts(reply.items); })
        setItemCounts(reply.items);
    if constexpr (requires { setItemCounts(reply.itemCounts); })
        setItemCounts(reply.itemCounts);
}

// Takes over experience, level, gold, bag size, open team places and power after a battle. The record
// contains more values, but gems, friend points and the arena's score may have changed since it was made.
void applyAttributes(const PlayerBasicAttributesUpdate& update);
void applyPower(const PlayerBasicAttributesUpdate& update);  // power, and the countdown to its next point
std::string gainedPowerText(int gained);  // a sentence for a toast; empty if no power was gained

// --- the album's record: every kind of card that the player has ever owned
bool IsActiveCard(int cardConfigId);
void ActiveCard(int cardConfigId);
void ResetActiveCards(std::vector<std::uint32_t> cardConfigIds);
int getActiveCardSize();

// --- Begin sends the request, End applies a successful reply
void BeginAcceptAward(int taskId);
void EndAcceptAward(const ResultTaskReward& reply);
void BeginDecompose(int cardId);
void EndDecompose(const CardDecomposeResult& reply);
void BeginCompose(int cardConfigId);
void EndCompose(const CardComposeResult& reply);

// Part of the fixed interface, though the game doesn't call them: `getActiveCardSize`, `BeginAcceptAward`,
// `BeginDecompose`, `BeginCompose`.
