// Lies over a screen while an answer of the server is awaited: takes every touch, shows a spinner after a
// moment, and after 20 seconds says that the server does not answer. Who added it takes it away again; it
// goes by itself when the server answers with an error or refuses the login.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/color_layer.h"

class SurePopBox;

class WaitProgress : public ColorLayer, public IEventObserver {
public:
    static constexpr int kTag = 456789;

    WaitProgress();
    // The usual way: over `screen`, and off again. `timedOut` replaces the message and what it leads to.
    static Ref<WaitProgress> cover(Node& screen, std::function<void()> timedOut = {});
    static void uncover(Node& screen) { screen.removeChildByTag(kTag); }

    // It also goes by itself when this message comes.
    void waitFor(e_command answer) { m_answer = answer; }
    void setDelayTime(float seconds) { m_delayTime = seconds; }
    void setManuallyRemove(bool manually) { m_manuallyRemove = manually; }
    // After a successful reconnect the last request is sent again.
    void needResendMsg(bool needed) { m_needResendMsg = needed; }
    // Called instead of the message, or, without `onTimeout`, when the message is confirmed.
    void setDelegate(std::function<void()> handler, bool onTimeout);

    void onEnter() override;
    void onExit() override;
    bool touchBegan(Touch&) override { return isVisible(); }
    void heard(e_command message) override;
    void OnLoginCallBack(LoginResult& reply) override;

private:
    void Display();
    void TimeCallBack();
    void showNoAnswer();
    void sureCallback();
    void connectServer();
    void showSpinner(bool shown);

    std::function<void()> m_handler;
    bool m_onTimeout = true;
    bool m_isShowing = false, m_manuallyRemove = false, m_needResendMsg = false;
    int m_tickCount = 0;
    e_command m_answer{};
    float m_delayTime = 2;
    Ref<Node> m_spinner;
};
