// The road into the game: connect, check the version, log in, load the player's state. It listens from the
// moment the library is loaded, and takes the road again by itself when a connection was lost.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/LoginData.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/names.h"
#include "engine/node.h"

// Who leads a player in and hears how the road goes (the title, the name entry).
struct LanderDelegate {
    virtual ~LanderDelegate() = default;
    virtual void OnCheckVersionStart() {}  // an answer is awaited from now on
    virtual void OnCheckVersionFinish(bool /*accepted*/, const std::string& /*text*/) {}
    virtual void OnLandFinish() {}        // the player is logged in, and his state is here
    virtual void OnNewGuideCallback() {}  // the account has no player yet
    virtual void DealWithLoginError(LoginResult&) {}
    virtual void EmptyAccountCallBack() {}  // the device's own account has none either
};

class Lander : public IEventObserver {
public:
    Lander();
    void Reset();
    // From enter to exit of `screen`. Whoever leaves the road half-way leaves the connection too, so that no
    // late answer goes on with it.
    void leadIn(Node& screen, LanderDelegate& delegate);
    void SetDelegate(LanderDelegate* delegate) { m_delegate = delegate; }
    bool getLoginState() const { return m_loginState; }

    bool connect();  // to the chosen server; false when it can't even begin
    void StartCheckVersion();
    void BeginLogin();

    // --- with a player in the game
    void comeBack();  // from the background, where connections die unnoticed
    // Seconds for an answer without which nobody gets in: twice as many each time that they were too few.
    int patience() const { return m_patience; }
    void waitLonger(double thanSeconds);
    // The player has opened a page or tapped: he doesn't wait for the next try to connect, nor for today's
    // numbers.
    void serveAtOnce();
    // Somebody waits in vain for an answer: closes the connection and asks the player, once however many are
    // waiting, to connect again. They hear the new login's `OnLoginCallBack`. With `leave` he may give it up
    // instead. Meanwhile the connection is taken up again if that can be, and the box goes: with the login,
    // or, if it has a way out, when whoever waits says so.
    void askToConnectAgain(std::function<void()> leave = {});
    void stopAsking();
    bool isAsking() const;
    // Whether somebody waits on the title for his player's state.
    bool isLeadingIn() const { return m_delegate != nullptr; }
    // Whether a connection that goes is being taken up again, and not yet in vain.
    bool keepsConnection() const;
    // What the player owns, anew. Each login within the game asks for it too.
    void fetchTruth() { m_truth.request(); }
    bool knowsTruth() const { return m_truth.isComplete(); }
    // Why the server refuses a login, or ends it.
    static std::string refusal(const LoginResult& reply);

    void OnQuestErrorCallback(ErrorNo& reply) override;
    void OnLoginCallBack(LoginResult& reply) override;
    void OnRegisterInfoCallBack(RegisterResult& reply) override;
    void OnAccountBindingCallBack(AccountBindingResult& reply) override;
    void OnCheckVersionCallback(ResultCheckVersion& reply) override;

private:
    void sendLogin(const std::string& account);
    void show(const std::string& text, std::vector<AlertButton> buttons);
    void takeBoxAway();
    void connectAgain();
    void keepUp();
    void tryAtOnce();
    void takeUp();
    void planNextTry();
    void land(LoginData& data);
    void arrive();
    void dealWithoutPlayer(LoginResult& reply);
    void dealWithRefusal(LoginResult& reply);
    void leadOut();

    LanderDelegate* m_delegate = nullptr;
    LoginData m_known, m_registered, m_truth;
    Weak<Node> m_askedOver;  // the scene that shows the question, and for a moment after it
    bool m_isAsking = false, m_hasWayOut = false;
    Weak<Node> m_box;
    std::string m_farewell;  // why the game can't go on; empty: it can
    int m_secondsAway = 0;   // without a connection
    int m_nextTry = 0;       // after so many of them
    int m_patience = 0;
    double m_loginSince = 0;     // by the steady clock: when it was sent, or answered
    bool m_isOnTheRoad = false;  // connected by the title, and not yet past it
    bool m_isCheckingVersion = false;
    bool m_isLoggingIn = false;
    bool m_loginState = false;
    bool m_isBack = false;  // has logged in again, and doesn't know yet what has changed meanwhile
    bool m_deviceAccountRetry = false;  // logged in again with the device id
    std::string m_account;              // that the player has come with
};

extern Lander& g_lander;
