// Power that came back while the player had no room for it; gems bring it back.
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
