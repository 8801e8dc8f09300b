// Compresses and shortens the body of a message for sending.
#include "localserver/Message.h"

#include <zlib.h>

#include "Classes/net/MessageTable.h"
#include "Classes/net/ReplyDispatcher.h"
#include "engine/base/log.h"

namespace {

constexpr std::size_t kLargestBody = 0xFFFF, kLargestUnpacked = 1 << 20;

// `compressBound` gives the largest size the result can have, so the buffer suffices. `compress`
// then replaces `size` with the real one.
std::string deflated(std::string_view body) {
    std::string packed(compressBound(body.size()), '\0');
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(body.data()),
             body.size());
    packed.resize(size);
    return packed;
}

// If the record's only field is a list, removes the last eighth of its rows. Returns false if there was
// nothing to remove.
template <class R>
bool shorten(R& record) {
    const auto take = [](auto& first, auto&... others) {
        if constexpr (sizeof...(others) == 0 && requires { first.emplace_back(); }) {
            const std::size_t rows = first.size();
            // Rounds up, so that at least one row goes: 20 rows become 17, and a single one
            // becomes none.
            first.resize(rows - (rows + 7) / 8);
            return rows > 0;
        }
        return false;
    };
    return R::fields(take, record);
}

// Looks up the record type that belongs to the command, since only the type knows the fields, and
// stores the shortened record in place of the old body.
bool shorten(Message& list) {
    bool isShorter = false;
    visitReplies([&]<class R>(e_command command) {
        if (command != list.command)
            return;
        R record = list.as<R>();
        isShorter = shorten(record);
        list = message(command, record);
    });
    return isShorter;
}

}  // namespace

// Shortens until both limits hold, one for the bytes as sent and one for the body before packing.
// Each further round has fewer rows, so it ends with a body that fits or, once nothing can be
// removed, with no value. The warning comes only in the first round.
std::optional<std::string> wireBody(Message message) {
    const bool isPacked = IsMessageCompressed(message.command);
    for (bool isWhole = true;; isWhole = false) {
        std::string body = isPacked ? deflated(message.body) : message.body;
        if (body.size() <= kLargestBody && message.body.size() <= kLargestUnpacked)
            return body;
        if (isWhole)
            engine::logWarning("reply %d is too long (%d bytes): it is shortened or not sent",
                               message.command, message.body.size());
        if (!shorten(message))
            return {};
    }
}
