// The event page of the first recharge: a hero as a reward for buying gems for the first time.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class ActivityFirstRechargeLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnTaskRewardCallback(ResultTaskReward& reply) override;
    void OnMyTaskListCallback(ResultMyTask&) override { show(); }
    void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus&) override { show(); }

private:
    void show();
    Ref<ControlButton> m_getBtn, m_headBtn;
    Ref<Sprite> m_sign;
};
// Whether the page's reward, a hero, can be taken now.
bool isFirstRechargeRewardReady();
