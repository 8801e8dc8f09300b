// The books hear the server before anybody else.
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
    SocketClient::GetInstance()->addObserver(&g_lander);  // a new connection knows nobody yet
    for (IEventObserver* const book : books())
        SocketClient::GetInstance()->addObserver(book);
    bookNews();
}

void refuse(std::int64_t code) {
    const SocketClient& server = *SocketClient::GetInstance();
    const Answered* const answered = server.answered();
    if (!answered)  // told before
        return;
    if (!answered->isRefused || answered->question.isOrder)  // else it was only a question
        g_lander.fetchTruth();
    uiHooks().refused({answered->question.command, server.currentMessage(), code});
}
