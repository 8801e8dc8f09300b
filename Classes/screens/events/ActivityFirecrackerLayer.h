// The event page of rockets: lighting one rocket, or ten at once, draws heroes and gear.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/designer.h"

class ActivityFirecrackerLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void fire(bool ten);
    Ref<TextLabel> m_have;
};
