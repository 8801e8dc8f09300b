// The smithy: from here all equipment screens are reached.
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
    Ref<Sprite> m_headPic;  // only its place counts
};
