// Functions of the battle that the core calls. Until one is registered, a call only logs a line.
#pragma once

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct BattleHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void()> resetBattle{"battle state"};
};

inline BattleHooks& battleHooks() {
    static auto* hooks = new BattleHooks;
    return *hooks;
}
