// A box over the options hub that connects a social account with the game. A tap beside it closes it
// at once when it opens for the first time; later the first one is forgiven.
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
    void hearResult();
    void showState(bool isBound);

    bool m_isClickedOnce;  // the next tap beside it closes it
    Ref<Sprite> m_background;
    Ref<TextLabel> m_state;
    Ref<ControlButton> m_sina, m_tencent, m_renren;
};
