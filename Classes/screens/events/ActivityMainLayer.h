// The events: their tabs, and below them the page of the chosen one.
#pragma once

#include <vector>

#include "Classes/core/Replies.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/designer.h"

class ActivityMainLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnOrderPaySuccess(OrderPaySuccess&) override { askAgain(); }
    void OnSingleRechargeRecordCallback(AckSingleRechargeRecord&) override { arrive(kBigRecharge); }
    void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus&) override { arrive(kFirstRecharge); }
    void OnRebateStatusCallback(AckConsumeTotalList&) override { arrive(kRebate); }
    void OnReqOfflineRewardCallback(OfflineReward&) override { arrive(kMissedPower); }
    // Its gems count on another page, whose tab tells what waits there.
    void OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult&) override { ask(*this, e_command::getRebates); }
    void OnQuestErrorCallback(ErrorNo&) override;

private:
    enum Arrival {  // in the order of the questions
        kBigRecharge = 1,
        kFirstRecharge = 2,
        kRebate = 4,
        kMissedPower = 8,
        kAll = 15
    };
    struct Tab {
        const EventPage* page;
        int rewards;
        bool operator==(const Tab&) const = default;
    };

    void askAgain();
    void arrive(Arrival which);
    void initialize();
    void dress(Node& head, const Tab& tab) const;
    int indexOf(int type) const;
    void updateTime();
    void choose(int index);
    void createChildLayer(const EventPage& page);
    void openAny();

    int m_arrived = 0;
    std::vector<Tab> m_tabs;
    Ref<WaitProgress> m_wait;  // until the tabs are known
    Ref<HeadStrip> m_strip;
    const EventPage* m_shown = nullptr;
    Ref<Node> m_page;
    Ref<Sprite> m_left, m_right, m_pic2;
};
