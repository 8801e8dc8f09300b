// The cover of the guide.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"

class RaiderMainLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
};
