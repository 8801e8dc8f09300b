// What lower rooms ask of chat, friends and sharing. Until a function is filled in, a call logs one line.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct SocialHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(Node* scene)> addChatButton{"chat button"};
    Hook<void()> releaseChat{"chat released"};
    // True when the player is being asked whether to share: the screen then stays.
    Hook<bool(int event, int value, const std::string& text)> share{"share event"};
};

inline SocialHooks& socialHooks() {
    static auto* hooks = new SocialHooks;
    return *hooks;
}
