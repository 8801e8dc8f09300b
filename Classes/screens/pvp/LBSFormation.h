// The page of a player or site nearby, with the enemy's team and the button that starts the battle.
#pragma once

#include "Classes/ui/EnemyTeam.h"
#include "Classes/ui/HeadPlace.h"

class LBSFormation : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void setBattleInfo();
    void setEnemyTeam();
    void attack();

    EnemyTeam m_team;
    HeadPlace m_leader;
    Ref<Node> m_headPlace;
    Ref<Label> m_name, m_level, m_lastLogin, m_needPower, m_distance, m_enemyPower;
};
