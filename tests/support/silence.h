// Connects the client to a peer that never answers: picture states deliver the replies they want themselves.
#pragma once

#include "Classes/net/SocketClient.h"
#include "tests/support/peer.h"

inline void connectToSilence() {
    static Peer peer;
    SocketClient::GetInstance()->changeTo("127.0.0.1", peer.port);
    peer.accept();
}
