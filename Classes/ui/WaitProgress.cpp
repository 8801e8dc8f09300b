// Covers a screen while an answer of the server is awaited.
#include "Classes/ui/WaitProgress.h"

#include "Classes/core/Belongings.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NewDay.h"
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

// Returns the node to cover: in a framed screen the frame, so that its bars are darkened too. A box in the
// frame has darkened the bars already, so only the box is covered; the cover is removed with the box.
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

// Ends all covers first, since the page can't change while an order's cover is open.
void leavePage() {
    endWaits(*director().runningScene());
    GameSceneManager::SharedGameSceneManager()->goBack();
}

}  // namespace

struct WaitProgress::Order {
    Outcome outcome;
    std::function<void()> refresh;  // draws the page from the player's current data
    Belongings before;
    std::shared_ptr<const Order> cause;  // the order whose answer led to this order, or null
    bool wasSent = true;                 // false: the order was held back, then dropped

    Order withoutPage() const {
        return {{.words = outcome.words},
                {},
                before,
                cause ? std::make_shared<const Order>(cause->withoutPage()) : nullptr};
    }
};

WaitProgress::WaitProgress() : m_began(engine::steadySeconds()) {
    setRealTime(true);  // not affected by a battle's speed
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
    const bool isSentAtOnce = outcome.isPaid || !awaitsToday();
    auto overlay = news(screen, std::move(outcome), std::move(refresh));
    overlay->m_send = [overlay = overlay.get(), page = Weak<Node>(&screen), command,
                       body = std::string(body)] {
        if (page)
            overlay->m_ticket = ::ask(*page, command, body, true);
    };
    if (isSentAtOnce)
        std::exchange(overlay->m_send, nullptr)();
    GameSceneManager::SharedGameSceneManager()->hold(*overlay);
    return overlay;
}

Ref<WaitProgress> WaitProgress::news(Node& screen, Outcome outcome, std::function<void()> refresh) {
    auto overlay = cover(withBars(screen));
    overlay->m_order = std::make_shared<Order>(Order{std::move(outcome), std::move(refresh), Belongings(),
                                                     answered() ? answered()->m_order : nullptr});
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
    if (m_order)  // ignores a quick second tap, which would hit what the cover has hidden
        director().touches().somethingChanges();
}

void WaitProgress::OnLoginCallBack(LoginResult& reply) {
    if (reply.result != 0)
        return;
    m_isAnotherTry = true;
    m_tickCount = 0;
    if ((m_ticket == 0 && !m_order) || m_send)
        return;
    if (m_awaitsPlayerState || server().isAwaited(m_ticket))
        return;
    if (m_order)  // its answer is lost: the order was sent over an older connection
        awaitOutcome();
}

void WaitProgress::awaitPlayerState(const Order& order, std::function<void()> then) {
    m_awaitsPlayerState = true;
    m_whenUpdated = std::move(then);
    if (const Question& question = order.outcome.question; question.command != e_command())
        m_extraTicket = ::ask(*parent(), question.command, std::string_view(question.body));
}

// Sends an order that was held back until the new day's values arrived. Drops it if the player's belongings
// have changed meanwhile: he has played on another device, so the price that he has seen may be out of date.
void WaitProgress::sendLate() {
    const auto send = std::exchange(m_send, nullptr);
    if (!m_order->before.haveChanged())
        return send();
    const auto order = m_order;
    end();
    director().touches().somethingChanges();  // ignores a quick tap: it was meant for the old price
    if (order->refresh)
        order->refresh();
    ShowLightweightNotification(LocalizedText("order_lost"));
}

// --- a lost answer

void WaitProgress::showRealOutcome() {
    m_tickCount = 0;
    g_lander.fetchPlayerState();
    awaitOutcome();
}

void WaitProgress::awaitOutcome() {
    awaitPlayerState(*m_order, [order = m_order] { showOutcome(*order); });
}

// Shows the order's success, or says that nothing has changed.
void WaitProgress::showOutcome(const Order& order) {
    const Outcome& outcome = order.outcome;
    const bool isThere = order.wasSent && (outcome.isThere ? outcome.isThere() : order.before.haveChanged());
    if (!isThere && order.cause)  // shows the outcome of the order that caused this order
        return showOutcome(*order.cause);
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

// Ends the wait, since the player leaves the page. After the next login a toast says how the order has ended,
// if what the player owns tells it.
void WaitProgress::leave() {
    const auto order = m_order;
    const bool wasSent = !m_send;
    end();
    if (!order || order->outcome.isPaid)  // a payment's arrival is reported without the order
        return;
    const auto look = [order, wasSent, isAsked = false](float) mutable {
        isAsked = isAsked || !g_lander.hasPlayerState();
        if (g_lander.getLoginState() && (!isAsked || !g_lander.hasPlayerState()))
            return;
        director().timers().stop(order.get(), "left");
        // `isThere` may need the page, which is gone. An order with an `isThere` needn't change what the
        // player owns: if nothing has changed, its outcome stays unknown, and no toast appears.
        const bool isSeen = !wasSent || !order->outcome.isThere || order->before.haveChanged();
        Order left = order->withoutPage();
        left.wasSent = wasSent;
        if (g_lander.getLoginState() && isSeen)
            showOutcome(left);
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

void WaitProgress::refreshPage(std::function<void(Node&)> then) const {
    cover(*m_page)->awaitPlayerState(*m_order, [page = m_page, order = m_order, then = std::move(then)] {
        if (order->refresh)
            order->refresh();
        // `refresh` may have opened another page.
        const bool isHere = page && &sceneOf(*page) == director().runningScene();
        then(isHere ? *page : pageInSight());
    });
}

// --- no answer

// A lost connection is a failure only if the first tries don't restore it (`Lander::keepsConnection`): after
// a reconnect, the client sends a plain request again, and finds out how an order has ended.
void WaitProgress::update(float) {
    const bool awaitsServer = m_failed || m_ticket != 0 || m_order || m_awaitsPlayerState;
    if (awaitsServer && !server().isOpen() && !g_lander.keepsConnection())
        fail();
    if (m_awaitsPlayerState && g_lander.hasPlayerState() && !server().isAwaited(m_extraTicket)) {
        const auto goOn = m_whenUpdated;
        end();
        director().touches().somethingChanges();  // ignores a quick tap: it was meant for the old page
        if (goOn)
            goOn();
    }
    if (m_send && !awaitsToday())
        sendLate();
    if (!isOnStage())  // the wait may have ended
        return;
    if (m_isDue && !m_spinner && isFirst())
        Display();
    if (m_spinner)
        m_spinner->setVisible(!g_lander.isAsking());
}

// Of several covers on a screen only the first darkens it.
bool WaitProgress::isFirst() const {
    for (const auto& other : parent()->children())
        if (const auto* wait = dynamic_cast<const WaitProgress*>(other.get()))
            return wait == this;
    return true;
}

// Each login restarts the count of seconds. A slow server gets more time after each failure.
void WaitProgress::TimeCallBack() {
    if (++m_tickCount <= std::max(kTimeLimit, g_lander.patience()) || m_manuallyRemove)
        return;
    g_lander.waitLonger(m_tickCount);
    fail();
}

void WaitProgress::fail() {
    m_tickCount = 0;
    if (&sceneOf(*this) != director().runningScene())
        return;  // the player is leaving: the message would open on the next screen, even on the title
    if (m_failed) {
        const auto failed = m_failed;  // a copy, since the call may end this wait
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

// --- what the player sees

void WaitProgress::setDelayTime(float seconds) {
    startTimer("due", {.interval = seconds, .repeats = 0, .realTime = true},
               [this](float) { m_isDue = true; });
}

// A tap shows the spinner at once, unless it is the second tap of a double tap.
bool WaitProgress::touchBegan(Touch&) {
    m_isDue = m_isDue || engine::steadySeconds() - m_began > engine::QuickTaps::kSecondTap;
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
