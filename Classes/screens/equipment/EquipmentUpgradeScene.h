// The page where a piece of equipment consumes up to five others and gains experience. The page shows the
// gain and the price beforehand.
#pragma once

#include <set>

#include "Classes/core/state/Stay.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/ui/FeedingBench.h"

class EquipmentUpgradeScene : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnEquipStrengCallback(AckEquipEvolve& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override { refresh(); }

private:
    // --- display
    void refresh();
    void choose(std::uint32_t equipId);
    void showNumbers();
    void showLevel(int level);

    // --- buttons
    void pickMaterials();
    void fill();
    void strengthen();

    const EquipData* piece() const;  // the chosen piece; null if there is none

    std::set<std::uint32_t>& m_materials = stay<std::set<std::uint32_t>, EquipmentUpgradeScene>();
    int m_experience = 0;  // the piece's experience, as shown
    SmithyPiece m_piece;
    FeedingBench m_bench{m_piece.bar};
    Ref<TextLabel> m_missing;
};
