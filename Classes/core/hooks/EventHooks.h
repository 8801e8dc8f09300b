// Functions of events and tasks that lower rooms call. Until one is registered, a call only logs a line.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// Tag of the layer that dims the scene below the task list. The list removes the layer when it closes.
inline constexpr int kTaskOverlayTag = 100;

struct EventHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    // Adds the task list above the dimmed scene.
    Hook<void(Node* scene)> openTaskList{"task list"};
    Hook<int()> beginnerAwardDay{"beginner award"};  // 0: no award is waiting
    Hook<void(Node* frame, std::function<void()> finished)> showBeginnerAward{"beginner award panel"};
};

inline EventHooks& eventHooks() {
    static auto* hooks = new EventHooks;
    return *hooks;
}
