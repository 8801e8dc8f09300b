// A battle against another player's team: one record, one wave.
#pragma once

#include "Classes/screens/battle/BattleScene.h"

class PVPBattleScene : public BattleScene {
public:
    void onEnter() override;

private:
    Ref<Node> makeGround() override { return makePVPBattleField(); }
    void prepareButtons() override;
    March enemyMarch() const override { return March::fromAbove; }
    const char* announcement() const override { return "duijue"; }
    void leave() override;
};
