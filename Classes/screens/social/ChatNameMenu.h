// What can be done with the player whose name was tapped in the chat: write to him alone, befriend him, fight
// him.
#pragma once

#include "Classes/screens/social/ChatMessageCell.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class ChatNameMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

    // Beside the name, over the next messages.
    void showAt(ChatMessageCell& row);
    void hide();
    bool contains(const Touch& touch) const;

    std::function<void()> write;  // to whom chatState().selectId says

private:
    void addFriend();
    void fight();

    Ref<ControlButton> m_pmButton, m_addButton, m_pkButton;
    Ref<Node> m_threeButton, m_threeButtonLayer;
};
