// The skills of one card, in full.
#pragma once

#include "Classes/ui/RowList.h"
#include "engine/designer.h"

class CardInfoSkillLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
};
