// The version check and the login.
#include "Classes/core/Lander.h"

#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/Send.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

// Lives as long as the process, like the connection it listens to.
Lander& g_lander = *new Lander;

Lander::Lander() {
    SocketClient::GetInstance()->addObserver(this);
}

void Lander::Reset() {
    m_delegate = nullptr;
    m_loginState = false;
}

void Lander::StartCheckVersion() {
    send(e_command::checkVersion, CheckVersion{.version = "2.1.0",
                                               .platformUserId = GetThirdPartyPlatformUserUin(true),
                                               .platformId = Get_Q9_PLATFORM(),
                                               .storeId = Get_Q9_STORE(),
                                               .deviceAddress = getMacAdr()});
}

void Lander::sendLogin(const std::string& account) {
    send(e_command::login,
         Login{.account = account, .serverId = std::to_string(loginState().CurrentServerId)});
}

void Lander::BeginLogin() {
    const std::string platformAccount = GetThirdPartyPlatformUserUin(true);
    logInfo("logging in with %s", platformAccount.empty() ? "the device id" : "the platform's account");
    sendLogin(platformAccount.empty() ? getMacAdr() : platformAccount);
}

void Lander::askToConnectAgain() {
    Node* const scene = director().runningScene();
    if (!scene || m_askedOver == scene)
        return;
    m_askedOver = scene;
    m_isAsking = true;
    SocketClient::GetInstance()->closeSocket();
    ShowAlertView(LocalizedText("ServerNoAnswer"),
                  {{LocalizedText("alertview_confirm"), [this] { connectAgain(); }}});
}

bool Lander::isAsking() const {
    return m_isAsking && m_askedOver && m_askedOver == director().runningScene();
}

void Lander::connectAgain() {
    constexpr float kRest = 2;  // before a server that can't be reached is told again
    m_isAsking = false;
    director().timers().start(this, "asked", {.interval = kRest, .repeats = 0, .realTime = true},
                              [this](float) { m_askedOver = nullptr; });
    if (SocketClient::GetInstance()->reconnect())
        BeginLogin();
}

void Lander::OnLoginCallBack(LoginResult& reply) {
    g_canChangeName = reply.canRename != 0;
    switch (reply.result) {
        case 0:
            send(e_command::getShieldTime);
            if (m_delegate) {
                m_delegate->OnLandFinish();
            } else {
                send(e_command::getPlayerInfo, GetMyPlayerInfo());
                send(e_command::getMonthCard, AckMonthlyAwardLastDay());
            }
            logInfo("login success");
            m_loginState = true;
            break;
        case 1: {
            const bool retried = std::exchange(m_deviceAccountRetry, false);
            if (!m_delegate)
                break;
            if (retried)
                m_delegate->EmptyAccountCallBack();
            else
                m_delegate->OnNewGuideCallback();
            break;
        }
        case 2:
            m_deviceAccountRetry = true;
            sendLogin(getMacAdr());
            break;
        default:
            if (m_delegate)
                m_delegate->DealWithLoginError(reply);
    }
}

void Lander::OnRegisterInfoCallBack(RegisterResult& reply) {
    if (reply.result == 0 && m_delegate)
        m_delegate->OnLandFinish();
}

void Lander::OnAccountBindingCallBack(AccountBindingResult& reply) {
    m_deviceAccountRetry = false;
    logInfo("bindingInfo:%d", reply.result);
}

void Lander::OnCheckVersionCallback(ResultCheckVersion& reply) {
    if (m_delegate)
        m_delegate->OnCheckVersionFinish(reply.ok, reply.text);
}
