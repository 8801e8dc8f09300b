// Turns one message from the server into calls: to every observer, to the handlers registered for its
// command, or to the push handlers.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string_view>
#include <vector>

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

    // Observers hear a message in the order in which they registered. They may add and remove observers,
    // themselves included, while they hear it: one that has left hears nothing more, one that came hears the
    // next message.
    void addObserver(IEventObserver* observer);
    void removeObserver(IEventObserver* observer);
    bool findObserver(const IEventObserver* observer) const;

    // For commands that have no callback.
    void addReplyHandler(const void* owner, e_command command, ReplyHandler handler);
    void removeReplyHandlers(const void* owner);

    // The body as it came: compressed replies are inflated here. A body that does not inflate is dropped,
    // except a replay's, which is told as one that cannot be shown.
    void dispatch(e_command command, std::string_view body);

    // Whether somebody listens (an observer's callback is called then, even if it is empty).
    template <class Tell>
    bool tellAll(Tell tell) {
        const std::size_t count = m_observers.size();
        ++m_telling;
        for (std::size_t i = 0; i < count; ++i)
            if (m_observers[i])
                tell(*m_observers[i]);
        if (--m_telling == 0)
            std::erase(m_observers, nullptr);
        return count > 0;
    }

private:
    std::vector<IEventObserver*> m_observers;  // null: has left while a message was told
    int m_telling = 0;
    std::map<std::pair<const void*, e_command>, ReplyHandler> m_handlers;
    std::string m_inflated;  // keeps its memory from message to message
};

// Whether the server sends this message compressed.
bool IsMessageCompressed(e_command command);
