// The rules of the arena as one scrolling text.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class PVPRuleLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    Ref<TextLabel> m_top, m_down;  // only their texts are used
};
