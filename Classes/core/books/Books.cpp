// The books hear the server before anybody else.
#include "Classes/core/books/Books.h"

std::span<IEventObserver* const> books() {
    static IEventObserver* const all[] = {&playerBook(), &eventBook(), &gearBook(), &socialBook(),
                                          &battleBook(), &arenaBook(), &cardBook(), &storeBook()};
    return all;
}

void openBooks() {
    for (IEventObserver* const book : books())
        SocketClient::GetInstance()->addObserver(book);
}
