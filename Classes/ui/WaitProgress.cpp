// The waiting overlay.
#include "Classes/ui/WaitProgress.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/MainFrameScene.h"
#include "engine/action.h"
#include "engine/base/clock.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

namespace {

constexpr int kTimeLimit = 20;  // seconds
constexpr int kTouchNumber = -2147483643;

SocketClient& server() {
    return *SocketClient::GetInstance();
}

// The bars are darkened too: nobody gets on before the answer. A box in the frame has darkened them already;
// when it goes, its wait must go with it.
Node& withBars(Node& screen) {
    auto* const frame = dynamic_cast<MainFrameScene*>(screen.parent());
    return frame && frame->surrounds(screen) ? *frame : screen;
}

void endWaits(Node& node) {
    if (auto* const wait = dynamic_cast<WaitProgress*>(&node))
        return wait->end();
    const auto children = node.children();
    for (const Ref<Node>& child : children)
        endWaits(*child);
}

// No order holds him any more.
void leavePage() {
    endWaits(*director().runningScene());
    GameSceneManager::SharedGameSceneManager()->goBack();
}

}  // namespace

WaitProgress::WaitProgress() : m_began(engine::steadySeconds()) {
    setRealTime(true);  // whatever speed a battle runs at
    listenToTouches(kTouchNumber, true);
    hearEverything(*this, *this);
    startTimer("tick", {.interval = 1, .realTime = true}, [this](float) { TimeCallBack(); });
    setDelayTime(2);
    startUpdates();
}

Ref<WaitProgress> WaitProgress::cover(Node& screen, std::function<void()> failed) {
    auto overlay = create<WaitProgress>();
    overlay->m_failed = std::move(failed);
    screen.addChild(overlay, 100);
    return overlay;
}

Ref<WaitProgress> WaitProgress::ask(Node& screen, e_command command, std::string_view body) {
    auto overlay = cover(withBars(screen));
    overlay->m_ticket = ::ask(screen, command, body);
    return overlay;
}

Ref<WaitProgress> WaitProgress::order(Node& screen, e_command command, std::string_view body,
                                      std::function<void()> refresh) {
    auto overlay = cover(withBars(screen));
    overlay->m_isOrder = true;
    overlay->m_refresh = std::move(refresh);
    overlay->m_ticket = ::ask(screen, command, body, true);
    GameSceneManager::SharedGameSceneManager()->hold(*overlay);
    return overlay;
}

// --- the answer

void WaitProgress::heard(e_command) {
    const Answered* const answered = server().answered();
    if (m_ticket == 0 || !answered || !answered->isLast || answered->question.ticket != m_ticket)
        return;
    if (answered->isRefused)
        explainRefusal();
    end();
    if (m_isOrder)  // the next tap would hit what lay below
        director().touches().somethingChanges();
}

void WaitProgress::OnLoginCallBack(LoginResult& reply) {
    if (reply.result != 0)
        return;
    m_isAnotherTry = true;
    if (m_ticket == 0)
        return;
    m_tickCount = 0;
    m_awaitsTruth = !server().isAwaited(m_ticket);  // an order that went out on an older connection
}

// The page says why, if it knows. Else the player hears at least that it was in vain, and a refused order
// means that the page shows what isn't so any more.
void WaitProgress::explainRefusal() {
    if (server().answered()->question.command == e_command::addFriend)  // has no other answer
        return;
    const auto explain = [page = parent(), isOrder = m_isOrder, refresh = m_refresh,
                          told = timesTold()](float) {
        if (timesTold() != told)
            return;
        ShowLightweightNotification(LocalizedText("unknow_error"));
        if (!isOrder)
            return;
        const auto overlay = cover(*page);
        overlay->m_refresh = refresh;
        overlay->m_awaitsTruth = true;
        g_lander.fetchTruth();
    };
    parent()->startTimer("refused", {.repeats = 0, .realTime = true}, explain);
}

// --- no answer

// A question goes out again with the next login, and what became of an order is asked then: the player
// needn't do anything as long as the connection can be taken up.
void WaitProgress::update(float) {
    const bool awaitsServer = m_failed || m_ticket != 0 || m_awaitsTruth;
    if (awaitsServer && !server().isOpen() && !g_lander.keepsConnection())
        fail();
    if (m_awaitsTruth && g_lander.knowsTruth()) {
        const auto refresh = m_refresh;
        end();
        if (refresh)
            refresh();
    }
    if (!isOnStage())  // whoever heard of the failure has ended the wait
        return;
    if (m_isDue && !m_spinner && isFirst())
        Display();
    if (m_spinner)
        m_spinner->setVisible(!g_lander.isAsking());
}

// Of several waits over a screen one darkens it.
bool WaitProgress::isFirst() const {
    for (const auto& other : parent()->children())
        if (const auto* wait = dynamic_cast<const WaitProgress*>(other.get()))
            return wait == this;
    return true;
}

void WaitProgress::TimeCallBack() {
    if (++m_tickCount > kTimeLimit && !m_manuallyRemove)
        fail();
}

void WaitProgress::fail() {
    m_tickCount = 0;
    if (&sceneOf(*this) != director().runningScene())
        return;  // the player is leaving: it would be told on the next screen, even on the title
    if (m_failed) {
        const auto failed = m_failed;  // may end the wait
        failed();
    } else {
        askToConnectAgain();
    }
}

void WaitProgress::askToConnectAgain() {
    g_lander.askToConnectAgain(std::exchange(m_isAnotherTry, true) ? leavePage : nullptr);
}

void WaitProgress::end() {
    if (m_isAnotherTry)
        g_lander.stopAsking();
    removeFromParent();
}

// --- what is seen

void WaitProgress::setDelayTime(float seconds) {
    startTimer("due", {.interval = seconds, .repeats = 0, .realTime = true},
               [this](float) { m_isDue = true; });
}

// Who taps in vain sees at once why; the second tap of a double tap is none of them.
bool WaitProgress::touchBegan(Touch&) {
    m_isDue = m_isDue || engine::steadySeconds() - m_began > engine::TouchDispatcher::kSecondTap;
    return true;
}

void WaitProgress::Display() {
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
