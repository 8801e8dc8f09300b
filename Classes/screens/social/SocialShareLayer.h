// The box where the player shares an event. He can change the offered text.
#pragma once

#include "Classes/ui/DeviceTextBox.h"
#include "Classes/ui/PopBox.h"

class SocialShareLayer : public ModalLayer, public DesignerOwner {
public:
    explicit SocialShareLayer(std::string text) : m_offered(std::move(text)) {}
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

private:
    const std::string m_offered;
    Ref<Sprite> m_bgPic;
    Ref<ControlButton> m_buttons[3];
    Ref<DeviceTextBox> m_text;
};
