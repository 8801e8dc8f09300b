// Starts an attack in the camp war. Doors shut over the formation, and open when the battle's record has
// arrived, the attack is refused or the player cancels.
#pragma once

#include "Classes/screens/team/BattleStart.h"
#include "Classes/ui/SearchDoors.h"

class CampWarAttack : public BattleStart {
public:
    using BattleStart::BattleStart;
    bool init() override;
    void start() override;

    void OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress& reply) override;
    void OnReqAncientBattleCDCallback(AncientRuinsAttackCD& reply) override;

private:
    void askIn(float seconds);
    void ask();
    void open(std::function<void()> done = {});

    Ref<SearchDoors> m_doors;
    Ref<ColorLayer> m_flash;
};
