// The one line that every request is: `send(e_command::evolve, Evolve{.cardId = id})`.
#pragma once

#include "Classes/net/SocketClient.h"
#include "share/include/Record.h"

// Until the next record is written.
template <class R>
std::string_view bytesOf(const R& record) {
    static WriteStream stream;  // keeps its memory from request to request
    stream.clear();
    record.Store(stream);
    return stream.bytes();
}

template <class R>
void send(e_command command, const R& record) {
    SocketClient::GetInstance()->sendMsgToServer(command, bytesOf(record));
}

inline void send(e_command command) {
    SocketClient::GetInstance()->sendMsgToServer(command, {});
}
