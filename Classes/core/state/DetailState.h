// The card, the piece of equipment or the item whose details are looked at, and how.
#pragma once

#include <cstdint>

#include "Classes/core/state/State.h"
#include "share/include/CardRecords.h"

// Who opens a card's details tells what they show.
enum eEnterMode {
    ENTER_MODE_NORMAL,
    ENTER_MODE_FRIEND_CARD,  // the leader of somebody who helps; nothing can be done with it
    ENTER_MODE_CARD_TYPE,    // a kind of card, on level 1
    ENTER_MODE_MY_CARD,      // this very card of the player
    ENTER_MODE_CHAT,         // a link; the way back opens the chat again
};

struct CardDetailState {
    std::uint32_t configId = 0;
    std::uint32_t cardId = 0;   // 0: only its kind is known
    bool exchangeMode = false;  // fragments can be united here
    eEnterMode enterMode = ENTER_MODE_NORMAL;
    std::uint32_t level = 1, star = 1;  // of a card that the player doesn't own
    CardData theirs{};                  // somebody else's very card
};
inline CardDetailState& cardDetailState() {
    return place<CardDetailState>();
}

struct EquipDetailState {
    std::uint32_t equipId = 0;  // 0: only its kind is known
    int configId = 0;
    bool fromChat = false;
};
inline EquipDetailState& equipDetailState() {
    return place<EquipDetailState>();
}

struct ItemDetailState {
    int itemId = 0;
};
inline ItemDetailState& itemDetailState() {
    return place<ItemDetailState>();
}
