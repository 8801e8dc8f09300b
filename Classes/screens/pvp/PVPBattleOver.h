// The result of a battle between players: victory or defeat, stars and numbers. A touch opens the rewards or,
// in the camp war, a box with what the attack brought.
#pragma once

#include "Classes/battle/ResultShow.h"
#include "Classes/net/IEventObserver.h"

class PVPBattleOverLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    void bind(Bindings& file) override { m_show.bind(file); }
    void onEnter() override;
    void onExit() override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;
    void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) override;

private:
    void showCampWarResult();
    void showStars(int count);
    void EnableSkip();

    ResultShow m_show{{"total_round", "max_kill", "total_fall"}};
    bool m_mayLeave = false;
};
