// Tasks, the hot spring and the server's notices.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"

// Only state 1 has a stated meaning, so compare with 1 rather than testing for a value other than
// 0.
struct TaskData : Record<TaskData> {
    std::uint32_t taskId = 0;
    std::uint32_t state = 0;  // 1: finished, the reward waits
    std::uint32_t progress = 0;
    static bool fields(auto& io, auto& record) { return io(record.taskId, record.state, record.progress); }
};

// A request without content: `io()` is called with no fields, and the record parameter has no name
// because nothing reads it. The function is still there so that this type has the same form as the
// other records.
struct GetMyTask : Record<GetMyTask> {
    static bool fields(auto& io, auto&) { return io(); }
};

struct ReqGetTaskReward : Record<ReqGetTaskReward> {
    std::uint32_t taskId = 0;
    static bool fields(auto& io, auto& record) { return io(record.taskId); }
};

struct ResultMyTask : Record<ResultMyTask> {
    std::vector<TaskData> tasks;
    static bool fields(auto& io, auto& record) { return io(record.tasks); }
};

// Check `rewardKind` for `kSentByLetter`, which is 100, before reading it as a kind of reward; it
// then means a refusal, and `rewardValue` is no amount to hand out. `nextTask` is a whole
// `TaskData`, and its `taskId` stays 0 if none was filled in.
struct ResultTaskReward : Record<ResultTaskReward> {
    bool success = false;
    std::uint32_t taskId = 0;
    std::uint32_t rewardKind = 0;  // an `S_TaskConfig::RewardKind`
    std::uint32_t rewardValue = 0;
    TaskData nextTask;
    CardData card;
    std::uint32_t powerTimeBase = 0;
    std::uint32_t serverTime = 0;
    EquipData equip;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.taskId, record.rewardKind, record.rewardValue, record.nextTask,
                  record.card, record.powerTimeBase, record.serverTime, record.equip);
    }
};

struct NotifyFinishTask : Record<NotifyFinishTask> {
    std::uint32_t taskId = 0;
    std::uint32_t state = 0;
    std::uint32_t progress = 0;
    static bool fields(auto& io, auto& record) { return io(record.taskId, record.state, record.progress); }
};

// Unlike `NotifyFinishTask` it has no `state`, so the state already known for the task must be
// kept when the progress is updated.
struct NotifyTaskProcess : Record<NotifyTaskProcess> {
    std::uint32_t taskId = 0;
    std::uint32_t progress = 0;
    static bool fields(auto& io, auto& record) { return io(record.taskId, record.progress); }
};

struct AckHotSpring : Record<AckHotSpring> {
    // The numbers are written out because they have gaps; other values need a fallback.
    enum Verdict : std::uint32_t { taken = 0, notNow = 10, powerIsFull = 12 };
    std::uint32_t result = taken;
    std::uint32_t power = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.power); }
};

// Despite its name `state` is a time: 90 means the spring opens in a minute and a half. An
// unfilled record, with 0, therefore looks like an open spring.
struct AckHotSpringState : Record<AckHotSpringState> {
    std::uint32_t state = 0;  // seconds until the spring opens; 0: it is open
    std::uint32_t taken = 0;
    static bool fields(auto& io, auto& record) { return io(record.state, record.taken); }
};

struct AckRewardToken : Record<AckRewardToken> {
    std::int32_t amount = 0;
    std::int32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.amount, record.gems); }
};

struct Bulletin : Record<Bulletin> {
    std::vector<std::string> lines;
    static bool fields(auto& io, auto& record) { return io(record.lines); }
};

struct OneBroadcast : Record<OneBroadcast> {
    // Runs from 1 to 5, with `towerClimbed` as 5; the default 0 is none of them. `uint8_t` is a
    // character type on common platforms, so convert `kind` to an integer before writing it to a
    // stream.
    enum Kind : std::uint8_t { cardDrawn = 1, equipDrawn, evolved, plain, towerClimbed };
    std::string text;
    std::uint16_t priority = 0;
    std::uint8_t kind = 0;
    std::uint32_t configId = 0;
    std::uint32_t value = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.text, record.priority, record.kind, record.configId, record.value);
    }
};

struct Broadcasts : Record<Broadcasts> {
    std::vector<OneBroadcast> broadcasts;
    static bool fields(auto& io, auto& record) { return io(record.broadcasts); }
};
