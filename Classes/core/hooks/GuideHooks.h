// Functions of stories and lessons that lower rooms call. Until one is registered, a call only logs a line.
#pragma once

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct GuideHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(int stage)> setStoryStage{"story stage"};
};

inline GuideHooks& guideHooks() {
    static auto* hooks = new GuideHooks;
    return *hooks;
}
