// Turns one message from the server into calls: to the observers that it concerns, to the handlers
// registered for its command, or to the push handlers.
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

    // Observers without `concerns`, such as books, get every message, before any page. A page gets those for
    // which its `concerns` returns true, such as the answers to its own questions. Within each group the
    // order is that of registration. Observers may add and remove observers, themselves included, during
    // a message: a removed one gets nothing more, a new one the next message.
    using Concerns = std::function<bool()>;
    void addObserver(IEventObserver* observer, Concerns concerns = {});
    void removeObserver(IEventObserver* observer);
    bool findObserver(const IEventObserver* observer) const;

    // Adds a handler for a command that has no callback.
    void addReplyHandler(const void* owner, e_command command, ReplyHandler handler);
    void removeReplyHandlers(const void* owner);

    // Takes the body as it was sent, and inflates it if need be. Drops a body that doesn't inflate and
    // returns false, except for a replay: the observers then get an empty body.
    bool dispatch(e_command command, std::string_view body);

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
    std::deque<Listener> m_listeners;  // a deque, so that adding one doesn't move the others
    int m_calling = 0;
    std::map<std::pair<const void*, e_command>, ReplyHandler> m_handlers;
    std::string m_inflated;  // keeps its memory from message to message
};

// Whether the server sends this message compressed.
bool IsMessageCompressed(e_command command);
