// One message of the protocol as it travels: a command and the bytes of its record.
#pragma once

#include <optional>
#include <string>

#include "Classes/net/Command.h"
#include "share/include/Record.h"

struct Message {
    e_command command{};
    std::string body;

    // The record that the bytes hold; what they lack keeps its initial value.
    template <class R>
    R as() const {
        R record;
        ReadStream stream(body);
        record.Restore(stream);
        return record;
    }
};

inline Message message(e_command command) {
    return {command, {}};
}
template <class R>
Message message(e_command command, const R& record) {
    WriteStream stream;
    record.Store(stream);
    return {command, std::string(stream.bytes())};
}

// Its body as it goes over the wire. A list that is too long for one message loses its last rows; nothing
// comes of any other that is.
std::optional<std::string> wireBody(Message message);
