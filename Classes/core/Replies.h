// How a page asks and hears. From the moment it enters the stage until it leaves, it hears the answers to its
// own questions, and news that the server tells unasked. Somebody else's answers and refusals are not for it,
// nor is an answer that comes twice: what they change has been booked before any page hears anything.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/Send.h"
#include "engine/node.h"

// `ear` belongs to the page.
void hearReplies(engine::Node& page, IEventObserver& ear);
template <class Page>
void hearReplies(Page& page) {
    hearReplies(page, page);
}
// Whether it is this request that is being answered or refused. Of what the page has asked, a refusal may be
// for anything.
inline bool isReplyTo(e_command request) {
    const Answered* const answered = SocketClient::GetInstance()->answered();
    return answered && answered->question.command == request;
}

// Whatever it is and whoever asked, before any page.
void hearEverything(engine::Node& node, IEventObserver& ear);

// Asks without covering the page (`Request.h` covers it). The answer is for `page` and what belongs to it. If
// the connection is lost first, the question is asked again after the next login, as long as the page is
// there. A page asks from `onEnter` on: before, it doesn't hear answers yet, and a warning is logged.
int ask(engine::Node& page, e_command command, std::string_view body = {}, bool isOrder = false);
template <class R>
void ask(engine::Node& page, e_command command, const R& record) {
    ask(page, command, bytesOf(command, record));
}

// Asks for no page: only the books get the answer. It isn't asked again if the connection is lost.
void askForBooks(e_command command, std::string_view body);
