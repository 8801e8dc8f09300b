// What the chat knows on every screen: the last messages, the speakers, and what is being written.
#pragma once

#include <deque>
#include <set>

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/geometry.h"

// A message that the server hasn't taken yet.
struct UnsentChat {
    int ticket = 0;
    int receiverId = 0;  // in private; 0: to all
    std::string text;    // as it was typed
    ChatLink showOff;
};

struct ChatState {
    std::deque<ChatMessage> messages;  // of all channels, the oldest first
    MyChatInfo info;                   // with the speakers that the player owns, and how many he buys at once
    engine::Point buttonPlace{458, 918};
    bool isButtonMoved = false;  // by the player, who wants it there on every screen

    // --- while the player picks what he shows off
    e_ChatChannel channel = CHAT_WORLD;  // that he was reading
    std::string inputText;
    ChatLink showOff;
    std::vector<UnsentChat> unsent;

    bool hasUnread = false;      // the button blinks
    std::set<int> unread;        // channels; their tabs call
    bool hasClickSpeak = false;  // something is being written
    int selectId = -1;           // to whom, in private
    std::string selectName;

    void forgetAccount() { *this = {.buttonPlace = buttonPlace, .isButtonMoved = isButtonMoved}; }
};
inline ChatState& chatState() {
    return state<ChatState>();
}
