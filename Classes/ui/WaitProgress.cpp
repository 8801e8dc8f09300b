// The waiting overlay.
#include "Classes/ui/WaitProgress.h"

#include "Classes/core/Belongings.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/MainFrameScene.h"
#include "Classes/ui/Refusals.h"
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
        return wait->leave();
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

struct WaitProgress::Order {
    Outcome outcome;
    std::function<void()> refresh;  // draws the page from what is true
    Belongings before;
};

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

Ref<WaitProgress> WaitProgress::order(Node& screen, e_command command, std::string_view body, Outcome outcome,
                                      std::function<void()> refresh) {
    auto overlay = news(screen, std::move(outcome), std::move(refresh));
    overlay->m_ticket = ::ask(screen, command, body, true);
    GameSceneManager::SharedGameSceneManager()->hold(*overlay);
    return overlay;
}

Ref<WaitProgress> WaitProgress::news(Node& screen, Outcome outcome, std::function<void()> refresh) {
    auto overlay = cover(withBars(screen));
    overlay->m_order = std::make_shared<Order>(Order{std::move(outcome), std::move(refresh), Belongings()});
    return overlay;
}

// --- the answer

void WaitProgress::beforeMessage(e_command) {
    const Answered* const answered = server().answered();
    if (m_ticket == 0 || !answered || !answered->isLast || answered->question.ticket != m_ticket)
        return;
    s_answered = this;
    m_page = parent();
    end();
    if (m_order)  // the next tap would hit what lay below
        director().touches().somethingChanges();
}

void WaitProgress::OnLoginCallBack(LoginResult& reply) {
    if (reply.result != 0)
        return;
    m_isAnotherTry = true;
    m_tickCount = 0;
    if (m_ticket == 0 && !m_order)
        return;
    if (m_awaitsTruth || server().isAwaited(m_ticket))
        return;
    if (m_order)  // went out on an older connection
        awaitOutcome();
}

void WaitProgress::awaitTruth(const Order& order, std::function<void()> then) {
    m_awaitsTruth = true;
    m_whenTrue = std::move(then);
    if (const Question& question = order.outcome.question; question.command != e_command())
        m_truthTicket = ::ask(*parent(), question.command, std::string_view(question.body));
}

// --- a lost answer

void WaitProgress::tellFromTruth() {
    m_tickCount = 0;
    g_lander.fetchTruth();
    awaitOutcome();
}

void WaitProgress::awaitOutcome() {
    awaitTruth(*m_order, [order = m_order] { tellOutcome(*order); });
}

// As its answer would have told it, over the page as it is now.
void WaitProgress::tellOutcome(const Order& order) {
    const Outcome& outcome = order.outcome;
    const bool isThere = outcome.isThere ? outcome.isThere() : order.before.haveChanged();
    const Gained gained(order.before);
    if (isThere && outcome.show)
        return outcome.show(gained);
    if (order.refresh)
        order.refresh();
    const std::string news = outcome.words ? LocalizedText(outcome.words) : gained.news();
    ShowLightweightNotification(!isThere       ? LocalizedText("order_lost")
                                : news.empty() ? LocalizedText("order_done")
                                               : news);
}

// Whoever leaves the page hears after the next login whether what he owns has changed; no page is there to
// tell more.
void WaitProgress::leave() {
    const auto order = m_order;
    end();
    if (!order)
        return;
    const auto look = [order, isAsked = false](float) mutable {
        isAsked = isAsked || !g_lander.knowsTruth();
        if (g_lander.getLoginState() && (!isAsked || !g_lander.knowsTruth()))
            return;
        director().timers().stop(order.get(), "left");
        const bool isSeen = !order->outcome.isThere || order->before.haveChanged();  // else on its page only
        if (g_lander.getLoginState() && isSeen)
            tellOutcome({{.words = order->outcome.words}, {}, order->before});
    };
    director().timers().start(order.get(), "left", {.realTime = true}, look);
}

// --- a refusal

const WaitProgress* WaitProgress::answered() {
    const Answered* const answered = server().answered();
    return s_answered && answered && s_answered->m_ticket == answered->question.ticket ? s_answered.get()
                                                                                       : nullptr;
}

Room WaitProgress::neededRoom() const {
    return m_order ? m_order->outcome.room : Room();
}

void WaitProgress::drawFromTruth(std::function<void(Node&)> then) const {
    cover(*m_page)->awaitTruth(*m_order, [page = m_page, order = m_order, then = std::move(then)] {
        if (order->refresh)
            order->refresh();
        // It may have led the player to another page.
        const bool isHere = page && &sceneOf(*page) == director().runningScene();
        then(isHere ? *page : pageInSight());
    });
}

// --- no answer

// A question goes out again with the next login, and what became of an order is asked then: the player
// needn't do anything as long as the connection can be taken up.
void WaitProgress::update(float) {
    const bool awaitsServer = m_failed || m_ticket != 0 || m_order || m_awaitsTruth;
    if (awaitsServer && !server().isOpen() && !g_lander.keepsConnection())
        fail();
    if (m_awaitsTruth && g_lander.knowsTruth() && !server().isAwaited(m_truthTicket)) {
        const auto goOn = m_whenTrue;
        end();
        if (goOn)
            goOn();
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

// Another try begins anew with the login: a slow server gets more time for each.
void WaitProgress::TimeCallBack() {
    if (++m_tickCount <= std::max(kTimeLimit, g_lander.patience()) || m_manuallyRemove)
        return;
    g_lander.waitLonger(m_tickCount);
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
