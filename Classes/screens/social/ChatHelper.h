// The chat's logic behind its window: received and sent messages, and opening the window.
#pragma once

#include <optional>

#include "Classes/core/names.h"
#include "Classes/core/state/ChatState.h"
#include "engine/node.h"

struct ChatHelper {
    // Sets the hooks through which the core uses the chat, and registers for the server's chat messages.
    static void registerOwner();

    static void addMessage(const ChatMessage& message);
    static void sendMessage(const SendChat& message);
    // Messages that were refused or lost are kept. `takeBack` returns their text for the input field and
    // restores the hero or gear they showed. `receiverId`: 0 for a channel.
    static bool hasUnsent();
    static std::string takeBack(int receiverId);
    static void befriend(std::uint32_t playerId);
    static void receiveSentMessageResult(const SendChatResult& reply);

    static void addChatButtonToRunningScene(Node* scene);
    // Lets the chat button blink, also on the next screens, if the chat is closed and `channel` is urgent.
    static void playNewMessageAction(int channel);
    static void chatButtonCallBack();
    // Opens the chat over the new scene. With `link`, the input field opens too.
    static void reopen(std::optional<ChatLink> link);
    static void releaseChatLayer();
    // The channel shown in the running scene's chat; CHAT_NONE if there is none.
    static e_ChatChannel getDisplayedChannelType();
};
