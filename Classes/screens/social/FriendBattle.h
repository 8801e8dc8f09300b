// The page before a friendly battle. It shows the team of a friend, or of a player whose name was tapped in
// the chat.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/EnemyTeam.h"
#include "engine/designer.h"

class FriendBattle : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnGetFriendArmyCallback(ResFriendBattleInfo& reply) override;

private:
    void OnAttackButtonClick();
    void OnBackButtonCallback();
    void paintEnemyCard(const ResPVPFormat& enemy);

    EnemyTeam m_team;
    Ref<ControlButton> m_battle;
    Ref<Label> m_name, m_level, m_chances, m_power;
};
