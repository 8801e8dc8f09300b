// Whom the player may fight next, and what is at stake; on the pages of search and revenge.
#pragma once

#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/EnemyTeam.h"

class RivalView {
public:
    void bind(Bindings& file);
    // Somebody without a formation leaves what is there.
    void show(const AckPVPMatch& rival);
    void hide();  // nobody is known yet
    const EnemyTeam& team() const { return m_team; }

private:
    EnemyTeam m_team;
    Ref<Label> m_name, m_rank, m_score, m_power, m_winScore, m_loseScore, m_winGold, m_loseGold;
};
