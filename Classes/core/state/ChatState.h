// What the chat keeps from screen to screen, such as the last messages and the text being written.
#pragma once

#include <deque>
#include <set>

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/geometry.h"

// A message that the server hasn't confirmed yet.
struct UnsentChat {
    int ticket = 0;
    int channel = 0;           // an `e_ChatChannel`
    int receiverId = 0;        // the receiver of a private message; 0: a public message
    std::string receiverName;  // of a private message
    std::string text;          // as typed, without the link's tag
    ChatLink showOff;
    bool isReported = false;  // the player knows that it may not have arrived
};

struct ChatState {
    std::deque<ChatMessage> messages;  // of all channels, oldest first
    MyChatInfo info;  // the player's speakers, which pay for public messages, and how many he buys at once
    engine::Point buttonPlace{458, 918};
    bool isButtonMoved = false;  // the player has moved the chat button

    // --- messages being written or sent
    e_ChatChannel channel = CHAT_WORLD;  // the channel opened last
    std::string inputText;
    ChatLink showOff;
    std::vector<UnsentChat> unsent;

    bool hasUnread = false;      // the chat button blinks
    std::set<int> unread;        // channels with new messages; their tabs blink
    bool hasClickSpeak = false;  // the text input is open
    int selectId = -1;           // the receiver of private messages
    std::string selectName;

    void forgetAccount() { *this = {.buttonPlace = buttonPlace, .isButtonMoved = isButtonMoved}; }
};
inline ChatState& chatState() {
    return state<ChatState>();
}
