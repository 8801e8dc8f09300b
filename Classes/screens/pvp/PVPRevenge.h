// The page of a revenge for a lost fight: the opponent, his team, and the attack button.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/pvp/ArenaSwords.h"
#include "Classes/screens/pvp/RivalView.h"
#include "engine/control_button.h"

class PVPRevenge : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnAckPVPRevengeBattleArrayCallback(AckPVPMatch& reply) override;

private:
    void attack();

    Ref<ArenaSwords> m_swords = create<ArenaSwords>();
    RivalView m_rival;
    Ref<ControlButton> m_attack;
};
