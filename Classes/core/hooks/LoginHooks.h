// Functions of the login screens that lower rooms call. Until one is registered, a call only logs a line.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct LoginHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    // Opens the rename box over a framed screen. Renaming costs gems, unless the player has a free change of
    // name.
    Hook<void(Node* frame, std::function<void()> renamed)> openRename{"rename box"};
};

inline LoginHooks& loginHooks() {
    static auto* hooks = new LoginHooks;
    return *hooks;
}
