// The page with the skills of the player's heroes.
#pragma once

#include "Classes/ui/SkillBoard.h"

// Adapts the general skill board to heroes by overriding where its owners, strip, rows and taps
// come from.
class SkillLayer : public SkillBoard {
public:
    SkillLayer();
    void bind(Bindings& file) override;

protected:
    Ref<OwnedStrip> makeStrip(Point place, OwnedStrip::Chosen chosen, Size view) const override;
    IdList owners() const override { return GetHeroSortedAllID(true, false); }
    std::size_t skillCount() const override;
    void fill(SkillRow& row, std::size_t skill) const override;
    void open(std::size_t skill) override;
};
