// The input field over the chat window. A message to a channel can link to a hero or a piece of gear; the
// text is kept while the player leaves to choose the hero or gear.
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/ui/DeviceTextBox.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class ChatInputLayer : public Layer, public DesignerOwner {
public:
    explicit ChatInputLayer(std::function<void()> closed) : m_closed(std::move(closed)) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Opens the field for a message to the open channel, or for a private one to `chatState().selectId`.
    void open(bool isPrivate);
    void close();

    bool wantsTouches() const override { return isVisibleWithAncestors(); }
    bool touchBegan(Touch& touch) override;

private:
    void cancel();
    void send();
    void pick(SCENE_ID list);
    void setAddedButtonVisble(bool visible);

    std::function<void()> m_closed;
    Ref<DeviceTextBox> m_text;
    Ref<Sprite> m_bgPic;
    Ref<TextLabel> m_heading;
    Ref<ControlButton> m_cancelButton, m_sendButton, m_showButton, m_fairyButton, m_equipButton;
    Ref<Node> m_worldBg;
    bool m_isPrivate = false;
};
