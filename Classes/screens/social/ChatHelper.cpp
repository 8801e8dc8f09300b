// The chat's logic behind its window.
#include "Classes/screens/social/ChatHelper.h"

#include <algorithm>
#include <map>

#include "Classes/core/Rewards.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/screens/social/ChatButtonLayer.h"
#include "Classes/screens/social/ChatLayer.h"
#include "Classes/ui/DownBarCell.h"
#include "Classes/ui/Screen.h"
#include "engine/base/utf8.h"
#include "engine/director.h"

namespace {

constexpr std::size_t kMostMessages = 50;
constexpr int kMostCharacters = 160;  // of a message; the server cuts off the rest
constexpr int kButtonTag = 757473241, kWindowTag = 1000;

template <class T>
T* onScene(int tag) {
    const Scene* const scene = director().runningScene();
    return scene ? scene->child<T>(tag) : nullptr;
}

ChatLayer* window() {
    return onScene<ChatLayer>(kWindowTag);
}

Ref<ChatLayer> openWindow(e_ChatChannel channel) {
    auto window = create<ChatLayer>(channel);
    if (Scene* const scene = director().runningScene(); scene && window)
        scene->addChild(window, 10, kWindowTag);
    return window;
}

// Messages to the player's own camp make the button blink only during the hours of the camp war.
bool isWorthBlinking(int channel) {
    if (channel != CHAT_AUREL && channel != CHAT_NOXEN)
        return true;
    if (!g_ancient_ruins_info)
        return false;
    return g_ancient_ruins_info->camp != channel - CHAT_AUREL || DownBarCell::ancientBattleOpen();
}

// True if the message was refused, or lost with the connection: no reply is awaited any more.
bool hasFailed(const UnsentChat& message) {
    return !SocketClient::GetInstance()->isAwaited(message.ticket);
}

// Drops the oldest message of the fullest channel, so that public chatter can't push out private messages.
void dropOldest(std::deque<ChatMessage>& messages) {
    std::map<int, int> counts;
    for (const ChatMessage& message : messages)
        ++counts[message.channel];
    messages.erase(std::ranges::max_element(
        messages, {}, [&counts](const ChatMessage& message) { return counts[message.channel]; }));
}

// Removes the player's own message from the unsent ones: the server has sent it back, so it has arrived.
void forgetUnsent(const ChatMessage& own) {
    auto& unsent = chatState().unsent;
    const auto sent = std::ranges::find_if(unsent, [&own](const UnsentChat& one) {
        return one.channel == own.channel && one.receiverName == own.receiverName &&
               one.text + one.showOff.tag == own.text;
    });
    if (sent != unsent.end())
        unsent.erase(sent);
}

// Updates the count of speakers, the items that pay for messages to all players after the day's free ones.
// Adds no entry to the bag while the count is 0.
void updateSpeakers(const MyChatInfo& info) {
    chatState().info = info;
    if (info.speaker.count > 0 ||
        my_item_data_manager.GetByID(static_cast<std::uint32_t>(info.speaker.itemId)))
        setItemCounts(std::vector{info.speaker});
}

}  // namespace

void ChatHelper::registerOwner() {
    SocialHooks& hooks = socialHooks();
    hooks.addChatButton = addChatButtonToRunningScene;
    hooks.reopenChat = reopen;
    hooks.releaseChat = releaseChatLayer;
    PushHandlers& push = pushHandlers();
    push.chatInfo = [](MyChatInfo& info) { updateSpeakers(info); };
    push.chatSent = [](SendChatResult& reply) { receiveSentMessageResult(reply); };
    push.chatMessage = [](ChatMessage& message) { addMessage(message); };
}

// --- messages

void ChatHelper::addMessage(const ChatMessage& message) {
    auto& messages = chatState().messages;
    messages.push_back(message);
    if (messages.size() > kMostMessages)
        dropOldest(messages);
    ChatLayer* const shown = window();
    const bool isOpen = shown && shown->isVisible();
    const bool isRead = isOpen && shown->getDisplayedChannelType() == message.channel;
    const bool isOwn = message.kind == message.byPlayer && message.senderId == g_my_player_info.playerId;
    if (isOwn)
        forgetUnsent(message);
    // The player's own private message, sent from another channel, marks its tab to show where it went.
    const bool isNews = !isRead && (!isOwn || (isOpen && message.channel == CHAT_PRIVATE));
    if (isNews && message.channel >= CHAT_WORLD && message.channel <= CHAT_PRIVATE)
        chatState().unread.insert(message.channel);
    if (shown)
        shown->addMessage(message);
    if (!isOwn)
        playNewMessageAction(message.channel);
}

void ChatHelper::sendMessage(const SendChat& message) {
    ChatLayer* const shown = window();
    if (!shown)
        return;
    const ChatLink showOff = message.channel == CHAT_PRIVATE ? ChatLink() : chatState().showOff;
    const int ticket = ask(*shown, e_command::sendChat, bytesOf(e_command::sendChat, message), true);
    chatState().unsent.push_back({.ticket = ticket,
                                  .channel = message.channel,
                                  .receiverId = message.receiverId,
                                  .receiverName = message.receiverId == 0 ? "" : chatState().selectName,
                                  .text = message.text.substr(0, message.text.size() - showOff.tag.size()),
                                  .showOff = showOff});
}

// Tells the player once of each message that may not have arrived.
void ChatHelper::reportUnsent() {
    bool isNew = false;
    for (UnsentChat& one : chatState().unsent)
        if (hasFailed(one) && !std::exchange(one.isReported, true))
            isNew = true;
    if (isNew)
        ShowLightweightNotification(LocalizedText("chat_unsent"));
}

std::string ChatHelper::takeBack(int channel, int receiverId) {
    ChatState& chat = chatState();
    std::string words;
    std::erase_if(chat.unsent, [&](const UnsentChat& one) {
        const bool hasLink = !one.showOff.tag.empty();
        if (one.channel != channel || one.receiverId != receiverId || !hasFailed(one) ||
            (hasLink && !chat.showOff.tag.empty()))
            return false;
        if (!words.empty() &&
            engine::countCharacters(words + one.text + one.showOff.tag + chat.showOff.tag) >= kMostCharacters)
            return false;
        words += (words.empty() ? "" : " ") + one.text;
        if (hasLink)
            chat.showOff = one.showOff;
        return true;
    });
    return words;
}

// Sends the request from the chat window: the name's menu (`ChatNameMenu`) has closed by now.
void ChatHelper::befriend(std::uint32_t playerId) {
    if (ChatLayer* const shown = window())
        ask(*shown, e_command::addFriend, AddFriend{.playerId = playerId});
}

void ChatHelper::receiveSentMessageResult(const SendChatResult& reply) {
    constexpr const char* kRefusals[] = {nullptr, nullptr, "chat_err_ancient_battle", "empty_faction",
                                         "error_faction"};
    if (reply.result == 0) {
        updateSpeakers(reply.info);
        if (const Answered* const answered = SocketClient::GetInstance()->answered())
            std::erase_if(chatState().unsent, [answered](const UnsentChat& one) {
                return one.ticket == answered->question.ticket;
            });
    } else if (reply.result > 1 && reply.result < std::ssize(kRefusals)) {
        ShowLightweightNotification(LocalizedText(kRefusals[reply.result]));
    }
}

// --- the button

void ChatHelper::addChatButtonToRunningScene(Node* scene) {
    if (scene && !scene->childByTag(kButtonTag))
        scene->addChild(create<ChatButtonLayer>(), 1, kButtonTag);
}

void ChatHelper::playNewMessageAction(int channel) {
    if (const ChatLayer* const shown = window(); (shown && shown->isVisible()) || !isWorthBlinking(channel))
        return;
    chatState().hasUnread = true;
    if (auto* const button = onScene<ChatButtonLayer>(kButtonTag))
        button->startNewMessageAction();
}

// --- the window

void ChatHelper::chatButtonCallBack() {
    if (ChatLayer* const known = window())
        known->setVisible(true);
    else
        openWindow(CHAT_WORLD);
}

void ChatHelper::reopen(std::optional<ChatLink> link) {
    const auto window = openWindow(chatState().channel);
    if (!window || !link)
        return;
    chatState().showOff = std::move(*link);
    window->write();
}

void ChatHelper::releaseChatLayer() {
    if (ChatLayer* const known = window())
        known->removeFromParent();
    chatState().forgetAccount();
}

e_ChatChannel ChatHelper::getDisplayedChannelType() {
    const ChatLayer* const shown = window();
    return shown ? shown->getDisplayedChannelType() : CHAT_NONE;
}
