// The bar at the top of framed screens: name, level, power, gold and gems. A touch opens the details.
#pragma once

#include "Classes/core/names.h"
#include "Classes/ui/PlayerInfoPopBox.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class PlayerInfoLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void update(float) override;
    bool isHit(const Touch& touch) const override;
    bool touchBegan(Touch& touch) override;
    // Other pages have "back" here: whoever taps on to come further back doesn't open his own card.
    bool costsSomething() const override { return true; }

private:
    void setPlayerInfo();
    void updatePopInfo();
    void rename();

    Ref<TextLabel> m_name, m_level, m_power, m_gold, m_money, m_leaderText, m_leaderNum, m_vipLevel;
    Ref<BitmapLabel> m_experience;
    Ref<Sprite> m_expBar, m_strengBar, m_progressBarMask;
    Ref<ControlButton> m_changeNameBtn;
    Ref<PlayerInfoPopBox> m_details;
};
