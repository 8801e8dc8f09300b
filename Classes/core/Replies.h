// A screen hears the server's replies from the moment it enters the stage until it leaves.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/SocketClient.h"
#include "engine/node.h"

// `ear` belongs to the screen.
inline void hearReplies(engine::Node& screen, IEventObserver& ear) {
    screen.followStage([&ear](bool onStage) {
        if (onStage)
            SocketClient::GetInstance()->addObserver(&ear);
        else
            SocketClient::GetInstance()->removeObserver(&ear);
    });
}
template <class Screen>
void hearReplies(Screen& screen) {
    hearReplies(screen, screen);
}
