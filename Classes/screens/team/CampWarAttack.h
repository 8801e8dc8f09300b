// The attack in the camp war: doors shut over the formation until the battle comes back or the player has
// enough of waiting.
#pragma once

#include "Classes/screens/team/BattleStart.h"
#include "Classes/ui/Effects.h"
#include "engine/control_button.h"

class CampWarAttack : public BattleStart {
public:
    using BattleStart::BattleStart;
    bool init() override;
    void start() override;

    void OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress& reply) override;
    void OnReqAncientBattleCDCallback(AncientRuinsAttackCD& reply) override;
    void OnQuestErrorCallback(ErrorNo& error) override;
    // Nothing behind the doors is touched.
    bool touchBegan(Touch&) override { return m_isShut; }

private:
    void askIn(float seconds);
    void ask();
    void shut();
    void open(std::function<void()> done = {});

    SlidingDoors m_doors;
    Ref<ColorLayer> m_flash;
    Ref<Node> m_text;
    Ref<ControlButton> m_cancel;
    bool m_isShut = false;
};
