// Revenge for a fight that was lost: the other one of a report, his team, and the attack.
#pragma once

#include "Classes/core/ServerClock.h"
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
    void showWhetherSafe();
    void attack();

    Ref<ArenaSwords> m_swords = create<ArenaSwords>();
    RivalView m_rival;
    Ref<ControlButton> m_attack;
    TimeLeft m_safe;
};
