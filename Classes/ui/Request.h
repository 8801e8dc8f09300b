// Sends requests to the server, and covers the screen until the answer arrives. The screen's own callback
// hears the answer:
//
//     request(*this, e_command::getMails);
//     request(*this, e_command::addFriend, AddFriend{.playerId = id});
//
// An order, which costs or gives something (a purchase, a gift, a draw, an upgrade), is sent only once:
//
//     requestOnce(*this, e_command::buyHonorItem, BuyRandStoreItem{.slot = slot}, {"PurchaseSuccess"},
//                 [this] { showGoods(); });
//
// A refusal also ends the wait, and the player is told the reason from the list in `Refusals.cpp`: the page's
// own callbacks show no message for a refusal. After a refused order, `refresh` (the last argument) first
// draws the page from the player's current data. While an order is open, the player can't leave the page, and
// the second tap of a double tap doesn't order again.
//
// After a lost connection the client reconnects by itself, and sends a `request` again. An order isn't sent
// again, since the server may have carried it out: the client fetches the player's data, from which the
// order's `Outcome` tells whether it was carried out. A toast tells the player of the success, or that
// nothing has changed. The callback of the lost answer isn't called; `refresh` draws the page. The player is
// asked what to do only if nothing arrives for 20 seconds (longer if the server is slow) or the first tries
// to reconnect have failed; after a second failure he may also leave the page. When an order is answered, the
// page may send another: for instance, it buys missing materials, then raises the skill. If the second order
// is lost, the player sees the success of the first.
#pragma once

#include "Classes/core/Belongings.h"
#include "Classes/core/Replies.h"
#include "Classes/ui/WaitProgress.h"

// --- questions

template <class R>
Ref<WaitProgress> request(Node& screen, e_command command, const R& record) {
    return WaitProgress::ask(screen, command, bytesOf(command, record));
}
inline Ref<WaitProgress> request(Node& screen, e_command command) {
    return WaitProgress::ask(screen, command, {});
}

// --- orders

template <class R>
Ref<WaitProgress> requestOnce(Node& screen, e_command command, const R& record, Outcome outcome,
                              std::function<void()> refresh) {
    return WaitProgress::order(screen, command, bytesOf(command, record), std::move(outcome),
                               std::move(refresh));
}
inline Ref<WaitProgress> requestOnce(Node& screen, e_command command, Outcome outcome,
                                     std::function<void()> refresh) {
    return WaitProgress::order(screen, command, {}, std::move(outcome), std::move(refresh));
}
