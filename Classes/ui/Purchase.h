// Offers for real money: the platform takes the payment in a window of its own and informs the server, which
// delivers.
#pragma once

#include <functional>

#include "Classes/net/records/StoreMessages.h"

inline bool isMonthCard(const OneStoreItem& offer) {
    return offer.itemId == 0 || offer.kind == 1;
}
std::string priceOf(const OneStoreItem& offer);
std::string descriptionOf(const OneStoreItem& offer);
// Calls `pay` if the player may pay for the offer. A second month card is refused with a toast; while another
// payment isn't confirmed, the player is asked first whether he wants to pay all the same.
void askToPay(const OneStoreItem& offer, std::function<void()> pay);
// Opens the platform's payment window. False if the platform doesn't know the offer.
bool payFor(const OneStoreItem& offer);
