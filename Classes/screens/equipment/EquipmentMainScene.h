// The smithy's main page, which leads to the bag, feeding, the catalogue, plans, and the team's equipment.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class EquipmentMainScene : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnRequestComposedEquipmentListCallBack(AckEquipSign& reply) override;

private:
    Ref<Sprite> m_headPic;  // hidden; marks the place of the sparks
};
