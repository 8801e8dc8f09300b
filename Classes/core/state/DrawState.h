// The draw in progress and what it brought.
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/ItemMessages.h"
#include "share/include/CardRecords.h"

struct DrawState {
    int m_lotterType = 3;  // the kind of draw
    bool tenAtOnce = false;
    int gemLotteryType = 1;  // what the gem page draws: 1 cards, 2 equipment
    bool m_is_success = false;
    std::vector<CardData> m_new_cards;
    std::vector<ItemData> m_new_items;
    std::vector<EquipData> m_new_equips;
};
inline DrawState& drawState() {
    return state<DrawState>();
}
