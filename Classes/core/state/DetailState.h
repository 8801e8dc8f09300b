// Which card, piece of equipment or item is shown on its page of details, and how.
#pragma once

#include <cstdint>

#include "Classes/core/state/State.h"
#include "share/include/CardRecords.h"

// What a card's page of details shows; set by the caller.
enum eEnterMode {
    ENTER_MODE_NORMAL,
    ENTER_MODE_FRIEND_CARD,  // a reward, or the leader of a friend or helper
    ENTER_MODE_CARD_TYPE,    // a kind of card; its level shows as 1
    ENTER_MODE_MY_CARD,
    ENTER_MODE_CHAT,  // a link in the chat; "back" opens the chat again
};

struct CardDetailState {
    std::uint32_t configId = 0;
    std::uint32_t cardId = 0;   // one of the player's own cards; 0: none
    bool exchangeMode = false;  // the page may offer to compose the hero from fragments
    eEnterMode enterMode = ENTER_MODE_NORMAL;
    std::uint32_t level = 1, star = 1;  // for a card without an id, such as one in the album
    CardData theirs{};                  // another player's card, or a reward; id 0: none
};
inline CardDetailState& cardDetailState() {
    return place<CardDetailState>();
}

struct EquipDetailState {
    std::uint32_t equipId = 0;  // 0: only the piece's config id is known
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
