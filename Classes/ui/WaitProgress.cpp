// The waiting overlay.
#include "Classes/ui/WaitProgress.h"

#include <algorithm>

#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "engine/action.h"
#include "engine/director.h"

namespace {

constexpr int kTimeLimit = 20;  // seconds
constexpr int kTouchNumber = -2147483643;

SocketClient& server() {
    return *SocketClient::GetInstance();
}

// The server answers in order: of several waits an error ends the one that asked first, which hears it first.
class Errors : public IEventObserver {
public:
    void heard(e_command message) override { m_isNew |= message == e_command::errorNo; }
    bool take() { return std::exchange(m_isNew, false); }

private:
    bool m_isNew = false;
};
Errors& errors() {
    static auto* instance = new Errors;
    return *instance;
}

}  // namespace

WaitProgress::WaitProgress() {
    server().addObserver(&errors());  // before any wait
    setRealTime(true);                // whatever speed a battle runs at
    listenToTouches(kTouchNumber, true);
    hearReplies(*this);
    startTimer("tick", {.interval = 1, .realTime = true}, [this](float) { TimeCallBack(); });
    setDelayTime(2);
    startUpdates();
}

WaitProgress::~WaitProgress() = default;

Ref<WaitProgress> WaitProgress::cover(Node& screen, std::function<void()> failed) {
    auto overlay = create<WaitProgress>();
    overlay->m_failed = std::move(failed);
    screen.addChild(overlay, 100);
    return overlay;
}

Ref<WaitProgress> WaitProgress::ask(Node& screen, Question question) {
    auto overlay = cover(screen);
    overlay->m_question = std::move(question);
    overlay->put();
    return overlay;
}

// --- the request

void WaitProgress::put() {
    m_tickCount = 0;
    m_connection = server().connection();
    m_wasSent |= server().sendMsgToServer(m_question.command, m_question.body);
}

void WaitProgress::heard(e_command message) {
    if (m_question.answers.empty() || m_connection != server().connection())
        return;
    const bool isAnswer = std::ranges::find(m_question.answers, message) != m_question.answers.end();
    if (isAnswer || (message == e_command::errorNo && !m_manuallyRemove && errors().take()))
        end();
}

// The answer to what went out on an older connection never comes.
void WaitProgress::OnLoginCallBack(LoginResult& reply) {
    if (reply.result != 0 || m_question.command == e_command{} || m_connection == server().connection())
        return;
    if (m_question.isOnce && m_wasSent)
        fetchTruth();
    else
        put();
}

void WaitProgress::fetchTruth() {
    m_tickCount = 0;
    m_connection = server().connection();
    m_question.answers.clear();
    if (!m_truth)
        m_truth = std::make_unique<LoginData>(LoginData::possessions, [this] {
            end();
            if (m_question.refresh)
                m_question.refresh();
        });
    m_truth->request();
}

// --- no answer

void WaitProgress::update(float) {
    const bool awaitsServer = m_failed || m_question.command != e_command{};
    if (awaitsServer && !server().isOpen())
        fail();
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
        g_lander.askToConnectAgain();
    }
}

// --- what is seen

void WaitProgress::setDelayTime(float seconds) {
    startTimer("due", {.interval = seconds, .repeats = 0, .realTime = true},
               [this](float) { m_isDue = true; });
}

void WaitProgress::onExit() {
    if (m_truth)
        m_truth->stop();
    ColorLayer::onExit();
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
