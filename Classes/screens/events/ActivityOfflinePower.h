// The event page of missed power, which the player didn't get because his power was full. Gems buy it back.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Q9CCB.h"

class ActivityOfflinePower : public Layer, public IEventObserver {
public:
    bool init() override;
    void OnReqOfflineRewardCallback(OfflineReward&) override { fresh_info(); }
    void OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult& reply) override;

private:
    void fresh_info();
    void fillPowerBtnClick();
    Ref<Q9CCB> m_file;
};
