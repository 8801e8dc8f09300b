// A message of the protocol: a command and the bytes of its record.
#pragma once

#include <string>

#include "Classes/net/Command.h"
#include "share/include/Record.h"

struct Message {
    e_command command{};
    std::string body;

    // Reads the record. Fields that the bytes lack keep their initial value.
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
