// The event page of the hot spring, which gives power at certain hours.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class ActivityHotSpringLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnHotSpringStateCallback(AckHotSpringState&) override { show(); }
    void OnHotSpringRewardCallback(AckHotSpring& reply) override;

private:
    void show();
    Ref<ControlButton> m_rewardBtn;
    Ref<Sprite> m_timeLabel;  // parent of the countdown's labels
    Ref<TextLabel> m_hour, m_minute, m_second, m_textLabel;
    std::string m_invitation;
};
