// Adds the contents of letters and prizes to the player's possessions; tells a returning player of his gems.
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
// Adds a gift's contents, and names one of them in a toast. A duplicate of the answer shows no toast.
void takeGift(const Gift& gift);
// Does the same with a reply whose fields have the names of `Gift`.
void takeGift(const auto& reply) {
    takeGift(Gift{reply.gold, reply.gems, reply.honor, reply.cards, reply.items, reply.equips});
}

// The notice of a returning player's gems: set by a message of the server, shown once on the home page.
void SetReturnRewardInfo(int amount, int gems);
void ShowReturnRewardInfo(engine::Node* layer);
