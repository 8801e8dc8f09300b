// The list of tasks for fights and victories in the arena.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class PVPMissionMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    Ref<Node> m_titlepve, m_chargeText, m_chargeButton;
};

// Part of the fixed interface, though the game doesn't open it: `PVPMissionMenu`.
