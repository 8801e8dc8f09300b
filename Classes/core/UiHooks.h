// What the core asks of the rooms above it. Each owner fills in its own function; until then a call logs one
// line.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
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
    int touchNumber = -2147483644;
    std::vector<AlertButton> buttons;  // one to four
};

struct UiHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(const std::string& text, int style)> toast{"toast"};
    Hook<void(const AlertRequest&)> alert{"alert box"};
    // The modal waiting overlay, with the seconds until its spinner shows.
    Hook<void(Node* parent, float spinnerDelay)> showWaiting{"waiting overlay"};
    Hook<void(Node* parent)> hideWaiting{"end of waiting"};

    Hook<Ref<Layer>(Ref<Layer> screen, FrameParts parts)> frameScreen{"main frame"};
    Hook<Ref<Layer>(Ref<Layer> screen, const std::string& title)> frameTestScreen{"test frame"};
    Hook<void(Layer* host)> attachMarquee{"marquee"};
    Hook<void()> detachMarquee{"marquee detached"};
    Hook<void()> clearMarquee{"marquee cleared"};
    Hook<void(Node* scene)> addChatButton{"chat button"};
    Hook<void()> releaseChat{"chat released"};
    // Adds the list above the dimmed scene and blocks the bottom bar until it closes.
    Hook<void(Node* scene)> openTaskList{"task list"};
    Hook<void(int stage)> setStoryStage{"story stage"};
    Hook<void()> resetBattle{"battle state"};
    Hook<int(int cardConfigId)> firstFormOf{"first form of a card"};  // before it evolved; 0: unknown
    // Over the player bar: kind 0 the free change of name, 1 the paid one.
    Hook<void(Node* bar, int kind, std::function<void()> renamed)> openRename{"rename box"};
    // True when the player is being asked whether to share: the screen then stays.
    Hook<bool(int event, int value, const std::string& text)> share{"share event"};
    Hook<int()> beginnerAwardDay{"beginner award"};  // 0: none is due
    Hook<void(Node* frame, std::function<void()> finished)> showBeginnerAward{"beginner award panel"};
    Hook<void(Node* parent, int kind)> showNoticeBoard{"notice board"};  // kind 0 the news, 1 the activities
};

inline UiHooks& uiHooks() {
    static auto* hooks = new UiHooks;
    return *hooks;
}

// A short toast.
inline void ShowLightweightNotification(const std::string& text, int style = 0) {
    if (!text.empty())
        uiHooks().toast(text, style);
}
