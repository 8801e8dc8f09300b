// The chat behind its window: what comes in, what goes out, and the ways into the chat and back to it.
#pragma once

#include <optional>

#include "Classes/core/names.h"
#include "Classes/core/state/ChatState.h"
#include "engine/node.h"

struct ChatHelper {
    // Gives the core the chat's services, and hears what the server tells.
    static void registerOwner();

    static void addMessage(const ChatMessage& message);
    static void sendMessage(const SendChat& message);
    // What the server hasn't taken comes back into the field: the words to this player, or to all (0), with
    // what they showed off.
    static bool hasUnsent();
    static std::string takeBack(int receiverId);
    static void befriend(std::uint32_t playerId);
    static void receiveSentMessageResult(const SendChatResult& reply);

    static void addChatButtonToRunningScene(Node* scene);
    // A message that nobody sees makes the button blink, also on the next screens.
    static void playNewMessageAction(int channel);
    static void chatButtonCallBack();
    // Over the scene that has just begun.
    static void reopen(std::optional<ChatLink> link);
    static void releaseChatLayer();
    // Of the window on the running scene; CHAT_NONE without one.
    static e_ChatChannel getDisplayedChannelType();
};
