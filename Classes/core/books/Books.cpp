// Registers the books, and handles refusals.
#include "Classes/core/books/Books.h"

#include "Classes/core/Lander.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/net/records/PlayerRecords.h"

std::span<IEventObserver* const> books() {
    static IEventObserver* const all[] = {&playerBook(), &eventBook(), &gearBook(), &socialBook(),
                                          &battleBook(), &arenaBook(), &cardBook(), &storeBook()};
    return all;
}

void openBooks() {
    SocketClient::GetInstance()->addObserver(&g_lander);  // a new `SocketClient` doesn't know `g_lander` yet
    for (IEventObserver* const book : books())
        SocketClient::GetInstance()->addObserver(book);
    bookNews();
}

void refuse(std::int64_t code) {
    const SocketClient& server = *SocketClient::GetInstance();
    const Answered* const answered = server.answered();
    if (!answered)  // a repeated reply: it has been handled
        return;
    // An order may be refused because the client's data is out of date. If message 47 (`isRefused`) refuses a
    // mere question, that is no reason to fetch the data.
    if (!answered->isRefused || answered->question.isOrder)
        g_lander.fetchPlayerState();
    uiHooks().refused({answered->question.command, server.currentMessage(), code});
}
