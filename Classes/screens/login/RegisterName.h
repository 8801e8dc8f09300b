// A new player's last step: a name, then the registration.
#pragma once

#include "Classes/core/LoginData.h"
#include "Classes/screens/login/NameField.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class RegisterName : public Layer, public DesignerOwner, public IEventObserver {
public:
    RegisterName();
    bool init() override;
    void bind(Bindings& file) override;
    void OnRegisterInfoCallBack(RegisterResult& reply) override;

private:
    void returnCallback();
    void nextStepCallback();
    void griddleCallback();

    void endWait();

    Ref<WaitProgress> m_wait;
    Ref<Sprite> m_textSprite, m_griddle;
    Ref<ControlButton> m_sureBtn, m_griddleBtn;
    Ref<Node> m_rolling;
    NameField m_name;
    LoginData m_data;
};
