// The event page of the month card, which gives gems every day for a month.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class ActivityMonthCardLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override;
    void OnOrderPaySuccess(OrderPaySuccess& paid) override;

private:
    void show();
    void buyCallback();

    struct {
        std::string days, status;
        Color colour;
    } m_withoutCard;  // the layout's texts and colour for a player without a month card
    Ref<ControlButton> m_buyBtn;
    Ref<TextLabel> m_status, m_descript, m_text;
};
