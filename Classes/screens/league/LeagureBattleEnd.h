// Shows the winner of a league battle after its replay, until a tap.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class LeagureBattleEnd : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    Ref<Sprite> m_image;
    Ref<Label> m_name;
};
