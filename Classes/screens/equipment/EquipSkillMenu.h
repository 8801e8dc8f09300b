// The page with the skills of the player's equipment.
#pragma once

#include "Classes/ui/SkillBoard.h"

// Fits the shared skill board to equipment: its overrides supply the strip, the owners, the number
// of skills, the rows and the reaction to a tap.
class EquipSkillMenu : public SkillBoard {
public:
    EquipSkillMenu();
    void bind(Bindings& file) override;

protected:
    Ref<OwnedStrip> makeStrip(Point place, OwnedStrip::Chosen chosen, Size view) const override;
    IdList owners() const override;
    std::size_t skillCount() const override;
    void fill(SkillRow& row, std::size_t skill) const override;
    void open(std::size_t skill) override;
};
