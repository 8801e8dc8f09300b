// The event page "Spend and receive": rewards for the gems spent since the event began.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/events/OfferList.h"

class ActivityRebateLayer : public Layer, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void OnRebateGetCallback(AckConsumeTotalReward& reply) override;
    void OnRebateStatusCallback(AckConsumeTotalList&) override { m_list->refresh(); }

private:
    void take(std::uint32_t total);
    Ref<OfferList> m_list;
};
