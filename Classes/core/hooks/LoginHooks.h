// What lower rooms ask of the login screens. Until a function is filled in, a call logs one line.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct LoginHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    // Over a framed screen; paid only when no change of name is free.
    Hook<void(Node* frame, std::function<void()> renamed)> openRename{"rename box"};
};

inline LoginHooks& loginHooks() {
    static auto* hooks = new LoginHooks;
    return *hooks;
}
