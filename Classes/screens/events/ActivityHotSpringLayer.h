// The hot spring: whoever comes at the right time takes power.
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
    Ref<Sprite> m_timeLabel;  // with all that tells the time
    Ref<TextLabel> m_hour, m_minute, m_second, m_textLabel;
    std::string m_invitation;
};
