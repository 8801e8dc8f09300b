// The box in which the player chooses the team that the screens show and edit: his team for stages, or his
// team for the arena. A tap beside the two buttons closes the box without a change.
#pragma once

#include <functional>

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class ArmyChangeController : public ModalLayer, public DesignerOwner {
public:
    explicit ArmyChangeController(std::function<void()> changed) : m_changed(std::move(changed)) {}
    bool init() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch& touch) override;

private:
    void paintButton();
    void choose(int teamType);

    const std::function<void()> m_changed;
    Ref<ControlButton> m_pve, m_pvehighlight, m_pvp, m_pvphighlight;
    Ref<Sprite> m_arrows, m_frame;
};
