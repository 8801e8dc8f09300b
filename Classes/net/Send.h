// Sends a request in one line: `send(e_command::evolve, Evolve{.cardId = id})`.
#pragma once

#include <typeinfo>

#include "Classes/net/SocketClient.h"
#include "share/include/Record.h"

// Aborts developer builds if the request needs another record. `typeid(void)` stands for no body.
void requireRecord(e_command request, const std::type_info& record);

// The request's body. Valid until the next call.
template <class R>
std::string_view bytesOf(e_command request, const R& record) {
    requireRecord(request, typeid(R));
    static WriteStream stream;  // keeps its memory from request to request
    stream.clear();
    record.Store(stream);
    return stream.bytes();
}

template <class R>
void send(e_command command, const R& record) {
    SocketClient::GetInstance()->sendMsgToServer(command, bytesOf(command, record));
}

inline void send(e_command command) {
    SocketClient::GetInstance()->sendMsgToServer(command, {});
}
