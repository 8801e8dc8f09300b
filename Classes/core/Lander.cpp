// Leads the player into the game, and reconnects after a lost connection.
#include "Classes/core/Lander.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/Payment.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

// Never destroyed: the connection refers to the lander until the program ends.
Lander& g_lander = *new Lander;

namespace {

constexpr int kOverAll = 500'000;  // z of the lander's box: above all others, since it must be answered first
// The tries to reconnect, one a second, before a page that waits for an answer asks the player.
constexpr int kFirstTries = 3;

SocketClient& server() {
    return *SocketClient::GetInstance();
}

}  // namespace

Lander::Lander()
    : m_known(LoginData::known, [this] { finishLoading(); }),
      m_registered(LoginData::registered, [this] { finishLoading(); }),
      m_playerState(LoginData::anew, [this] {
          m_patience = 0;
          if (std::exchange(m_isRelogin, false))
              lookForPayment();
      }) {
    server().addObserver(this);
    forgetWithAccount([] { g_lander.Reset(); });
}

void Lander::Reset() {
    m_askedOver = nullptr;
    m_endReason.clear();
    m_loginState = m_isEntering = m_isCheckingVersion = m_isLoggingIn = m_isRelogin = false;
    m_secondsOffline = m_nextTry = 0;
    m_account.clear();
    director().timers().stop(this, "checkConnection");
    for (LoginData* const data : {&m_known, &m_registered, &m_playerState})
        data->stop();
}

void Lander::reportTo(Node& screen, LanderDelegate& delegate) {
    screen.followStage([this, &delegate](bool onStage) {
        if (onStage) {
            m_delegate = &delegate;
        } else if (m_delegate == &delegate) {
            if (m_isEntering)
                cancelLogin();
            m_delegate = nullptr;
            m_isEntering = m_isCheckingVersion = m_isLoggingIn = false;
            m_known.stop();
            m_registered.stop();
        }
    });
}

// --- connection

bool Lander::connect() {
    m_isEntering = true;
    loginState().m_enterBackGround = false;
    return server().changeTo(loginState().address, loginState().port);
}

void Lander::cancelLogin() {
    server().closeSocket();
    m_loginState = false;  // otherwise `checkConnection` or `resume` would restore the connection
}

void Lander::resume() {
    if (!m_loginState)
        return;
    server().processAll();  // handles the answers that have arrived in the background
    if (m_loginState)
        retryNow();
}

void Lander::waitLonger(double thanSeconds) {
    constexpr double kLongest = 120;
    m_patience = toInt(std::min(2 * thanSeconds, kLongest));
}

void Lander::noticeActivity() {
    if (!m_loginState || m_delegate || isAsking())
        return;
    if (server().isConnectToServer())
        return m_isLoggingIn ? void() : showToday();
    if (m_secondsOffline > kFirstTries)
        retryNow();
}

void Lander::retryNow() {
    m_secondsOffline = 0;
    reconnect();
}

void Lander::reconnect() {
    scheduleRetry();
    if (server().reconnect())
        BeginLogin();
}

// Sets the time of the next try. The pauses grow up to half a minute and are random, so that not all clients
// connect at once after a server's restart.
void Lander::scheduleRetry() {
    constexpr int kLongest = 30;
    const int pause = std::clamp(m_secondsOffline - kFirstTries, 1, kLongest);
    m_nextTry = m_secondsOffline + static_cast<int>(randomInteger((pause + 1) / 2, pause));
}

// Called once a second: restores a lost connection without asking the player, however long that takes. Pages
// that can't wait so long ask him with `askToConnectAgain`.
void Lander::checkConnection() {
    if (!m_endReason.empty() && m_askedOver != director().runningScene())
        showEndReason();  // the page under the box has changed by itself, as after a battle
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
    ++m_secondsOffline;
    if (!server().isOpen() && m_secondsOffline >= m_nextTry)
        reconnect();
}

bool Lander::keepsConnection() const {
    return m_loginState && !m_delegate && m_secondsOffline <= kFirstTries;
}

// Shows a box above everything. While the box is open, no other question about the connection appears on this
// scene; only the reason why the login was refused or ended replaces the box.
void Lander::show(const std::string& text, std::vector<AlertButton> buttons) {
    Scene* const scene = director().runningScene();
    removeBox();
    director().timers().stop(this, "asked");
    m_askedOver = scene;
    m_isAsking = true;
    const auto place = create<Node>();
    m_box = place;
    scene->addChild(place, kOverAll);
    ShowAlertView({.text = text, .parent = place, .buttons = std::move(buttons)});
}

void Lander::removeBox() {
    if (m_box)
        m_box->removeFromParent();
    m_box = nullptr;
}

void Lander::askToConnectAgain(std::function<void()> leave) {
    Node* const scene = director().runningScene();
    if (!scene || m_askedOver == scene || !m_endReason.empty())
        return;
    server().closeSocket();
    m_secondsOffline = 2 * kFirstTries;
    scheduleRetry();  // the next try waits a little, so that the player has time to read the box
    std::vector<AlertButton> buttons{{LocalizedText("alertview_confirm"), [this] { reconnectNow(); }}};
    m_hasWayOut = leave != nullptr;
    if (leave)
        buttons.push_back({LocalizedText("leavePage"), [this, leave] {
                               reconnectNow();
                               leave();
                           }});
    show(LocalizedText("ServerNoAnswer"), std::move(buttons));
}

void Lander::stopAsking() {
    if (!isAsking() || !m_endReason.empty())
        return;
    m_isAsking = false;
    m_askedOver = nullptr;
    removeBox();
}

bool Lander::isAsking() const {
    return m_isAsking && m_askedOver && m_askedOver == director().runningScene();
}

void Lander::reconnectNow() {
    constexpr float kRest = 2;  // for so many seconds the player isn't asked again
    m_isAsking = false;
    removeBox();
    m_secondsOffline = m_nextTry = 0;
    director().timers().start(this, "asked", {.interval = kRest, .repeats = 0, .realTime = true},
                              [this](float) { m_askedOver = nullptr; });
    if (!server().isOpen())  // the connection may have been restored while the box was open
        reconnect();
}

// Handles a refusal (`errorNo`) of the version check or the login by closing the connection. The page that
// waits for the login notices this and tells the player.
void Lander::OnQuestErrorCallback(ErrorNo& reply) {
    const Answered* const answered = server().answered();
    const e_command refused = answered ? answered->question.command : e_command::login;
    if ((!m_isCheckingVersion && !m_isLoggingIn) ||
        (refused != e_command::checkVersion && refused != e_command::login))
        return;
    logWarning("request %d is refused with error %u: the connection is closed", refused, reply.code);
    m_isCheckingVersion = m_isLoggingIn = false;
    server().closeSocket();
}

// --- version

void Lander::StartCheckVersion() {
    m_isCheckingVersion = true;
    if (m_delegate) {
        m_account.clear();  // the platform may have let another user log in
        m_delegate->OnCheckVersionStart();
        if (!server().isOpen())  // the connection was lost or closed during the platform's login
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

const std::string& Lander::account() {
    if (m_account.empty()) {
        m_account = GetThirdPartyPlatformUserUin(true);
        logInfo("logging in with %s", m_account.empty() ? "the device id" : "the platform's account");
    }
    if (m_account.empty())
        m_account = getMacAdr();
    return m_account;
}

void Lander::BeginLogin() {
    m_deviceAccountRetry = false;
    sendLogin();
}

void Lander::sendLogin() {
    m_isLoggingIn = true;
    m_loginSince = steadySeconds();
    send(e_command::login,
         Login{.account = account(), .serverId = std::to_string(loginState().CurrentServerId)});
}

void Lander::OnLoginCallBack(LoginResult& reply) {
    m_isLoggingIn = false;
    m_loginSince = steadySeconds();
    g_canChangeName = reply.canRename != 0;
    switch (reply.result) {
        case LoginResult::loggedIn:
            logInfo("login success");
            return finishLogin(m_known);
        case LoginResult::noPlayer:
            return handleMissingPlayer(reply);
        case LoginResult::useDeviceAccount:
            // In the game, the device's account would log in another player. After a login with the device's
            // account, another login would get the same answer again.
            if (isInGame() || std::exchange(m_deviceAccountRetry, true))
                return handleRefusal(reply);
            m_account = getMacAdr();
            return sendLogin();
        default:
            handleRefusal(reply);
    }
}

void Lander::OnRegisterInfoCallBack(RegisterResult& reply) {
    if (reply.result == 0)
        finishLogin(m_registered);
}

void Lander::finishLogin(LoginData& data) {
    m_loginState = true;
    m_secondsOffline = m_nextTry = 0;
    if (!m_hasWayOut)  // a box that lets the player leave the page stays open until the page's wait ends
        stopAsking();
    director().timers().start(this, "checkConnection", {.interval = 1, .realTime = true},
                              [this](float) { checkConnection(); });
    send(e_command::getShieldTime);
    if (m_delegate) {
        m_isEntering = true;  // for a new player, `handleMissingPlayer` has reset it
        data.request();
    } else {
        m_isRelogin = true;
        fetchPlayerState();
    }
    renewPages();
}

void Lander::finishLoading() {
    m_isEntering = false;
    m_patience = 0;
    lookForPayment();
    if (m_delegate)
        m_delegate->OnLandFinish();
}

void Lander::handleMissingPlayer(LoginResult& reply) {
    const bool retried = std::exchange(m_deviceAccountRetry, false);
    if (!m_delegate)
        return handleRefusal(reply);
    if (retried)
        return m_delegate->EmptyAccountCallBack();
    m_isEntering = false;
    m_delegate->OnNewGuideCallback();
}

std::string Lander::refusal(const LoginResult& reply) {
    return LocalizedText(reply.result == reply.addressRefused    ? "ipRefuse"
                         : reply.result == reply.serverIsFull    ? "ServerIsFULL"
                         : reply.result == reply.onAnotherDevice ? "playsOnAnotherDevice"
                                                                 : "networkDisconnect");
}

// A player whose data has just been loaded counts as in the game, though the title is still shown.
bool Lander::isInGame() const {
    return m_loginState && (!m_delegate || !m_isEntering);
}

// After a refused login in the game, the player can only go back to the title.
void Lander::handleRefusal(LoginResult& reply) {
    if (!isInGame())
        return m_delegate ? m_delegate->DealWithLoginError(reply) : void();
    m_loginState = false;
    m_endReason = refusal(reply);
    showEndReason();
}

void Lander::showEndReason() {
    show(m_endReason, {{LocalizedText("alertview_confirm"), Logout}});
}

void Lander::OnAccountBindingCallBack(AccountBindingResult& reply) {
    m_deviceAccountRetry = false;
    logInfo("bindingInfo:%d", reply.result);
}
