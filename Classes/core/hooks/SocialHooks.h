// What lower rooms ask of chat, friends and sharing. Until a function is filled in, a call logs one line.
#pragma once

#include <optional>
#include <string>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// What the player shows off: the name that is read, and the tag that is sent. Empty: nothing.
struct ChatLink {
    std::string name, tag;
};

struct SocialHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(Node* scene)> addChatButton{"chat button"};
    // Over the new scene, after the player has left the chat: ready for writing with what he picked, or for
    // reading when there is no link.
    Hook<void(std::optional<ChatLink> link)> reopenChat{"chat opened again"};
    Hook<void()> releaseChat{"chat released"};
    // True when the player is being asked whether to share: the screen then stays.
    Hook<bool(int event, int value, const std::string& text)> share{"share event"};
};

inline SocialHooks& socialHooks() {
    static auto* hooks = new SocialHooks;
    return *hooks;
}
