// The hub of the events: their tabs, and below the tabs the page of the chosen event.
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
    void OnSingleRechargeRecordCallback(AckSingleRechargeRecord&) override { markAnswered(kBigRecharge); }
    void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus&) override { markAnswered(kFirstRecharge); }
    void OnRebateStatusCallback(AckConsumeTotalList&) override { markAnswered(kRebate); }
    void OnReqOfflineRewardCallback(OfflineReward&) override { markAnswered(kMissedPower); }
    // Gems paid for missed power count for the rebate, so the number on the rebate's tab may change.
    void OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult&) override { ask(*this, e_command::getRebates); }
    void OnQuestErrorCallback(ErrorNo&) override;

private:
    enum Question {  // bits, in the order of `tabQuestions()`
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
    void markAnswered(Question which);
    void initialize();
    void dress(Node& head, const Tab& tab) const;
    int indexOf(int type) const;
    void updateTime();
    void choose(int index);
    void createChildLayer(const EventPage& page);
    void openFirstAvailable();

    int m_answered = 0;
    std::vector<Tab> m_tabs;
    Ref<WaitProgress> m_wait;  // covers the page until the tabs are known
    Ref<HeadStrip> m_strip;
    const EventPage* m_shown = nullptr;
    Ref<Node> m_page;
    Arrows m_arrows;
    Ref<Sprite> m_pic2;
};
