// The waiting overlay.
#include "Classes/ui/WaitProgress.h"

#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/net/SocketClient.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/PopBox.h"
#include "engine/action.h"
#include "share/include/LocaleConfig.h"

namespace {

constexpr int kTimeLimit = 20;  // seconds
constexpr int kTouchNumber = -2147483643;

}  // namespace

WaitProgress::WaitProgress() {
    setRealTime(true);  // whatever speed a battle runs at
    listenToTouches(kTouchNumber, true);
    hearReplies(*this);
    startTimer("tick", {.interval = 1, .realTime = true}, [this](float) { TimeCallBack(); });
}

Ref<WaitProgress> WaitProgress::cover(Node& screen, std::function<void()> timedOut) {
    auto overlay = create<WaitProgress>();
    if (timedOut)
        overlay->setDelegate(std::move(timedOut), true);
    screen.addChild(overlay, 100, kTag);
    return overlay;
}

void WaitProgress::heard(e_command message) {
    if (message == m_answer || (message == e_command::errorNo && !m_manuallyRemove))
        removeFromParent();
}

void WaitProgress::OnLoginCallBack(LoginResult& reply) {
    constexpr int kOtherAccount = 2;  // the highest result that leads on
    if (reply.result < 0 || reply.result > kOtherAccount)
        removeFromParent();
}

void WaitProgress::setDelegate(std::function<void()> handler, bool onTimeout) {
    m_handler = std::move(handler);
    m_onTimeout = onTimeout;
}

void WaitProgress::onEnter() {
    ColorLayer::onEnter();
    m_isShowing = true;
    if (m_delayTime <= 0)
        Display();
    else
        runAction(sequence({delay(m_delayTime), call([this] { Display(); })}));
}

void WaitProgress::onExit() {
    m_isShowing = false;
    stopAllTimers();
    stopAllActions();
    removeAllChildren();
    m_spinner = nullptr;
    ColorLayer::onExit();
}

void WaitProgress::Display() {
    if (!m_isShowing || m_spinner)
        return;
    setColor({0, 0, 0});
    setOpacity(100);
    const Point centre{contentSize().width / 2, contentSize().height / 2};
    m_spinner = create<Node>();
    if (const auto panel = create_sprite("loading_png")) {
        panel->setPosition(centre.x, centre.y - 100);
        m_spinner->addChild(panel);
    }
    if (const auto wheel = create_sprite("Progress_png")) {
        wheel->setPosition(centre.x - 30, centre.y - 165);
        wheel->setRealTime(true);
        wheel->runAction(forever(rotateBy(1, 360)));
        m_spinner->addChild(wheel);
    }
    addChild(m_spinner);
}

void WaitProgress::showSpinner(bool shown) {
    if (m_spinner)
        m_spinner->setVisible(shown);
}

void WaitProgress::TimeCallBack() {
    if (!m_isShowing || ++m_tickCount <= kTimeLimit || m_manuallyRemove)
        return;
    stopTimer("tick");
    if (m_handler && m_onTimeout) {
        const auto handler = m_handler;
        return handler();
    }
    SocketClient::GetInstance()->closeSocket();
    showNoAnswer();
}

void WaitProgress::showNoAnswer() {
    if (!m_isShowing)
        return;
    auto box = create<SurePopBox>();
    box->setTexts(LocalizedText("ServerNoAnswer"));
    box->setBtnText(LocalizedText("alertview_confirm"));
    box->setFunc([this] { sureCallback(); });
    addChild(box, 1000);
    showSpinner(false);
}

void WaitProgress::sureCallback() {
    if (!m_isShowing)
        return;
    if (m_handler && !m_onTimeout) {
        const auto handler = m_handler;
        return handler();
    }
    showSpinner(true);
    runAction(sequence({delay(0.2f), call([this] { connectServer(); })}));
}

void WaitProgress::connectServer() {
    if (!SocketClient::GetInstance()->reconnect()) {
        startTimer("again", {.interval = 2, .repeats = 0, .realTime = true},
                   [this](float) { showNoAnswer(); });
        return;
    }
    g_lander.BeginLogin();
    if (m_needResendMsg)
        SocketClient::GetInstance()->resendMsg();
    stopTouches();
    setVisible(false);
    m_isShowing = false;
}
