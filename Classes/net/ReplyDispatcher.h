// Turns one message from the server into calls: to every observer, to the handlers registered for its
// command, or to the push handlers.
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

    // Who keeps what the server tells hears every message, before any page. A page says which ones concern
    // it: the answers to its own questions, and what came unasked. Each group hears in the order in which it
    // registered. Observers may add and remove observers, themselves included, while they hear a message: one
    // that has left hears nothing more, one that came hears the next message.
    using Concerns = std::function<bool()>;
    void addObserver(IEventObserver* observer, Concerns concerns = {});
    void removeObserver(IEventObserver* observer);
    bool findObserver(const IEventObserver* observer) const;

    // For commands that have no callback.
    void addReplyHandler(const void* owner, e_command command, ReplyHandler handler);
    void removeReplyHandlers(const void* owner);

    // The body as it came: compressed replies are inflated here. A body that does not inflate is dropped,
    // except a replay's, which is told as one that cannot be shown; false then.
    bool dispatch(e_command command, std::string_view body);

    // Whether somebody listens (an observer's callback is called then, even if it is empty).
    template <class Tell>
    bool tellAll(Tell tell) {
        const std::size_t count = m_listeners.size();
        ++m_telling;
        for (const bool isPage : {false, true})
            for (std::size_t i = 0; i < count; ++i)
                if (const Listener& one = m_listeners[i];
                    one.ear && bool(one.concerns) == isPage && (!isPage || one.concerns()))
                    tell(*one.ear);
        if (--m_telling == 0)
            std::erase_if(m_listeners, [](const Listener& one) { return !one.ear; });
        return count > 0;
    }

private:
    void tellBody(e_command command, std::string_view body);

    struct Listener {
        IEventObserver* ear;  // null: has left while a message was told
        Concerns concerns;
    };
    std::deque<Listener> m_listeners;  // which stay where they are when others come
    int m_telling = 0;
    std::map<std::pair<const void*, e_command>, ReplyHandler> m_handlers;
    std::string m_inflated;  // keeps its memory from message to message
};

// Whether the server sends this message compressed.
bool IsMessageCompressed(e_command command);
