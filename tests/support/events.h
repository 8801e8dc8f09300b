// The page of events without a server, for pictures: what it asks is answered from the client's own state.
//
//     {"tasks", SCENE_ACTIVITIES, [] { becomeSamplePlayer(); activityState().childType = EVENT_TASKS; },
//     0.1f, enterEvents()}
#pragma once

#include "Classes/core/state/ActivityState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/director.h"
#include "tests/support/pictures.h"

// Nobody answers in pictures, which screens notice after a while.
inline void uncover() {
    std::vector<engine::Ref<engine::Node>> covers;
    sight::visit(*engine::director().runningScene(), [&covers](engine::Node& node) {
        if (dynamic_cast<WaitProgress*>(&node) || dynamic_cast<PopBox*>(&node))
            covers.emplace_back(&node);
    });
    for (const auto& cover : covers)
        cover->removeFromParent();
}

inline void playUnseen(double seconds) {
    const auto drawer = engine::director().setDrawer(nullptr);
    for (double left = seconds; left > 0; left -= 1.0 / 60)
        engine::director().frame(1.0 / 60);
    engine::director().setDrawer(drawer);
}

// Then the page is there, and `then` happens on it.
inline std::function<void()> enterEvents(std::function<void()> then = {}) {
    return [then = std::move(then)] {
        uncover();
        hear([](IEventObserver& screen) {
            AckSingleRechargeRecord recharges;
            AckDoubleRechargeStatus first;
            AckConsumeTotalList rebates;
            OfflineReward offline = activityState().offline;
            screen.OnSingleRechargeRecordCallback(recharges);
            screen.OnFirstRechargeStatusCallback(first);
            screen.OnRebateStatusCallback(rebates);
            screen.OnReqOfflineRewardCallback(offline);
        });
        playUnseen(1);
        uncover();
        if (then)
            then();
        playUnseen(0.5);
        uncover();
    };
}
