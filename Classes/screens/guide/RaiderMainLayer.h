// The cover of the guide. Its layout is that of the options hub, which has a list in the cover's place.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class RaiderMainLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    Ref<TextLabel> m_title;
    Ref<Node> m_cover;
};
