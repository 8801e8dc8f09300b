// Everything that the player owns or knows is booked here, whatever page is open and however late a reply
// comes. Each book hears every reply before any page does; pages only show.
//
// A reply tells new totals, or things with their ids: booking it twice changes nothing. Where it tells what
// has been added, the book asks `isAnswer()` first: a reply that comes twice answers nothing the second time.
#pragma once

#include <cstdint>
#include <span>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/SocketClient.h"

std::span<IEventObserver* const> books();
// Before any page asks.
void openBooks();

inline bool isAnswer() {
    return SocketClient::GetInstance()->answered() != nullptr;
}
// What the page had asked for; an empty record if nobody had asked.
template <class R>
R asked() {
    R record;
    if (const Answered* const answered = SocketClient::GetInstance()->answered()) {
        ReadStream body{answered->question.body};
        record.Restore(body);
    }
    return record;
}

// The player as the server has just told him; his power goes on counting from there.
void takePlayerInfo(const MyPlayerInfo& info);

// For whoever was refused: he has planned with something that is no longer so, since he may have sold or
// taken it on another device. What is true is asked for, and the player hears why (`ui/Refusals.h`). `code`
// is the reply's own number for it.
void refuse(std::int64_t code = 0);

// One for each room of the game, in a file of its own.
IEventObserver& playerBook();
IEventObserver& eventBook();
IEventObserver& gearBook();
IEventObserver& socialBook();
IEventObserver& battleBook();
IEventObserver& arenaBook();
IEventObserver& cardBook();
IEventObserver& storeBook();
// What comes without being asked has no book to hear it: each message finds its own line.
void bookNews();
