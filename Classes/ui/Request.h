// How a screen asks the server. The screen is covered until the answer is there; then the cover goes and the
// screen's own callback hears the answer:
//
//     request(*this, e_command::getMails);
//     request(*this, e_command::addFriend, AddFriend{.playerId = id});
//
// What costs or gives something (an order, a gift, a draw, an upgrade) goes out once and never again:
//
//     requestOnce(*this, e_command::buyHonorItem, BuyRandStoreItem{.slot = slot}, {"PurchaseSuccess"},
//                 [this] { showGoods(); });
//
// A refusal ends the wait too. The player hears why from the one list of reasons (`Refusals.cpp`), after an
// order when the last function given has drawn the page from what is true; `OnQuestErrorCallback` and the
// reply's own callback tell nothing, and do only what else the page needs. Nobody leaves the page while an
// order is open on it, and the second tap of a double tap doesn't order again when the answer is quick.
//
// A lost connection is taken up again, and after the new login a `request` is repeated. A `requestOnce` is
// not, since nobody knows whether the server has carried it out: what the player owns is fetched anew, and
// the order's `Outcome` says how it shows that it was carried out, and with which words. He hears them as if
// its answer had come, or that nothing has changed. The callback of the lost answer isn't called; the last
// function given draws the page from what is true now. The player is asked only when nothing comes for 20
// seconds or the connection can't be taken up at once, and when that was in vain he may also leave the page.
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

// --- what costs or gives something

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
