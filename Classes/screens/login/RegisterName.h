// The last page of the registration: the player's name.
#pragma once

#include "Classes/core/Lander.h"
#include "Classes/screens/login/NameField.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/designer.h"
#include "engine/sprite.h"

// Joins the name page's three roles: it owns the controls of a designer file, hears the server's
// replies and is the delegate of `g_lander`. The buttons start a try, and the replies and delegate
// callbacks finish it or report why it failed.
class RegisterName : public Layer, public DesignerOwner, public IEventObserver, public LanderDelegate {
public:
    RegisterName();
    bool init() override;
    void bind(Bindings& file) override;
    void OnRegisterInfoCallBack(RegisterResult& reply) override;
    void OnQuestErrorCallback(ErrorNo& reply) override;

    // --- LanderDelegate
    void OnLandFinish() override;
    void OnNewGuideCallback() override;
    void DealWithLoginError(LoginResult& reply) override;
    void EmptyAccountCallBack() override;

private:
    void returnCallback();
    void nextStepCallback();
    void griddleCallback();
    void registerPlayer();
    void showRefusal(const std::string& reason);
    void endWait();

    // Set from the confirmation until a refusal or a finished login; null means no try is running.
    Ref<WaitProgress> m_wait;
    bool m_mayExist = false;  // an earlier try may have succeeded although its answer was lost
    Ref<Sprite> m_textSprite, m_griddle;
    Ref<ControlButton> m_sureBtn, m_griddleBtn;
    Ref<Node> m_rolling;
    NameField m_name;
};
