// The next opponent, and the score and gold at stake.
#include "Classes/screens/pvp/RivalView.h"

#include "Classes/core/NodeHelpers.h"

// Connects the labels of an opponent with the layout and fills them from a message or with
// question marks. `bind` has to come first, since `show` and `showUnknown` write to the labels it
// names.
void RivalView::bind(Bindings& file) {
    m_team.bind(file);
    file.member("EnemyName", m_name);
    file.member("EnemyRank", m_rank);
    file.member("EnemyRankValue", m_score);
    file.member("enemyPower", m_power);
    file.member("WinRank", m_winScore);
    file.member("LoseRank", m_loseScore);
    file.member("WinGold", m_winGold);
    file.member("LoseGold", m_loseGold);
}

void RivalView::show(const AckPVPMatch& rival) {
    if (rival.formation.empty())
        return;
    m_team.show(rival.formation, rival.cards);
    write(m_name, rival.name);
    write(m_rank, std::to_string(rival.rank));
    write(m_score, std::to_string(rival.rankValue));
    write(m_power, std::to_string(rival.power));
    write(m_winScore, std::to_string(rival.winRank));
    write(m_loseScore, std::to_string(rival.loseRank));
    write(m_winGold, std::to_string(rival.winGold));
    write(m_loseGold, std::to_string(rival.loseGold));
}

void RivalView::showUnknown() {
    constexpr const char* kUnknown = "????";
    m_team.clear(kUnknown);
    // These are the same eight labels that `show` writes; one left out would keep the value of the
    // former opponent.
    for (const auto& label :
         {m_name, m_rank, m_score, m_power, m_winScore, m_loseScore, m_winGold, m_loseGold})
        write(label, kUnknown);
}
