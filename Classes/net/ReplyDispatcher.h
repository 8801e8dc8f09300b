// Turns one message from the server into calls: to the observers that it concerns, or to the handlers
// registered for its command. A message that neither takes goes to its handler in `PushHandlers.h`.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string_view>

#include "Classes/net/Command.h"
#include "share/include/ByteStreams.h"

class IEventObserver;

class ReplyDispatcher {
public:
    using ReplyHandler = std::function<void(e_command, ReadStream)>;

    ReplyDispatcher() = default;
    ReplyDispatcher(const ReplyDispatcher&) = delete;
    ReplyDispatcher& operator=(const ReplyDispatcher&) = delete;
    ~ReplyDispatcher();

    // Observers without `concerns`, such as the books, get every message, before all others. An observer with
    // `concerns` gets only messages for which it returns true, such as the answers to a page's own questions.
    // Both groups are called in the order of registration. Observers may add and remove observers during a
    // message; a removed observer isn't called any more.
    using Concerns = std::function<bool()>;
    void addObserver(IEventObserver* observer, Concerns concerns = {});
    void removeObserver(IEventObserver* observer);
    bool findObserver(const IEventObserver* observer) const;

    // Adds a handler for a message that has no callback in `IEventObserver`.
    void addReplyHandler(const void* owner, e_command command, ReplyHandler handler);
    void removeReplyHandlers(const void* owner);

    // Takes the body as it was sent, and inflates it if need be. A message that doesn't inflate is dropped;
    // if it is a replay of the league, the player is told that the replay can't be shown.
    void dispatch(e_command command, std::string_view body);

    // Calls all observers that the message concerns. False if there are no observers at all.
    template <class Call>
    bool callAll(Call call) {
        const std::size_t count = m_listeners.size();
        ++m_calling;
        for (const bool isPage : {false, true})
            for (std::size_t i = 0; i < count; ++i)
                if (const Listener& one = m_listeners[i];
                    one.observer && bool(one.concerns) == isPage && (!isPage || one.concerns()))
                    call(*one.observer);
        if (--m_calling == 0)
            std::erase_if(m_listeners, [](const Listener& one) { return !one.observer; });
        return count > 0;
    }

private:
    void dispatchBody(e_command command, std::string_view body);

    struct Listener {
        IEventObserver* observer;  // null: removed during a message
        Concerns concerns;
    };
    std::deque<Listener> m_listeners;  // a deque, so that adding a listener doesn't move the others
    int m_calling = 0;
    std::map<std::pair<const void*, e_command>, ReplyHandler> m_handlers;
    std::string m_inflated;  // keeps its memory from message to message
};

// Whether the server sends this message compressed.
bool IsMessageCompressed(e_command command);
