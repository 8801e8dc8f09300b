// Buys an offer for real money: the platform takes the money and the server delivers. Neither is asked twice.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/records/StoreMessages.h"
#include "engine/node.h"

inline bool isMonthCard(const OneStoreItem& offer) {
    return offer.itemId == 0 || offer.kind == 1;
}
// `refresh` when the answer is lost. A second month card is refused, with a word to the player.
void buyForMoney(Node& screen, const OneStoreItem& offer, std::function<void()> refresh);
