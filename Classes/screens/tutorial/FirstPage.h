// The page between the title and a new player's first hero.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"

class FirstPage : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
};
