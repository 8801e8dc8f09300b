// Drives the two handshakes that start play: the version check and the login. It listens from the moment the
// library is loaded, and logs in again on its own when a connection was lost.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/node.h"

// Who hears how the handshakes went (the title scene).
struct LanderDelegate {
    virtual ~LanderDelegate() = default;
    virtual void OnCheckVersionFinish(bool /*accepted*/, const std::string& /*text*/) {}
    virtual void OnLandFinish() {}
    virtual void OnNewGuideCallback() {}  // the account has no player yet
    virtual void DealWithLoginError(LoginResult&) {}
    virtual void EmptyAccountCallBack() {}  // the device's own account has none either
};

class Lander : public IEventObserver {
public:
    Lander();
    void Reset();
    void SetDelegate(LanderDelegate* delegate) { m_delegate = delegate; }
    bool getLoginState() const { return m_loginState; }
    void StartCheckVersion();
    void BeginLogin();

    // Somebody waits in vain for an answer: closes the connection and asks the player, once however many are
    // waiting, to connect again. They hear the new login's `OnLoginCallBack`.
    void askToConnectAgain();
    bool isAsking() const;

    void OnLoginCallBack(LoginResult& reply) override;
    void OnRegisterInfoCallBack(RegisterResult& reply) override;
    void OnAccountBindingCallBack(AccountBindingResult& reply) override;
    void OnCheckVersionCallback(ResultCheckVersion& reply) override;

private:
    static void sendLogin(const std::string& account);
    void connectAgain();
    LanderDelegate* m_delegate = nullptr;
    Weak<Node> m_askedOver;  // the scene that shows the question, and for a moment after it
    bool m_isAsking = false;
    bool m_loginState = false;
    bool m_deviceAccountRetry = false;  // logged in again with the device id
};

extern Lander& g_lander;
