// Lets a page hear replies while it is on the stage: answers to questions of the page, its parents and its
// children, answers to questions that no page has asked, and messages that the server sends unasked. The page
// doesn't hear repeated answers. The books handle every message before the pages.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/Send.h"
#include "engine/node.h"

// The observer `ear` must live as long as the page.
void hearReplies(engine::Node& page, IEventObserver& ear);
template <class Page>
void hearReplies(Page& page) {
    hearReplies(page, page);
}
// Whether the current message answers or refuses this request. Use `isReplyTo` in the callback for
// refusals, which is called for any request of the page.
inline bool isReplyTo(e_command request) {
    const Answered* const answered = SocketClient::GetInstance()->answered();
    return answered && answered->question.command == request;
}

// Hears every message, whatever page has asked.
void hearEverything(engine::Node& node, IEventObserver& ear);

// Asks without covering the page (`Request.h` covers it). `page`, its parents and its children hear the
// answer. If the connection is lost first, the question is asked again after the next login, as long as the
// page is there; an order only if it was never sent. Don't call `ask` before `onEnter`: the page doesn't
// hear answers yet, and a warning is logged.
int ask(engine::Node& page, e_command command, std::string_view body = {}, bool isOrder = false);
template <class R>
void ask(engine::Node& page, e_command command, const R& record) {
    ask(page, command, bytesOf(command, record));
}

// Asks for the books: pages that use `hearReplies` don't hear the answer. If the connection is lost first,
// the question is asked again after the player's next login.
void askForBooks(e_command command, std::string_view body);
