// The messages of one channel, the newest at the bottom. New messages scroll into view unless the player has
// scrolled up.
#pragma once

#include <deque>

#include "Classes/core/state/ChatState.h"
#include "Classes/screens/social/ChatNameMenu.h"
#include "engine/scroll_view.h"

class ChatChannel : public ScrollView {
public:
    // `write` opens the input field for a private message.
    ChatChannel(e_ChatChannel channel, std::function<void()> write);

    e_ChatChannel getChannelType() const { return m_channel; }
    bool isEmpty() const { return m_rows.empty(); }
    void addMessage(const ChatMessage& message);

    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void update(float seconds) override;

private:
    bool isTouched() const;
    void layOut();
    void scrollToEnd();
    void openMenu(ChatMessageCell& row);

    e_ChatChannel m_channel;
    std::deque<Ref<ChatMessageCell>> m_rows;  // oldest first
    Ref<ChatNameMenu> m_menu;
    bool m_scrollsLater = false;  // scrolls to the newest message when the touch ends or the menu closes
    std::function<void()> m_write;
};
