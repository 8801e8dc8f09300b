// The chat window, with tabs for four channels and a field to write. Closing only hides the window: it stays
// until its scene is deleted or the player logs out.
#pragma once

#include <array>

#include "Classes/core/state/ChatState.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/social/ChatChannel.h"
#include "Classes/screens/social/ChatInputLayer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class ChatLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    explicit ChatLayer(e_ChatChannel channel = CHAT_WORLD) : m_first(channel) {}
    bool init() override;
    void bind(Bindings& file) override;

    void addMessage(const ChatMessage& message);
    e_ChatChannel getDisplayedChannelType() const { return m_shown ? m_shown->getChannelType() : CHAT_NONE; }
    void write() { openInput(false); }  // a message to the open channel
    void setVisible(bool visible) override;

    bool isModal() const override { return isVisibleWithAncestors(); }
    void onEnter() override;
    void OnBuyItemCallback(BuyItemResult& reply) override;
    void OnLoginCallBack(LoginResult& reply) override;

private:
    // A channel's tab. `m_tabs` has the order of `e_ChatChannel`.
    struct Tab {
        Ref<ControlButton> button;
        Ref<Sprite> background, newMessage;
        Ref<ChatChannel> view;  // made when the channel is first opened
    };
    Tab* tab(int channel);
    void select(e_ChatChannel channel);
    void show(e_ChatChannel channel);
    void updateHints();
    void updateMarks();
    void openInput(bool isPrivate);
    void setEnable(bool enabled);

    e_ChatChannel m_first;
    std::array<Tab, 4> m_tabs;
    Ref<ChatChannel> m_shown;
    Ref<ControlButton> m_closeButton, m_sendButton, m_speakButton;  // `m_speakButton` covers the text field
    Ref<Sprite> m_speakBg;
    Ref<Label> m_speakLabel, m_empty, m_emptyPrivate, m_nameHint;
    Ref<ChatInputLayer> m_input;
};
