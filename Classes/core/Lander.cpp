// Leads the player into the game, and reconnects after a lost connection.
#include "Classes/core/Lander.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/Payment.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

// Never destroyed: the connection refers to it until the end.
Lander& g_lander = *new Lander;

namespace {

constexpr int kOverAll = 500'000;  // above any open box: the game can't continue without an answer
constexpr int kFirstTries = 3;     // how often it tries to reconnect, once a second, before it asks

SocketClient& server() {
    return *SocketClient::GetInstance();
}

}  // namespace

Lander::Lander()
    : m_known(LoginData::known, [this] { arrive(); }),
      m_registered(LoginData::registered, [this] { arrive(); }),
      m_truth(LoginData::anew, [this] {
          m_patience = 0;
          if (std::exchange(m_isBack, false))
              lookForPayment();
      }) {
    server().addObserver(this);
    forgetWithAccount([] { g_lander.Reset(); });
}

void Lander::Reset() {
    m_askedOver = nullptr;
    m_farewell.clear();
    m_loginState = m_isOnTheRoad = m_isCheckingVersion = m_isLoggingIn = m_isBack = false;
    m_secondsAway = m_nextTry = 0;
    director().timers().stop(this, "keepUp");
    for (LoginData* const data : {&m_known, &m_registered, &m_truth})
        data->stop();
}

void Lander::leadIn(Node& screen, LanderDelegate& delegate) {
    screen.followStage([this, &delegate](bool onStage) {
        if (onStage) {
            m_delegate = &delegate;
        } else if (m_delegate == &delegate) {
            if (m_isOnTheRoad) {
                server().closeSocket();
                m_loginState = false;  // otherwise the connection would be restored unnoticed
            }
            m_delegate = nullptr;
            m_isOnTheRoad = m_isCheckingVersion = m_isLoggingIn = false;
            m_known.stop();
            m_registered.stop();
        }
    });
}

// --- connection

bool Lander::connect() {
    m_isOnTheRoad = true;
    loginState().m_enterBackGround = false;
    return server().changeTo(loginState().address, loginState().port);
}

void Lander::comeBack() {
    if (!m_loginState)
        return;
    server().processAll();  // handles the answers that have arrived meanwhile
    if (m_loginState)
        tryAtOnce();
}

void Lander::waitLonger(double thanSeconds) {
    constexpr double kLongest = 120;
    m_patience = toInt(std::min(2 * thanSeconds, kLongest));
}

void Lander::serveAtOnce() {
    if (!m_loginState || m_delegate || isAsking())
        return;
    if (server().isConnectToServer())
        return m_isLoggingIn ? void() : showToday();
    if (m_secondsAway > kFirstTries)
        tryAtOnce();
}

void Lander::tryAtOnce() {
    m_secondsAway = 0;
    takeUp();
}

void Lander::takeUp() {
    planNextTry();
    if (server().reconnect())
        BeginLogin();
}

// Waits longer after each failed try, by a random time: after a server's restart, not all clients connect at
// once.
void Lander::planNextTry() {
    constexpr int kLongest = 30;
    const int pause = std::clamp(m_secondsAway - kFirstTries, 1, kLongest);
    m_nextTry = m_secondsAway + static_cast<int>(randomInteger((pause + 1) / 2, pause));
}

// Called once a second: restores a lost connection silently, however long that takes. The player is asked
// only if a request waits for an answer and the first tries have failed.
void Lander::keepUp() {
    if (!m_farewell.empty() && m_askedOver != director().runningScene())
        leadOut();  // the page with the box has closed by itself, as a battle does
    if (!m_loginState || m_delegate)
        return;
    const double waited = steadySeconds() - m_loginSince;
    if (server().isSilent() && waited > m_patience) {
        if (m_isLoggingIn)
            waitLonger(waited);
        server().closeSocket();
    }
    if (server().isConnectToServer())
        return m_isLoggingIn ? void() : lookForNewDay();
    ++m_secondsAway;
    if (!server().isOpen() && m_secondsAway >= m_nextTry)
        takeUp();
}

bool Lander::keepsConnection() const {
    return m_loginState && !m_delegate && m_secondsAway <= kFirstTries;
}

// Shows a box above everything. Until it is answered, nothing else is asked on this scene.
void Lander::show(const std::string& text, std::vector<AlertButton> buttons) {
    Scene* const scene = director().runningScene();
    takeBoxAway();
    director().timers().stop(this, "asked");
    m_askedOver = scene;
    m_isAsking = true;
    const auto place = create<Node>();
    m_box = place;
    scene->addChild(place, kOverAll);
    ShowAlertView({.text = text, .parent = place, .buttons = std::move(buttons)});
}

void Lander::takeBoxAway() {
    if (m_box)
        m_box->removeFromParent();
    m_box = nullptr;
}

void Lander::askToConnectAgain(std::function<void()> leave) {
    Node* const scene = director().runningScene();
    if (!scene || m_askedOver == scene || !m_farewell.empty())
        return;
    server().closeSocket();
    m_secondsAway = 2 * kFirstTries;
    planNextTry();  // leaves the player time to read
    std::vector<AlertButton> buttons{{LocalizedText("alertview_confirm"), [this] { connectAgain(); }}};
    m_hasWayOut = leave != nullptr;
    if (leave)
        buttons.push_back({LocalizedText("leavePage"), [this, leave] {
                               connectAgain();
                               leave();
                               send(e_command::getFreeFriendDraws);  // its answer drops older questions
                           }});
    show(LocalizedText("ServerNoAnswer"), std::move(buttons));
}

void Lander::stopAsking() {
    if (!isAsking() || !m_farewell.empty())
        return;
    m_isAsking = false;
    m_askedOver = nullptr;
    takeBoxAway();
}

bool Lander::isAsking() const {
    return m_isAsking && m_askedOver && m_askedOver == director().runningScene();
}

void Lander::connectAgain() {
    constexpr float kRest = 2;  // seconds until the player is asked again if the server can't be reached
    m_isAsking = false;
    takeBoxAway();
    m_secondsAway = m_nextTry = 0;
    director().timers().start(this, "asked", {.interval = kRest, .repeats = 0, .realTime = true},
                              [this](float) { m_askedOver = nullptr; });
    if (!server().isOpen())  // it may have been restored meanwhile
        takeUp();
}

// Message 47 in place of the version's or the login's answer. The screen that waits notices the closed
// connection and reports it.
void Lander::OnQuestErrorCallback(ErrorNo& reply) {
    const Answered* const answered = server().answered();
    const e_command refused = answered ? answered->question.command : e_command::login;
    if ((!m_isCheckingVersion && !m_isLoggingIn) ||
        (refused != e_command::checkVersion && refused != e_command::login))
        return;
    logWarning("the server lets nobody in: %u", reply.code);
    m_isCheckingVersion = m_isLoggingIn = false;
    server().closeSocket();
}

// --- version

void Lander::StartCheckVersion() {
    m_isCheckingVersion = true;
    if (m_delegate) {
        m_delegate->OnCheckVersionStart();
        if (!server().isOpen())  // lost, or closed for another server, while the platform's login was open
            connect();
    }
    send(e_command::checkVersion, CheckVersion{.version = "2.1.0",
                                               .platformUserId = GetThirdPartyPlatformUserUin(true),
                                               .platformId = Get_Q9_PLATFORM(),
                                               .storeId = Get_Q9_STORE(),
                                               .deviceAddress = getMacAdr()});
}

void Lander::OnCheckVersionCallback(ResultCheckVersion& reply) {
    if (std::exchange(m_isCheckingVersion, false) && m_delegate)
        m_delegate->OnCheckVersionFinish(reply.ok, reply.text);
}

// --- login

void Lander::sendLogin(const std::string& account) {
    m_account = account;
    m_isLoggingIn = true;
    m_loginSince = steadySeconds();
    send(e_command::login,
         Login{.account = account, .serverId = std::to_string(loginState().CurrentServerId)});
}

// Whoever is in the game comes back as himself: the platform may have forgotten him, or name another user.
void Lander::BeginLogin() {
    m_deviceAccountRetry = false;
    sendLogin(m_loginState && !m_delegate ? m_account : getPlayerAccount());
}

void Lander::OnLoginCallBack(LoginResult& reply) {
    m_isLoggingIn = false;
    m_loginSince = steadySeconds();
    g_canChangeName = reply.canRename != 0;
    switch (reply.result) {
        case LoginResult::loggedIn:
            logInfo("login success");
            return land(m_known);
        case LoginResult::noPlayer:
            return dealWithoutPlayer(reply);
        case LoginResult::useDeviceAccount:
            m_deviceAccountRetry = true;
            return sendLogin(getMacAdr());
        default:
            dealWithRefusal(reply);
    }
}

void Lander::OnRegisterInfoCallBack(RegisterResult& reply) {
    if (reply.result != 0)
        return;
    m_account = getPlayerAccount();
    land(m_registered);
}

void Lander::land(LoginData& data) {
    m_loginState = true;
    m_secondsAway = m_nextTry = 0;
    if (!m_hasWayOut)  // with a way out, the box closes when the waiting request is done
        stopAsking();
    director().timers().start(this, "keepUp", {.interval = 1, .realTime = true}, [this](float) { keepUp(); });
    send(e_command::getShieldTime);
    if (m_delegate) {
        m_isOnTheRoad = true;  // also when a new player comes from the page for his name
        data.request();
    } else {
        ServerRecord::GetInstance()->sendAgain();
        g_team_manager.sendAgain();
        m_isBack = true;
        fetchTruth();
    }
    tellRenewal();
}

void Lander::arrive() {
    m_isOnTheRoad = false;
    m_patience = 0;
    lookForPayment();
    if (m_delegate)
        m_delegate->OnLandFinish();
}

void Lander::dealWithoutPlayer(LoginResult& reply) {
    const bool retried = std::exchange(m_deviceAccountRetry, false);
    if (!m_delegate)
        return dealWithRefusal(reply);
    if (retried)
        return m_delegate->EmptyAccountCallBack();
    m_isOnTheRoad = false;
    m_delegate->OnNewGuideCallback();
}

std::string Lander::refusal(const LoginResult& reply) {
    return LocalizedText(reply.result == reply.addressRefused    ? "ipRefuse"
                         : reply.result == reply.serverIsFull    ? "ServerIsFULL"
                         : reply.result == reply.onAnotherDevice ? "playsOnAnotherDevice"
                                                                 : "networkDisconnect");
}

// In the game there is no way on without a login but the one over the title. Who has just arrived is in the
// game, though the title is still in sight.
void Lander::dealWithRefusal(LoginResult& reply) {
    if (m_delegate && (m_isOnTheRoad || !m_loginState))
        return m_delegate->DealWithLoginError(reply);
    if (!m_loginState)
        return;
    m_loginState = false;
    m_farewell = refusal(reply);
    leadOut();
}

void Lander::leadOut() {
    show(m_farewell, {{LocalizedText("alertview_confirm"), Logout}});
}

void Lander::OnAccountBindingCallBack(AccountBindingResult& reply) {
    m_deviceAccountRetry = false;
    logInfo("bindingInfo:%d", reply.result);
}
