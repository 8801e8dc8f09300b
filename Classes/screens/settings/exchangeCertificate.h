// The page where the player types a gift code.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/SCTextField.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/sprite.h"

namespace engine {
struct HttpAnswer;
}

class exchangeCertificate : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnCouponRequestCallback(CouponResult& reply) override;

private:
    std::string code() const;  // the typed code, without spaces at its ends
    void exchangeButtonClicked();
    void sendRequesetToWebServer();
    void requestWebServerCompleted(const engine::HttpAnswer& answer);
    void showGift(const std::string& message);
    void stopWaiting();

    Ref<SCTextField> m_field;
    Ref<ControlButton> m_returnBtn, m_sureBtn;
    Ref<Sprite> m_editboxBg;
    Weak<WaitProgress> m_wait;
    bool m_hasGift = false;  // the gift may arrive before the web service answers
};
