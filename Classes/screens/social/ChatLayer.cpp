// The chat's window.
#include "Classes/screens/social/ChatLayer.h"

#include "Classes/core/state/CampWarState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "engine/color_layer.h"

void ChatLayer::bind(Bindings& file) {
    constexpr std::pair<const char*, const char*> kNames[] = {{"world", "worldButton"},
                                                              {"aurel", "aurelButton"},
                                                              {"noxen", "noxenButton"},
                                                              {"private", "privateChatButton"}};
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
    file.button("closeButtonCallBack", [this] {
        playClick();
        setVisible(false);
    });
    file.button("sendButtonCallBack", [this] {
        playClick();
        write();
    });
    file.button("channelButtonCallBack", [this](ControlButton& sender, int) {
        playClick();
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
    for (const Tab& tab : m_tabs)
        for (const auto& sign : {tab.background, tab.newMessage})
            if (sign)
                sign->setVisible(false);
    show(m_first);
    for (const int channel : chatState().unread)  // what has called while no window was there
        if (Tab* const place = tab(channel))
            showNewMessageAction(*place);
    hearReplies(*this);
    return true;
}

// Without it the camps' channels can't be told from each other.
void ChatLayer::onEnter() {
    Layer::onEnter();
    if (!g_ancient_ruins_info)
        send(e_command::getCampWar);
}

void ChatLayer::OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) {
    g_ancient_ruins_info = std::make_unique<AncientRuinsInitCamp>(reply);
}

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

void ChatLayer::select(e_ChatChannel channel) {
    if (!g_ancient_ruins_info) {
        send(e_command::getCampWar);  // the answer may have been lost
        return ShowLightweightNotification(LocalizedText("error_camp_info"));
    }
    const int camp = g_ancient_ruins_info->camp;
    if ((channel == CHAT_AUREL && camp == 1) || (channel == CHAT_NOXEN && camp == 0))
        return ShowLightweightNotification(LocalizedText("not_same_camp"));
    show(channel);
}

void ChatLayer::show(e_ChatChannel channel) {
    Tab& chosen = *tab(channel);
    if (!chosen.view) {
        chosen.view = create<ChatChannel>(channel, [this] { openInput(true); });
        chosen.view->setPosition(25, 330);
        addChild(chosen.view, 1);
    }
    m_shown = chosen.view;
    chatState().channel = channel;
    chatState().unread.erase(channel);
    for (const Tab& one : m_tabs) {
        if (one.view)
            one.view->setVisible(&one == &chosen);
        if (one.background)
            one.background->setVisible(&one == &chosen);
    }
    if (chosen.newMessage) {
        chosen.newMessage->stopAllActions();
        chosen.newMessage->setVisible(false);
    }
    // A private message begins at somebody's name.
    for (Node* const part :
         std::initializer_list<Node*>{m_sendButton, m_speakButton, m_speakBg, m_speakLabel})
        if (part)
            part->setVisible(channel != CHAT_PRIVATE);
    showWhetherEmpty();
}

void ChatLayer::showWhetherEmpty() {
    if (m_empty)
        m_empty->setVisible(m_shown->isEmpty());
}

void ChatLayer::addMessage(const ChatMessage& message) {
    Tab* const place = tab(message.channel);
    if (!place)
        return;
    if (place->view)
        place->view->addMessage(message);
    if (place->view != m_shown)
        showNewMessageAction(*place);
    showWhetherEmpty();
}

void ChatLayer::showNewMessageAction(Tab& tab) {
    if (!tab.newMessage || tab.newMessage->isVisible())
        return;
    tab.newMessage->setVisible(true);
    tab.newMessage->setOpacity(0);
    tab.newMessage->runAction(forever(sequence({fadeIn(1), fadeOut(1)})));
}

// --- writing

void ChatLayer::openInput(bool isPrivate) {
    if (!m_input) {
        m_input = create<ChatInputLayer>([this] { setEnable(true); });
        addChild(m_input, 10);
    }
    setEnable(false);
    m_input->open(isPrivate);
}

void ChatLayer::setEnable(bool enabled) {
    for (const auto& button : {m_closeButton, m_sendButton, m_speakButton, m_tabs[0].button, m_tabs[1].button,
                               m_tabs[2].button, m_tabs[3].button})
        if (button)
            button->setTouchEnabled(enabled);
}

// --- speakers

void ChatLayer::OnBuyItemCallback(BuyItemResult& reply) {
    constexpr int kBought = 0, kTooFewGems = 4;
    if (reply.result != kBought)
        return ShowLightweightNotification(
            LocalizedText(reply.result == kTooFewGems ? "BuyHonorStoreErrToken" : "PurchaseFailed"));
    ItemData& speaker = chatState().info.speaker;
    const bool isSpeaker = reply.item.itemId == speaker.itemId;
    ShowLightweightNotification(LocalizedText(isSpeaker ? "buy_speaker_success" : "PurchaseSuccess"));
    my_item_data_manager.AddByID(static_cast<std::uint32_t>(reply.item.itemId), reply.item);
    if (isSpeaker)
        speaker = reply.item;
    g_my_player_info.gems = reply.gems;
}
