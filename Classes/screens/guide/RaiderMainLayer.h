// The guide's cover. It shares its layout with the options page, which shows a list in the cover's place.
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
