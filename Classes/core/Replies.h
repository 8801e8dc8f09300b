// A screen hears the server's replies from the moment it enters the stage until it leaves.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/SocketClient.h"

template <class Screen>
void hearReplies(Screen& screen) {
    IEventObserver* const ear = &screen;
    screen.followStage([ear](bool onStage) {
        if (onStage)
            SocketClient::GetInstance()->addObserver(ear);
        else
            SocketClient::GetInstance()->removeObserver(ear);
    });
}
