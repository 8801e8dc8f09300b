// The chat window.
#include "Classes/screens/social/ChatLayer.h"

#include "Classes/core/state/CampWarState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "engine/color_layer.h"

// Shows one of four message lists at a time and lays an input field over them when the player
// writes. A tap on a tab goes through `select`, which checks the player's camp, to `show`, which
// swaps the lists and stores the channel in `chatState()`. Incoming messages reach `addMessage`
// after `ChatHelper` has updated the shared `unread` set, from which the tabs' marks are drawn.
// The designer file must be loaded before the first `show`, since loading it fills the tabs and
// labels that `show` changes.
void ChatLayer::bind(Bindings& file) {
    constexpr std::pair<const char*, const char*> kNames[] = {{"world", "worldButton"},
                                                              {"aurel", "aurelButton"},
                                                              {"noxen", "noxenButton"},
                                                              {"private", "privateChatButton"}};
    // The order of `kNames` must match the channels: the button callback below turns a tab's index
    // back into a channel by adding `CHAT_WORLD`. Index 0 binds "worldButton", "worldBg" and
    // "worldNewMessage".
    for (std::size_t i = 0; i < m_tabs.size(); ++i) {
        const std::string name = kNames[i].first;
        file.member(kNames[i].second, m_tabs[i].button);
        file.member(name + "Bg", m_tabs[i].background);
        file.member(name + "NewMessage", m_tabs[i].newMessage);
    }
    file.member("closeButton", m_closeButton);
    file.member("sendButton", m_sendButton);
    file.member("speakButton", m_speakButton);
    file.member("speakBg", m_speakBg);
    file.member("speakLabel", m_speakLabel);
    file.member("empty", m_empty);
    file.member("emptyPrivate", m_emptyPrivate);
    file.member("nameHint", m_nameHint);
    file.button("closeButtonCallBack", [this] { setVisible(false); });
    file.button("sendButtonCallBack", [this] { write(); });
    file.button("channelButtonCallBack", [this](ControlButton& sender, int) {
        for (std::size_t i = 0; i < m_tabs.size(); ++i)
            if (m_tabs[i].button.get() == &sender)
                return select(static_cast<e_ChatChannel>(i + CHAT_WORLD));
    });
}

bool ChatLayer::init() {
    chatState().hasClickSpeak = false;
    chatState().hasUnread = false;
    addChild(create<ColorLayer>(Color{0, 0, 0}, 158), -1);
    loadDesignerFile(*this, "chat_layer_ccb");
    // The marks must start hidden: `updateMarks` skips a mark that already has the wanted
    // visibility, so one left visible here would not start to blink for an unread channel.
    for (const Tab& tab : m_tabs)
        for (const auto& sign : {tab.background, tab.newMessage})
            sign->setVisible(false);
    // Calls `show` instead of `select`, because the camp may still be unknown and `select` would
    // then refuse to open a channel.
    show(m_first);
    hearReplies(*this);
    return true;
}

// Asks for the player's camp, which decides which camp channel he can open.
void ChatLayer::onEnter() {
    Layer::onEnter();
    if (!g_ancient_ruins_info)
        ask(*this, e_command::getCampWar);
}

// Closes the input field both on hiding and on showing, which also enables the window's buttons
// again. On showing, the open channel counts as read, since messages may have arrived while the
// window was hidden. Its tab needs no update, as `updateMarks` leaves the open tab unmarked.
void ChatLayer::setVisible(bool visible) {
    Layer::setVisible(visible);
    if (m_input)
        m_input->close();
    if (!visible)
        return;
    chatState().hasUnread = false;
    chatState().unread.erase(getDisplayedChannelType());
}

// --- channels

ChatLayer::Tab* ChatLayer::tab(int channel) {
    return channel >= CHAT_WORLD && channel <= CHAT_PRIVATE
               ? &m_tabs[static_cast<std::size_t>(channel - CHAT_WORLD)]
               : nullptr;
}

// While the camp is unknown, no tab can be chosen, not even the world or private one. Each tap
// repeats the request, so a later tap can succeed.
void ChatLayer::select(e_ChatChannel channel) {
    if (!g_ancient_ruins_info) {
        ask(*this, e_command::getCampWar);  // an earlier request may have been refused
        return ShowLightweightNotification(LocalizedText("error_camp_info"));
    }
    const int camp = g_ancient_ruins_info->camp;
    if ((channel == CHAT_AUREL && camp == 1) || (channel == CHAT_NOXEN && camp == 0))
        return ShowLightweightNotification(LocalizedText("not_same_camp"));
    show(channel);
}

// `channel` must be one of the four with a tab, as the result of `tab` is used unchecked. The list
// is made on the first visit and then only hidden, so it keeps its rows when the player changes
// tabs.
void ChatLayer::show(e_ChatChannel channel) {
    Tab& chosen = *tab(channel);
    if (!chosen.view) {
        chosen.view = create<ChatChannel>(channel, [this] { openInput(true); });
        chosen.view->setPosition(25, 330);
        addChild(chosen.view, 1);
    }
    // Must be set before `updateMarks` and `updateHints`, which both compare the tabs' lists with
    // `m_shown`.
    m_shown = chosen.view;
    chatState().channel = channel;
    chatState().unread.erase(channel);
    for (const Tab& one : m_tabs) {
        if (one.view)
            one.view->setVisible(&one == &chosen);
        one.background->setVisible(&one == &chosen);
    }
    updateMarks();
    // The private tab has no field: a tap on a name opens a menu, from which private messages are written.
    for (Node* const part :
         std::initializer_list<Node*>{m_sendButton, m_speakButton, m_speakBg, m_speakLabel})
        part->setVisible(channel != CHAT_PRIVATE);
    updateHints();
}

// Shows a hint if the channel is empty, or a hint about tapping names if the private tab has messages.
void ChatLayer::updateHints() {
    const bool isEmpty = m_shown->isEmpty(), isPrivate = m_shown == tab(CHAT_PRIVATE)->view;
    for (const auto& [text, isShown] : {std::pair(m_empty, isEmpty && !isPrivate),
                                        {m_emptyPrivate, isEmpty && isPrivate},
                                        {m_nameHint, !isEmpty && isPrivate}})
        text->setVisible(isShown);
}

void ChatLayer::addMessage(const ChatMessage& message) {
    Tab* const place = tab(message.channel);
    if (!place)
        return;
    // A tab that was never opened has no list to fill, but it can still get its mark below.
    if (place->view)
        place->view->addMessage(message);
    updateMarks();
    updateHints();
}

// Marks the tabs of channels with unread messages, except the open tab.
void ChatLayer::updateMarks() {
    for (std::size_t i = 0; i < m_tabs.size(); ++i) {
        const auto& [button, background, mark, view] = m_tabs[i];
        const bool isUnread =
            chatState().unread.contains(static_cast<int>(i) + CHAT_WORLD) && view != m_shown;
        // Leaves a mark alone if its state is unchanged. Otherwise each new message would restart
        // the blinking.
        if (mark->isVisible() == isUnread)
            continue;
        mark->setVisible(isUnread);
        mark->stopAllActions();
        mark->setOpacity(0);
        if (isUnread)
            mark->runAction(forever(sequence({fadeIn(1), fadeOut(1)})));
    }
}

// --- writing

void ChatLayer::openInput(bool isPrivate) {
    if (!m_input) {
        m_input = create<ChatInputLayer>([this] { setEnable(true); });
        addChild(m_input, 10);
    }
    // The field takes only touches on itself, so the buttons around it must be disabled. The tabs
    // matter most: `ChatInputLayer::send` asks for the displayed channel at the moment of sending,
    // so a change of tab would redirect the message. The callback given to the field enables them
    // again when it closes.
    setEnable(false);
    m_input->open(isPrivate);
}

void ChatLayer::setEnable(bool enabled) {
    for (const auto& button : {m_closeButton, m_sendButton, m_speakButton, m_tabs[0].button, m_tabs[1].button,
                               m_tabs[2].button, m_tabs[3].button})
        button->setTouchEnabled(enabled);
}

// --- after a reconnect

void ChatLayer::OnLoginCallBack(LoginResult& reply) {
    if (reply.result == 0)
        ChatHelper::reportUnsent();
}

// --- speakers: items that pay for messages to all players

void ChatLayer::OnBuyItemCallback(BuyItemResult& reply) {
    if (reply.result != reply.bought)
        return;
    const bool isSpeaker = reply.item.itemId == chatState().info.speaker.itemId;
    ShowLightweightNotification(LocalizedText(isSpeaker ? "buy_speaker_success" : "PurchaseSuccess"));
}
