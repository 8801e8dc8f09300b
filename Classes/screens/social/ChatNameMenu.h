// The menu that a tap on a name in the chat opens: private message, friend request, friendly battle.
#pragma once

#include "Classes/screens/social/ChatMessageCell.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class ChatNameMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

    // Opens the menu beside the row's name, drawn over the other messages.
    void showAt(ChatMessageCell& row);
    void hide();
    bool contains(const Touch& touch) const;

    std::function<void()> write;  // opens the input for a message to `chatState().selectId`

private:
    void addFriend();
    void fight();

    Ref<ControlButton> m_pmButton, m_addButton, m_pkButton;
    Ref<Node> m_threeButton, m_threeButtonLayer;
};
