// The event page "Many gems": extra rewards for buying enough gems at once.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/events/OfferList.h"

class ActivitySingleCharge : public Layer, public IEventObserver {
public:
    bool init() override;
    void OnSingleRechargeCallback(AckSingleRechargeReward& reply) override;
    void OnSingleRechargeRecordCallback(AckSingleRechargeRecord&) override { m_list->refresh(); }

private:
    void take(std::uint32_t price);
    Ref<OfferList> m_list;
};
