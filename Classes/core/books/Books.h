// The books write what replies change into the player's state, whatever page is open and however late a reply
// comes. Each book hears every reply before any page does; pages only show the result.
//
// Most replies carry new totals, or things with their ids: applying them twice changes nothing. If a reply
// says what has been added, its book checks `isAnswer()` first, which is false for a repeated reply.
#pragma once

#include <cstdint>
#include <span>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/SocketClient.h"

std::span<IEventObserver* const> books();
// Registers the books with the connection. To be called before the first page opens.
void openBooks();

inline bool isAnswer() {
    return SocketClient::GetInstance()->answered() != nullptr;
}
template <class R>
R recordOf(const Question& question) {
    R record;
    ReadStream body{question.body};
    record.Restore(body);
    return record;
}
// The request that the current reply answers; an empty record if it answers none.
template <class R>
R asked() {
    const Answered* const answered = SocketClient::GetInstance()->answered();
    return answered ? recordOf<R>(answered->question) : R();
}

// Takes over the player's data from the server, and restarts the countdown to his next point of power.
void takePlayerInfo(const MyPlayerInfo& info);

// Handles a refusal: fetches the player's current state if need be (on another device, he may have sold what
// he wanted to use), then shows him the reason (`ui/Refusals.h`). `code` is the reply's own error code; its
// meaning depends on the reply.
void refuse(std::int64_t code = 0);

// The books, each in a file of its own.
IEventObserver& playerBook();
IEventObserver& eventBook();
IEventObserver& gearBook();
IEventObserver& socialBook();
IEventObserver& battleBook();
IEventObserver& arenaBook();
IEventObserver& cardBook();
IEventObserver& storeBook();
// Sets the callbacks for messages that the server sends unasked, and for the league's answers.
void bookNews();
