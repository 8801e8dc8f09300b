// The books hear the server before anybody else.
#include "Classes/core/books/Books.h"

void openBooks() {
    for (IEventObserver* const book : {&playerBook(), &eventBook(), &gearBook(), &socialBook()})
        SocketClient::GetInstance()->addObserver(book);
}
