// Passes messages on to observers and handlers.
#include "Classes/net/ReplyDispatcher.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <functional>

#include "Classes/net/MessageTable.h"
#include "engine/base/log.h"

namespace {

// A reply that would inflate to more makes `uncompress` fail, and is treated like a damaged one.
constexpr std::size_t kLargestBody = 1 << 20;  // bytes of a compressed reply after inflating

// --- steps before the observers get a reply

template <class R>
bool prepare(R&, bool /*whole*/) {
    // Records without a specialization go on to the observers even if they are incomplete.
    return true;
}
template <>
bool prepare(LeagureInfo& info, bool) {
    // The handler gets the same object that the observers get afterwards, so they see what it
    // changes.
    pushHandlers().leagueInfo(info);
    return true;
}
template <>
bool prepare(AckBetLeagureList& bets, bool) {
    pushHandlers().leagueBets(bets);
    return true;
}
template <>
bool prepare(AckLeagureAwardList& awards, bool) {
    pushHandlers().leagueAwards(awards);
    return true;
}
template <>
bool prepare(AckLeagureBattleProgress&, bool whole) {
    // Also the way of a replay that didn't inflate: `dispatch` passes it on with an empty body.
    // Returning false keeps the observers from being called.
    if (!whole)
        pushHandlers().leagueCannotReplay();
    return whole;
}

// --- observers

// Reads the record, even an incomplete one, and calls the observers. False if there are no observers, or
// if a replay of the league is incomplete.
template <class Row>
bool call(ReplyDispatcher& dispatcher, ReadStream& body) {
    if constexpr (std::is_void_v<typename Row::Record>) {
        return dispatcher.callAll([](IEventObserver& observer) { (observer.*Row::callback)(); });
    } else {
        typename Row::Record record;
        const bool whole = record.Restore(body);
        // `prepare` has to come first: if it returns false, `callAll` isn't reached.
        return prepare(record, whole) &&
               dispatcher.callAll([&record](IEventObserver& observer) { (observer.*Row::callback)(record); });
    }
}

template <class Row>
void push(ReadStream& body) {
    const auto& take = pushHandlers().*Row::push;
    if constexpr (std::is_void_v<typename Row::Record>) {
        take();
    } else {
        typename Row::Record record;
        // The result of `Restore` isn't looked at, so the handler may get an incomplete record.
        record.Restore(body);
        take(record);
    }
}

// --- the table of messages, searched by command

struct Reaction {
    e_command command;
    bool packed;
    // Null if the row has no callback. If it returns false, the message goes on to `push`.
    bool (*call)(ReplyDispatcher&, ReadStream&) = nullptr;
    void (*push)(ReadStream&) = nullptr;
};

// `if constexpr` leaves `call<Row>` and `push<Row>` uninstantiated for rows that have a null
// pointer there, which couldn't be called through.
template <class Row>
constexpr Reaction reactionTo() {
    Reaction reaction{Row::number, Row::packed};
    if constexpr (Row::callback != nullptr)
        reaction.call = call<Row>;
    if constexpr (Row::push != nullptr)
        reaction.push = push<Row>;
    return reaction;
}
template <class... Row>
constexpr std::array<Reaction, sizeof...(Row)> reactionsTo(MessageRows<Row...>) {
    return {reactionTo<Row>()...};
}
constexpr auto kReactions = reactionsTo(Replies());
// Finds the first neighbours that don't ascend: 7 before 5, or 5 twice, stops the build. The
// binary search in `findReaction` relies on this order.
static_assert(std::ranges::adjacent_find(kReactions, std::greater_equal(), &Reaction::command) ==
                  kReactions.end(),
              "replies stand in the order of their numbers, each once");

const Reaction* findReaction(e_command command) {
    // Yields the first row whose number isn't below `command`, hence the comparison afterwards:
    // with rows 10 and 14, command 12 lands on 14 and gives null.
    const auto reaction = std::ranges::lower_bound(kReactions, command, {}, &Reaction::command);
    return reaction != kReactions.end() && reaction->command == command ? &*reaction : nullptr;
}

}  // namespace

PushHandlers& pushHandlers() {
    // Made at the first call and never deleted, so that it can still be used while static objects
    // are destroyed at exit.
    static auto* handlers = new PushHandlers;
    return *handlers;
}

bool IsMessageCompressed(e_command command) {
    const Reaction* reaction = findReaction(command);
    return reaction && reaction->packed;
}

IEventObserver::~IEventObserver() {
    if (!m_listensTo)
        return;
    engine::require(false, "an observer stops listening before it is destroyed");
    // Where `require` returns, this still keeps the dispatcher from calling a destroyed observer.
    m_listensTo->removeObserver(this);
}

// Observers may outlive the dispatcher. Without this, their destructors would call
// `removeObserver` on an object that is gone.
ReplyDispatcher::~ReplyDispatcher() {
    for (const Listener& one : m_listeners)
        if (one.observer)
            one.observer->m_listensTo = nullptr;
}

void ReplyDispatcher::addObserver(IEventObserver* observer, Concerns concerns) {
    engine::require(observer != nullptr, "pObserver");
    // A second registration changes nothing: the first `concerns` and place in the order stay.
    if (!observer || findObserver(observer))
        return;
    m_listeners.push_back({observer, std::move(concerns)});
    observer->m_listensTo = this;
}

void ReplyDispatcher::removeObserver(IEventObserver* observer) {
    const auto place = std::ranges::find(m_listeners, observer, &Listener::observer);
    // The null check matters: entries emptied during a message hold null, so the search for null
    // could find one.
    if (!observer || place == m_listeners.end())
        return;
    observer->m_listensTo = nullptr;
    // `callAll` is walking the list by index, so the entry is only emptied; the outermost
    // `callAll` erases it at its end.
    if (m_calling > 0)
        place->observer = nullptr;
    else
        m_listeners.erase(place);
}

bool ReplyDispatcher::findObserver(const IEventObserver* observer) const {
    return observer && std::ranges::find(m_listeners, observer, &Listener::observer) != m_listeners.end();
}

void ReplyDispatcher::addReplyHandler(const void* owner, e_command command, ReplyHandler handler) {
    // Replaces the handler that the same owner had for this command; other owners keep theirs.
    m_handlers[{owner, command}] = std::move(handler);
}

void ReplyDispatcher::removeReplyHandlers(const void* owner) {
    std::erase_if(m_handlers, [owner](const auto& entry) { return entry.first.first == owner; });
}

void ReplyDispatcher::dispatch(e_command command, std::string_view body) {
    const Reaction* reaction = findReaction(command);
    if (reaction && reaction->packed) {
        m_inflated.resize(kLargestBody);
        // Goes in as the room in the buffer and comes out as the inflated length.
        uLongf size = kLargestBody;
        const int result = uncompress(reinterpret_cast<Bytef*>(m_inflated.data()), &size,
                                      reinterpret_cast<const Bytef*>(body.data()), body.size());
        if (result != Z_OK) {
            engine::logWarning("message %d does not inflate (%d)", command, result);
            if (command != e_command::ackLeagureBattleProgress)
                return;
            size = 0;  // the empty body tells that the replay can't be shown
        }
        body = std::string_view(m_inflated).substr(0, size);
    }
    engine::logDebug("dealwithMessage %d", command);
    // Each `callAll` counts the listeners anew: an observer added here misses this call, but can
    // get the message itself.
    callAll([command](IEventObserver& observer) { observer.beforeMessage(command); });
    dispatchBody(command, body);
    callAll([command](IEventObserver& observer) { observer.afterMessage(command); });
}

void ReplyDispatcher::dispatchBody(e_command command, std::string_view body) {
    const Reaction* const reaction = findReaction(command);
    ReadStream stream{std::string(body)};
    if (reaction && reaction->call) {
        // True as soon as anyone is registered, even if the message concerned none of them; `push`
        // is then skipped.
        if (reaction->call(*this, stream))
            return;
        // `call` may have read the stream already, so `push` needs it from the start.
        stream.ResetData(body);
    } else {
        bool taken = false;
        const auto handlers = m_handlers;  // a copy, since a handler may add and remove handlers
        // A handler removed by an earlier one is skipped; a newly added one waits for the next
        // message.
        for (const auto& [key, handler] : handlers)
            if (key.second == command && m_handlers.contains(key)) {
                handler(command, stream);
                taken = true;
            }
        if (taken)
            return;
        if (!reaction)
            engine::logWarning("message %d is ignored: it has no row in MessageTable.h", command);
    }
    if (reaction && reaction->push)
        reaction->push(stream);
}
