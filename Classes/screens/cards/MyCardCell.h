// A row of the player's heroes: what the card is worth, and the ways to do something with it.
#pragma once

#include "Classes/core/names.h"
#include "Classes/ui/SuperCard.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class MyCardCell : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void show(std::uint32_t cardId);

    std::function<void(std::uint32_t cardId)> opened, decomposed;

private:
    void train();
    void transform();

    std::uint32_t m_card_id = 0;
    Ref<SuperCard> m_head;
    Ref<Sprite> m_icon, m_memberLogo;
    Ref<TextLabel> m_name, m_level, m_fighting, m_price, m_exp, m_cardUseDes;
    Ref<ControlButton> m_btntransform;
};
