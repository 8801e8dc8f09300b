// Answers the requests of the page of events, for pictures, which have no server.
//
//     {"tasks", SCENE_ACTIVITIES, [] { becomeSamplePlayer(); activityState().childType = EVENT_TASKS; },
//     0.1f, enterEvents()}
#pragma once

#include "Classes/core/state/ActivityState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "tests/support/pictures.h"

// For `PictureState::act`: tells the page that there are no recharges and rebates, then calls `then`.
inline std::function<void()> enterEvents(std::function<void()> then = {}) {
    return [then = std::move(then)] {
        uncover();
        tellPages([](IEventObserver& screen) {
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
