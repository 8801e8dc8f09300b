// The box where the player shares an event.
#include "Classes/screens/social/SocialShareLayer.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/screens/social/SocialHelper.h"

void SocialShareLayer::bind(Bindings& file) {
    file.member("bgPic", m_bgPic);
    file.member("facebookButton", m_buttons[0]);
    file.member("closeButton", m_buttons[1]);
    file.member("shareButton", m_buttons[2]);
    file.button("socialButtonCallBack", [] {});  // only one network is shown: there is nothing to choose
    file.button("closeCallback", [this] { removeFromParent(); });
    file.button("shareCallBack", [this] { SocialHelper::shareWithFacebook(m_text->content()); });
}

bool SocialShareLayer::init() {
    if (!loadDesignerFile(*this, "share_ccbi"))
        return false;
    for (const auto& button : m_buttons)
        button->setTouchNumber(kBoxButtonTouch);
    m_bgPic->setVisible(false);
    const DeviceTextBox::Look look{
        .x = 0.835, .y = 0.331, .style = "share_box", .color = static_cast<int>(0xFF000000), .most = 300};
    const Size size = m_bgPic->contentSize();
    m_text = create<DeviceTextBox>(look, size);
    m_text->setAnchor({0.5f, 0.5f});
    m_text->setPosition(m_bgPic->position());
    addChild(m_text, 1);
    return true;
}

// Opens the device's text box, which closes by itself when this layer leaves the stage.
void SocialShareLayer::onEnter() {
    ModalLayer::onEnter();
    m_text->open(m_offered);
}
