// Functions of chat, friends and sharing that lower rooms call. Until one is registered, a call only logs a
// line.
#pragma once

#include <optional>
#include <string>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// A link to a thing that the player shows in the chat. Players read the `name`; the `tag`, which follows the
// message's text unseen, tells the game which thing it is. Both are empty if there is no link.
struct ChatLink {
    std::string name, tag;
};

struct SocialHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(Node* scene)> addChatButton{"chat button"};
    // Opens the chat again after the player has left it for another page. With a link, the input field
    // opens too, and the message will contain the link.
    Hook<void(std::optional<ChatLink> link)> reopenChat{"chat opened again"};
    Hook<void()> releaseChat{"chat released"};
    // True if a box asks the player whether to share. A screen that was about to close then stays open.
    Hook<bool(int event, int value, const std::string& text)> share{"share event"};
};

inline SocialHooks& socialHooks() {
    static auto* hooks = new SocialHooks;
    return *hooks;
}
