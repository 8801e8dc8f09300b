// Adds the contents of letters and prizes to the player's possessions; shows the notice of a return reward.
#pragma once

#include <cstdint>
#include <vector>

#include "share/include/CardRecords.h"

namespace engine {
class Node;
}

struct Gift {
    std::uint32_t gold = 0, gems = 0, honor = 0;  // the new balances; 0: unchanged
    std::vector<CardData> cards;
    std::vector<ItemData> items;  // with their new counts
    std::vector<EquipData> equips;
};
// Adds a gift's contents. A toast names one of them, unless the answer is a repeated one.
void takeGift(const Gift& gift);
// Does the same with a reply whose fields have the names of `Gift`.
void takeGift(const auto& reply) {
    takeGift(Gift{reply.gold, reply.gems, reply.honor, reply.cards, reply.items, reply.equips});
}

// The notice of a return reward: set by a message of the server, shown once on the next home page.
void SetReturnRewardInfo(int amount, int gems);
void ShowReturnRewardInfo(engine::Node* layer);
