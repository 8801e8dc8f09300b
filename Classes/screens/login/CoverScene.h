// The title screen. It shows the chosen server; "enter" runs the version check, the resource update and the
// login, then opens the game.
#pragma once

#include <array>
#include <string>

#include "Classes/core/Lander.h"
#include "Classes/core/names.h"
#include "Classes/screens/login/ServerListConfig.h"
#include "Classes/screens/login/UpdateResourceLayer.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/control_button.h"
#include "engine/http.h"

class CoverScene : public Layer, public LanderDelegate, public UpdateResourceDelegate {
public:
    CoverScene();
    bool init() override;
    void onEnter() override;

    // Sets the server to connect to.
    static void setServer(const S_ServerConfig& server);

    // --- LanderDelegate
    void OnCheckVersionStart() override;
    void OnCheckVersionFinish(bool accepted, const std::string& text) override;
    void OnLandFinish() override;
    void OnNewGuideCallback() override;
    void DealWithLoginError(LoginResult& reply) override;
    void EmptyAccountCallBack() override;

    // --- UpdateResourceDelegate
    void enableAllBtns(bool enabled) override;
    void onUpdateError(ErrorCode code) override;
    void onUpdateSuccess() override;
    void reloadResourceCompleteCallback() override;

private:
    // --- the title's buttons
    Ref<ControlButton> addButton(const std::string& title, float size, Point place,
                                 std::function<void()> clicked);
    void showServer();

    // --- the list of servers
    void requesetServerList(int address);
    void requestServerListCompleted(const HttpAnswer& answer);
    void serverListFailed();
    void updateServerInfo();

    // --- entering the game
    void OnEnterBtnClicked();
    void wait(void (CoverScene::*failed)());
    void endWait();
    void cancelLogin();
    void enterFail();
    void startCheckResourceUpdate();
    void loginGame();
    void loginGameFail();

    std::array<Ref<ControlButton>, 5> m_buttons;  // enter, tech, server choice, server name, status
    Ref<UpdateResourceLayer> m_update;
    Ref<Node> m_listWaiting;
    Ref<WaitProgress> m_wait;
};
