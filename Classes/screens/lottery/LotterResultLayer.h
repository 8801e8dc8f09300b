// The page that shows what the last draw brought, one thing at a time, with buttons to draw again.
#pragma once

#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class LotterResultLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    // --- a swipe turns the page
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    // A button at the bottom, with its picture and texts.
    struct Choice {
        Ref<ControlButton> button;
        Ref<Sprite> back;
        Ref<TextLabel> text, price = create<TextLabel>();  // "close" has no price
        void setVisible(bool isVisible);
        void move(float x);
        void disable();
    };
    void eggLotteryStyle();
    int pages() const;
    void turnTo(int page);
    Ref<Node> detailsOf(int page) const;
    void again(bool ten);
    void closeCallback();

    const LotterType m_type = drawState().m_lotterType;
    int m_page = 0;
    bool m_hasOfferedShare = false;
    Ref<Node> m_details;
    Ref<ControlButton> m_leftArrowButton, m_rightArrowButton;
    Choice m_one, m_ten, m_close;
};
