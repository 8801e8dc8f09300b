// A box over the options hub that connects a social account with the game. A tap beside it hides it.
#pragma once

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class SocialSettingLayer : public ModalLayer, public DesignerOwner {
public:
    bool init() override;
    void onExit() override;
    void bind(Bindings& file) override;
    void touchEnded(Touch& touch) override;

    // Until then the first tap beside the box only counts.
    void setIsClickedOnce(bool clicked) { m_isClickedOnce = clicked; }

private:
    void bindWeibo();
    void bindOther();
    void hearResult();
    void showState(bool isBound);

    bool m_isClickedOnce = false;
    Ref<Sprite> m_background;
    Ref<TextLabel> m_state;
    Ref<ControlButton> m_sina, m_tencent, m_renren;
};
