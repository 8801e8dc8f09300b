// The page where plans are made from torn plans and ink, on a table that turns, and the page with the rules.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/equipment/Forging.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/MaterialSlot.h"
#include "engine/color_layer.h"
#include "engine/designer.h"

class EquipmentPaperLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnEquipComposeCallback(EquipComposeResponse& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override { updatePaperAllId(); }

private:
    void updatePaperAllId();
    void choose(int configId);
    void showParts();
    void make();
    void playComposeAnimation();
    void showResult();
    void composeActionDone();

    IdList m_plans;
    Recipe m_recipe;
    Ref<HeadStrip> m_strip;
    std::array<MaterialSlot, 6> m_slots;
    Arrows m_arrows;
    Ref<Sprite> m_backTable;
    Ref<Sprite> m_resultIcon;  // the new plan's picture; null unless the animation runs
    Ref<engine::ColorLayer> m_flash;
    Ref<TextLabel> m_name, m_empty;
    Ref<ControlButton> m_composeButton;
};

// The page with the rules for plans.
class EquipmentPaperRuleLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
};
