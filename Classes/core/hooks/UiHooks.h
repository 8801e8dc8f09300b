// What the core asks of the widgets; the other rooms' functions stand in `hooks/`. Until a function is filled
// in, a call logs one line.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/Command.h"
#include "engine/base/registered.h"
#include "engine/node.h"

// The parts of the main frame around a screen.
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

// The server says no: to which request, by which message, and with which of that message's own numbers.
struct Refusal {
    e_command request{}, reply{};
    std::int64_t code = 0;
};

struct UiHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(const std::string& text, int style)> toast{"toast"};
    Hook<void(const AlertRequest&)> alert{"alert box"};
    // The modal waiting overlay, with the seconds until its spinner shows. It goes with the scene.
    Hook<void(Node* parent, float spinnerDelay)> showWaiting{"waiting overlay"};

    // Called while the refusal is being told, after the truth has been asked for.
    Hook<void(const Refusal&)> refused{"refusals"};

    Hook<Ref<Layer>(Ref<Layer> screen, FrameParts parts)> frameScreen{"main frame"};
};

inline UiHooks& uiHooks() {
    static auto* hooks = new UiHooks;
    return *hooks;
}

// How often the player has been told something, in a toast or a box.
inline int& timesTold() {
    static int times = 0;
    return times;
}
// A short toast.
inline void ShowLightweightNotification(const std::string& text, int style = 0) {
    if (text.empty())
        return;
    ++timesTold();
    uiHooks().toast(text, style);
}
