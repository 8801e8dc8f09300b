// The box over the options page that connects social accounts with the game. A tap beside the box closes it;
// if the box is opened again before the player leaves the page, closing it takes two taps.
#pragma once

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class SocialSettingLayer : public ModalLayer, public DesignerOwner {
public:
    explicit SocialSettingLayer(bool isClickedOnce) : m_isClickedOnce(isClickedOnce) {}
    bool init() override;
    void onExit() override;
    void bind(Bindings& file) override;
    void touchEnded(Touch& touch) override;

private:
    void bindWeibo();
    void bindOther();
    void listenForResult();
    void showState(bool isBound);

    bool m_isClickedOnce;  // the next tap beside the box closes it
    Ref<Sprite> m_background;
    Ref<TextLabel> m_state;
    Ref<ControlButton> m_sina, m_tencent, m_renren;
};
