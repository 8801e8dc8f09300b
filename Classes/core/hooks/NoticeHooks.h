// Functions of notices and developer screens that lower rooms call. Until one is registered, a call only logs
// a line.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct NoticeHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<void(Layer* host)> attachMarquee{"marquee"};
    Hook<void()> detachMarquee{"marquee detached"};
    Hook<void()> clearMarquee{"marquee cleared"};
    Hook<void(Node* parent, int kind)> showNoticeBoard{"notice board"};  // kind 0: news, 1: activities
    Hook<void()> closeNoticeBoard{"notice board closed"};
    Hook<Ref<Layer>(Ref<Layer> screen, const std::string& title)> frameTestScreen{"test frame"};
};

inline NoticeHooks& noticeHooks() {
    static auto* hooks = new NoticeHooks;
    return *hooks;
}
