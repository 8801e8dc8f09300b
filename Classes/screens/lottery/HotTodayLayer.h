// The page "draw of the day": one hero, or one piece of equipment (`drawState().todayIsEquipment`).
#pragma once

#include "Classes/screens/lottery/DrawPage.h"

class HotTodayLayer : public DrawPage {
public:
    HotTodayLayer();
    bool init() override;
    void bind(Bindings& file) override;

private:
    LotterType drawType(bool) const override { return m_isEquipment ? DRAW_TODAY_EQUIP : DRAW_TODAY_HERO; }
    int purse() const override;

    const bool m_isEquipment = drawState().todayIsEquipment;
    Ref<TextLabel> m_title;
};
