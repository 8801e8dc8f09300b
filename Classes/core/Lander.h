// Leads the player into the game: connects, checks the version, logs in and loads the player's data.
// Reconnects by itself after a lost connection.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/LoginData.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/names.h"
#include "engine/node.h"

// Hears how the login proceeds. Implemented by the title and by the page on which a new player chooses a
// name.
struct LanderDelegate {
    virtual ~LanderDelegate() = default;
    virtual void OnCheckVersionStart() {}
    virtual void OnCheckVersionFinish(bool /*accepted*/, const std::string& /*text*/) {}
    virtual void OnLandFinish() {}        // the player is logged in, and his data is loaded
    virtual void OnNewGuideCallback() {}  // the account has no player yet
    virtual void DealWithLoginError(LoginResult&) {}
    virtual void EmptyAccountCallBack() {}  // a second login, with the device's id, found no player
};

class Lander : public IEventObserver {
public:
    Lander();
    void Reset();
    // Reports to `delegate` while `screen` is on the stage. If the screen leaves during a login, the
    // connection is closed, so that no late answer continues the login.
    void reportTo(Node& screen, LanderDelegate& delegate);
    void SetDelegate(LanderDelegate* delegate) { m_delegate = delegate; }
    bool getLoginState() const { return m_loginState; }

    bool connect();      // connects to the chosen server; false if that fails at once
    void cancelLogin();  // closes the connection, which then isn't restored by itself
    void StartCheckVersion();
    void BeginLogin();
    // The player's account. It is chosen when he enters from the title, and kept for his registration and
    // each reconnect, whatever user the platform reports meanwhile.
    const std::string& account();

    // --- while the player is in the game
    void resume();  // reconnects after time in the background, where a connection may be lost unnoticed
    // The client waits at least this many seconds for an answer.
    int patience() const { return m_patience; }
    void waitLonger(double thanSeconds);  // sets `patience` to twice `thanSeconds`, at most two minutes
    // To be called when the player opens a page or taps. After some seconds offline, tries to reconnect at
    // once. While connected, requests the new day's values if the day may have changed.
    void noticeActivity();
    // Closes the connection and shows a box with a button to reconnect: one box for all requests without an
    // answer. With `leave`, a second button also leaves the page. While the box is open, the client tries to
    // reconnect by itself. Without `leave`, a new login closes the box; with `leave`, only the player or
    // `stopAsking` does. Pages notice the new login by `OnLoginCallBack`.
    void askToConnectAgain(std::function<void()> leave = {});
    void stopAsking();
    bool isAsking() const;
    // Whether a login screen is open: the title, or the page where a new player chooses a name.
    bool hasDelegate() const { return m_delegate != nullptr; }
    // Whether the player is in the game, and either connected or still within the first tries to reconnect.
    bool keepsConnection() const;
    // Requests the player's whole state, as each reconnect does.
    void fetchPlayerState() { m_playerState.request(); }
    bool hasPlayerState() const { return m_playerState.isComplete(); }
    // The text that says why the server refuses or ends a login.
    static std::string refusal(const LoginResult& reply);

    void OnQuestErrorCallback(ErrorNo& reply) override;
    void OnLoginCallBack(LoginResult& reply) override;
    void OnRegisterInfoCallBack(RegisterResult& reply) override;
    void OnAccountBindingCallBack(AccountBindingResult& reply) override;
    void OnCheckVersionCallback(ResultCheckVersion& reply) override;

private:
    void sendLogin();
    void show(const std::string& text, std::vector<AlertButton> buttons);
    void removeBox();
    void reconnectNow();
    void checkConnection();
    void retryNow();
    void reconnect();
    void scheduleRetry();
    void finishLogin(LoginData& data);
    void finishLoading();
    bool isInGame() const;
    void handleMissingPlayer(LoginResult& reply);
    void handleRefusal(LoginResult& reply);
    void showEndReason();

    LanderDelegate* m_delegate = nullptr;
    LoginData m_known, m_registered, m_playerState;
    Weak<Node> m_askedOver;  // the scene that shows `m_box`; kept for two seconds after the player's answer
    bool m_isAsking = false, m_hasWayOut = false;
    Weak<Node> m_box;
    std::string m_endReason;   // why the game can't continue; empty: it can
    int m_secondsOffline = 0;  // counts up each second without a connection
    int m_nextTry = 0;         // tries to reconnect when `m_secondsOffline` reaches this
    int m_patience = 0;
    double m_loginSince = 0;    // when the login was last sent or answered, by the steady clock
    bool m_isEntering = false;  // entering the game; false while a new player chooses a name
    bool m_isCheckingVersion = false;
    bool m_isLoggingIn = false;
    bool m_loginState = false;
    bool m_isRelogin = false;           // reconnected, but the player's data isn't loaded again yet
    bool m_deviceAccountRetry = false;  // this login is the second try, with the device id
    std::string m_account;              // empty: not chosen yet
};

extern Lander& g_lander;
