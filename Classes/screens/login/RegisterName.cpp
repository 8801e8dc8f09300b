// The last page of the registration: the player's name.
#include "Classes/screens/login/RegisterName.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Replies.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/LocaleConfig.h"

// Takes the player's name, registers the player with it and leads on into the game. The confirm
// button covers the page with a wait box, then either registers directly or, after a reconnection,
// lets `g_lander` log in first; its callbacks register a player the server doesn't know. A refusal
// removes the box and shows the reason, so the player can try again. Success is silent here until
// `OnLandFinish`, which leaves the page. `m_wait` is shared by all these steps and also tells
// whether a try is running.
void RegisterName::bind(Bindings& file) {
    file.member("textSprite", m_textSprite);
    file.member("sureBtn", m_sureBtn);
    file.member("griddleBtn", m_griddleBtn);
    file.member("griddle", m_griddle);
    file.button("returnCallback", [this] { returnCallback(); });
    file.button("nextStepCallback", [this] { nextStepCallback(); });
    file.button("griddleCallback", [this] { griddleCallback(); });
}

RegisterName::RegisterName() {
    g_lander.reportTo(*this, *this);
    hearReplies(*this);
}

bool RegisterName::init() {
    loadDesignerFile(*this, "add_name_ccbi");
    m_rolling = CreateAnimation(LookupAnimationConfigByName("touzi"), 0, 0);
    // The page works without the animation, so each use of `m_rolling` is guarded. It lies hidden
    // in the place of the still dice until a roll.
    if (m_rolling) {
        m_rolling->setPosition(m_griddle->position());
        m_rolling->setVisible(false);
        addChild(m_rolling);
    }
    m_name.open(*this, m_textSprite->position() + Point{7, 4.25f}, m_sureBtn, m_griddleBtn);
    SCTextField& field = m_name.field();
    // `open` has created the field by now, so its height is known: a field 40 high moves down by
    // 20.
    field.setPositionY(field.position().y - field.contentSize().height / 2);
    return true;
}

void RegisterName::griddleCallback() {
    const auto showRolling = [this](bool rolls) {
        m_griddle->setVisible(!rolls);
        if (m_rolling)
            m_rolling->setVisible(rolls);
    };
    showRolling(true);
    m_name.roll([showRolling] { showRolling(false); });
}

void RegisterName::returnCallback() {
    JumpScene(SCENE_CHOOSE_ROLE);
}

void RegisterName::nextStepCallback() {
    JNIProxy::setUserName(m_name.name());
    m_name.field().closeIME();
    m_mayExist = true;
    // The box must be set before anything is sent, because `OnNewGuideCallback` registers only
    // while it exists.
    m_wait = WaitProgress::cover(*this, [this] { m_wait->askToConnectAgain(); });
    // The connection may have been lost while the player was choosing a name.
    SocketClient& server = *SocketClient::GetInstance();
    if (server.isOpen())
        registerPlayer();
    else if (server.reconnect())
        g_lander.BeginLogin();  // calls `OnNewGuideCallback` if the server doesn't know the player yet
}

void RegisterName::registerPlayer() {
    const LoginState& login = loginState();
    // The hero is sent as an offset from 10000: the id 10003 becomes 3.
    const Register player{.account = g_lander.account(),
                          .name = m_name.name(),
                          .heroChoice = static_cast<std::uint32_t>(login.selectRoleId - 10000),
                          .serverId = std::to_string(login.CurrentServerId)};
    ask(*this, e_command::registerPlayer, bytesOf(e_command::registerPlayer, player), true);
}

// After a registration `g_lander` fetches the player's data, then calls `OnLandFinish`.
void RegisterName::OnRegisterInfoCallBack(RegisterResult& reply) {
    // The wait box stays, since the player's data is still being fetched.
    if (reply.result == reply.registered)
        return;
    // The answer to an earlier try may have been lost: then the player exists and only has to log in.
    if (reply.result == reply.hasPlayer && std::exchange(m_mayExist, false))
        return g_lander.BeginLogin();
    static constexpr const char* kReasons[] = {"", "Err_name_exist", "Err_device_id_exist",
                                               "Err_name_banword"};
    // Only 1 to 3 have a text: 2 gives `Err_device_id_exist`, while 4 falls back to the fixed
    // message.
    const bool known = reply.result > 0 && reply.result < 4;
    showRefusal(known ? LocalizedText(kReasons[reply.result]) : "RegisterName unknow error.");
}

void RegisterName::OnQuestErrorCallback(ErrorNo&) {
    showRefusal(LocalizedText("unknow_error"));
}

void RegisterName::showRefusal(const std::string& reason) {
    endWait();
    ShowAlertView(reason, {{LocalizedText("alertview_confirm"), {}}});
}

void RegisterName::endWait() {
    // May be called without a box, as when a refusal arrives after the wait has ended.
    if (m_wait)
        m_wait->end();
    m_wait = nullptr;
}

// --- LanderDelegate, after a login from this page

void RegisterName::OnLandFinish() {
    JNIProxy::createRole();
    endWait();
    TryJumpToMainScene();
}

void RegisterName::OnNewGuideCallback() {
    // Without a wait box no name has been confirmed, or the try was already refused, so nothing
    // may be sent.
    if (m_wait)
        registerPlayer();
}

void RegisterName::DealWithLoginError(LoginResult& reply) {
    showRefusal(Lander::refusal(reply));
}

void RegisterName::EmptyAccountCallBack() {
    // An empty account is treated like an unknown player: it is registered if a name was
    // confirmed.
    OnNewGuideCallback();
}
