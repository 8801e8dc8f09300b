// What lower rooms ask of events and tasks. Until a function is filled in, a call logs one line.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// Of what dims the scene below the list of tasks; the list takes it away when it closes.
inline constexpr int kTaskOverlayTag = 100;

struct EventHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    // Adds the list above the dimmed scene and blocks the bottom bar until it closes.
    Hook<void(Node* scene)> openTaskList{"task list"};
    Hook<int()> beginnerAwardDay{"beginner award"};  // 0: none is due
    Hook<void(Node* frame, std::function<void()> finished)> showBeginnerAward{"beginner award panel"};
};

inline EventHooks& eventHooks() {
    static auto* hooks = new EventHooks;
    return *hooks;
}
