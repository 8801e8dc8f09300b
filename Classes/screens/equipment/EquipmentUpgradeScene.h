// A piece of equipment eats up to five others and grows. Before that the screen tells what it would bring and
// cost.
#pragma once

#include <set>

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/Workshop.h"

class EquipmentUpgradeScene : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnEquipStrengCallback(AckEquipEvolve& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override;

private:
    // --- what is shown
    void refresh();
    void showMaterials();
    void choose(std::uint32_t equipId);
    void showNumbers();
    void showLevel(int level);
    void growBar(int from, int gained);
    void finishMeal();
    void swallow(bool levelRose, std::function<void()> grow);

    // --- what the buttons do
    void pickMaterials();
    void fill();
    void goBack();
    void strengthen();

    const EquipData* piece() const;  // null when there is none

    std::set<std::uint32_t> m_materials;
    int m_experience = 0;     // of the piece, as shown
    bool m_isEating = false;  // the food is on its way, or the bar grows
    Ref<EquipStrip> m_strip;
    FeedingSlots m_slots;
    SmithyPiece m_piece;
    Ref<TextLabel> m_missing;
    Ref<ControlButton> m_strengthenBtn;
};
