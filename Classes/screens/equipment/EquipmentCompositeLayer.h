// The page where equipment is made from a plan, weaker pieces and items.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/equipment/Forging.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Workshop.h"

class EquipmentCompositeLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnEquipComposeCallback(EquipComposeResponse& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override { choose(m_recipe.configId); }

private:
    struct Slot {
        MaterialSlot material;
        Ref<Sprite> change;  // blinks if the player has more pieces than the recipe needs
    };
    void applyChoice();
    void listRecipes();
    void choose(int configId);
    void showParts();
    void showPiece();
    void openPart(const ControlButton& slot);
    void make();
    void playMaking();

    IdList m_recipes;
    Recipe m_recipe;
    bool m_isUsedUp = false;  // the recipe's materials have just been used up
    Ref<HeadStrip> m_strip;
    std::array<Slot, 5> m_slots;
    SmithyPiece m_piece;
    Ref<ControlButton> m_composeButton;
};
