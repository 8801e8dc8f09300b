// What mails and prizes bring: booked, and told in a toast.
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
// The toast tells the last kind of thing that came.
void takeGift(const Gift& gift);
// For replies that carry all of it under these names.
void takeGift(const auto& reply) {
    takeGift(Gift{reply.gold, reply.gems, reply.honor, reply.cards, reply.items, reply.equips});
}

// A notice of a return reward: armed by the server, shown once on the next home page.
void SetReturnRewardInfo(int amount, int gems);
void ShowReturnRewardInfo(engine::Node* layer);
