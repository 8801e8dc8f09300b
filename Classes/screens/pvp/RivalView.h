// The next opponent, and the score and gold at stake, on the pages of search and revenge.
#pragma once

#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/EnemyTeam.h"

class RivalView {
public:
    void bind(Bindings& file);
    // Changes nothing if `rival` has no formation.
    void show(const AckPVPMatch& rival);
    void showUnknown();  // question marks, until an opponent is known
    const EnemyTeam& team() const { return m_team; }

private:
    EnemyTeam m_team;
    Ref<Label> m_name, m_rank, m_score, m_power, m_winScore, m_loseScore, m_winGold, m_loseGold;
};
