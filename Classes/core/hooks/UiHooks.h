// Functions of the widgets that the core calls. Until one is registered, a call only logs a line. The other
// headers in `hooks/` do the same for other parts of the game.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/Command.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// Which parts of the main frame are shown around a screen.
struct FrameParts {
    bool playerBar = true, downBar = true, fireflies = true;
};

struct AlertButton {
    std::string title;
    std::function<void()> callback;  // may be empty: the button only closes the box
};
struct AlertRequest {
    std::string text;
    Node* parent = nullptr;  // null: the running scene
    int z = 1000;
    std::vector<AlertButton> buttons;  // one to four
};

// A refusal by the server: the refused request, the message that refuses it, and that message's error code.
struct Refusal {
    e_command request{}, reply{};
    std::int64_t code = 0;
};

struct UiHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(const std::string& text, int style)> toast{"toast"};
    Hook<void(const AlertRequest&)> alert{"alert box"};
    // Covers `parent` with the modal waiting overlay. `spinnerDelay`: seconds until its spinner shows.
    Hook<void(Node* parent, float spinnerDelay)> showWaiting{"waiting overlay"};

    // Shows why a request was refused. To be called while the refusing message is being handled.
    Hook<void(const Refusal&)> refused{"refusals"};

    Hook<Ref<Layer>(Ref<Layer> screen, FrameParts parts)> frameScreen{"main frame"};
};

inline UiHooks& uiHooks() {
    static auto* hooks = new UiHooks;
    return *hooks;
}

// Shows a short toast; nothing for an empty text.
inline void ShowLightweightNotification(const std::string& text, int style = 0) {
    if (!text.empty())
        uiHooks().toast(text, style);
}
