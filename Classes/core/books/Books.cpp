// The books hear the server before anybody else.
#include "Classes/core/books/Books.h"

#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"

std::span<IEventObserver* const> books() {
    static IEventObserver* const all[] = {&playerBook(), &eventBook(), &gearBook(), &socialBook(),
                                          &battleBook(), &arenaBook(), &cardBook(), &storeBook()};
    return all;
}

void openBooks() {
    for (IEventObserver* const book : books())
        SocketClient::GetInstance()->addObserver(book);
}

void askForTruth(std::optional<e_command> list) {
    if (!isAnswer())
        return;
    if (list)
        send(*list);
    send(e_command::getPlayerInfo, GetMyPlayerInfo());
    for (const e_command question :
         {e_command::getItems, e_command::getTeams, e_command::getCards, e_command::getEquips})
        send(question);
}
