// The one line that every request is: `send(e_command::evolve, Evolve{.cardId = id})`.
#pragma once

#include "Classes/net/SocketClient.h"
#include "share/include/Record.h"

template <class R>
void send(e_command command, const R& record) {
    static WriteStream stream;  // keeps its memory from request to request
    stream.clear();
    record.Store(stream);
    SocketClient::GetInstance()->sendMsgToServer(command, stream.bytes());
}

inline void send(e_command command) {
    SocketClient::GetInstance()->sendMsgToServer(command, {});
}
