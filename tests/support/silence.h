// A connection on which no answer ever comes: pictures bring the replies they want.
#pragma once

#include "Classes/net/SocketClient.h"
#include "tests/support/peer.h"

inline void connectToSilence() {
    static Peer peer;
    SocketClient::GetInstance()->changeTo("127.0.0.1", peer.port);
    peer.accept();
}
