// What lower rooms ask of stories and lessons. Until a function is filled in, a call logs one line.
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
