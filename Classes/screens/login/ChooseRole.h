// The page where a new player chooses his first hero: of three on a ring, the one in front is chosen.
#pragma once

#include <map>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/Carousel.h"
#include "engine/designer.h"
#include "engine/label.h"

class ChooseRole : public Layer, public DesignerOwner, public CarouselDelegate {
public:
    static int getSelectRoleId();
    void onEnter() override;
    void bind(Bindings& file) override;

    // --- CarouselDelegate
    void memberNodeTouched(int, unsigned) override {}
    void middleMemberChanged(int cardConfigId, unsigned index) override;
    void turnsTo(int cardConfigId, unsigned index) override { middleMemberChanged(cardConfigId, index); }

private:
    void showChoice();
    void nextStepCallback();

    Ref<TextLabel> m_description;
    std::map<int, Ref<BitmapLabel>> m_names;  // by the config id of the hero's green card
};

// Part of the fixed interface, though the game doesn't call it: `getSelectRoleId`.
