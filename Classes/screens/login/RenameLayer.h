// The box where a player changes his name: free if the server allows it, else for gems.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/login/NameField.h"
#include "Classes/ui/PopBox.h"
#include "engine/designer.h"
#include "engine/sprite.h"

enum e_ChangeNameType { RENAME_FREE = 0, RENAME_BY_TOKEN = 1 };

class RenameLayer : public ModalLayer, public DesignerOwner, public IEventObserver {
public:
    // `renamed` is called after the change, to refresh the player bar.
    RenameLayer(e_ChangeNameType type, std::function<void()> renamed)
        : m_type(type), m_renamed(std::move(renamed)) {}
    bool init() override;
    void bind(Bindings& file) override;
    void OnRenameCallback(ResponseRename& reply) override;
    void OnReqTokenRenameCallback(RenameByTokenResult& reply) override;

private:
    void displayWithType();
    void nextStepCallback();
    void finish();

    const e_ChangeNameType m_type;
    const std::function<void()> m_renamed;
    Ref<Sprite> m_textSprite, m_freeTip, m_tokenTip;
    Ref<TextLabel> m_price;
    Ref<TextLabel> m_freeWarning;
    Ref<ControlButton> m_sureBtn, m_cancleBtn, m_griddleBtn;
    NameField m_name;
};
