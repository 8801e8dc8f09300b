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
    // Refused and lost messages are kept. `takeBack` removes those of a channel and returns their texts for
    // the input field; `receiverId` is 0 for public channels. A link to a hero or gear returns to the field,
    // too. The field holds one link and the text of one full message: messages that don't fit stay kept.
    static void reportUnsent();
    static std::string takeBack(int channel, int receiverId);
    static void befriend(std::uint32_t playerId);
    static void receiveSentMessageResult(const SendChatResult& reply);

    static void addChatButtonToRunningScene(Node* scene);
    // Makes the button blink if the chat is closed; for the player's camp channel, only during the camp war.
    static void playNewMessageAction(int channel);
    static void chatButtonCallBack();
    // Opens the chat over the running scene. With `link`, the input field opens too.
    static void reopen(std::optional<ChatLink> link);
    static void releaseChatLayer();
    // The channel of the running scene's chat, even if hidden; CHAT_NONE if the scene has no chat.
    static e_ChatChannel getDisplayedChannelType();
};
